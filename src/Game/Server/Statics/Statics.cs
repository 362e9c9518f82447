using KzmGameService;
using ServerStatics;

namespace Zemvora2;

/// <summary>The game's tables, with the lookups that several features share.</summary>
public sealed class Statics : KzmGameService.KzmServerStatics
{
    public static Statics Instance => SingletonController.Get<Statics>();

    /// <summary>This program is never the one that a store's reviewers try.</summary>
    public static bool IsIosReveiw => false;

    /// <summary>Fetches a JSON document; none when that fails.</summary>
    public static async Task<JsonNode?> UpdatedData(string url)
    {
        const string Tag = "[Corvialta/Statics/UpdatedData]";
        Log.Info($"{Tag} start. (url : {url})");
        var answer = await Web.Get(url);
        if (!answer.IsSuccess || !JsonNode.TryParse(answer.Text, out var document))
        {
            Log.Warning($"{Tag} error: {(answer.IsSuccess ? "The answer is no JSON" : answer.Error)}");
            return null;
        }
        Log.Info($"{Tag} complete.");
        return document;
    }

    /// <summary>Makes the tables and texts of the last run usable, or those that came with the program. Nothing is asked of a server.</summary>
    public void Restore()
    {
        GetLocalSavedVersions();
        locale.LoadFromLocal(locale.GetUrl());
    }

    /// <summary>A JSON object, for the server to send the newer tables; none when there is no table.</summary>
    public string? GetVersions() => versions is { Count: > 0 } ? WriteVersions(version => version) : null;

    /// <summary>No table depends on these here: each reader picks the rows that count.</summary>
    public void SetAvailability(
        string clientVersion,
        string countryCode,
        string serverCountryCode,
        string market,
        EDeploy deploy
    ) { }

    /// <summary>The stages of the island (1) or of space (2), in order.</summary>
    public IReadOnlyList<IStage> GetStageList(int season) =>
        season switch
        {
            1 => stage_s1.Values,
            2 => stage_s2.Values,
            _ => [],
        };

    /// <summary>The rewards of a group; readers pick theirs by its grade.</summary>
    public List<EventReward> GetGameEventRewardList(int groupId) =>
        [.. event_reward.Values.Where(reward => reward.group_id == groupId)];

    public List<BakeryAdvancedReward> GetBakeryAdvancedRewards(int groupId) =>
        [.. bakery_advanced_reward.Values.Where(reward => reward.group_id == groupId)];

    /// <summary>The newest version in this build's store; none when the server names none.</summary>
    public string? GetMarketVersion() =>
        systems.GetValueOrDefault($"{KzmPaymentSettings.Market}_MARKET_VERSION")?.value;

    /// <summary>What a store's currency is called, by a list such as "KRW:WON,USD:DOLLAR".</summary>
    public string? GetCurrencySymbolName(string priceCurrency, string market)
    {
        var list = systems.Get("currency_" + market.ToLowerInvariant(), "");
        foreach (var entry in MarketChecker.SplitList(list.ToUpperInvariant()))
            if (entry.Split(':') is [var currency, var name] && currency == priceCurrency.ToUpperInvariant())
                return name;
        return null;
    }

    /// <summary>How fast an animation on the board plays. Turns wait for it, so it never stands still.</summary>
    public float GetIngameAnimationValue(IngameAnimation.EKey key) =>
        ingame_animation.TryGetValue(key.ToString(), out var row) && row.value > 0 ? row.value : 1;

    /// <summary>The notice that a mailbox message stands for.</summary>
    public MsgNotice? GetMsgNotice(ServerDatas.Message mail) =>
        msg_notice.Values.FirstOrDefault(row => row.m_type == mail.m_type && row.id == mail.msg_notice_id);

    /// <summary>Whether this program reports its errors: up to a version that the server names.</summary>
    public bool IsEnabledRemoteReport() =>
        systems.Get("remote_report_client_version", "0") is var version and not "0"
        && KZMCommon.CheckVersion(version, KzmBuildSettings.CLIENT_VERSION) >= 0;
}
