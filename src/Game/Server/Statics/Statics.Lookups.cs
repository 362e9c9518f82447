using ServerStatics;

namespace Zemvora2;

public sealed partial class Statics
{
    /// <summary>The stages of the island (1) or of space (2), in order.</summary>
    public IReadOnlyList<StageRow> GetStageList(int season) =>
        season switch
        {
            1 => stage_s1.Values,
            2 => stage_s2.Values,
            _ => [],
        };

    /// <summary>The rewards of a group; readers pick theirs by its grade.</summary>
    public List<EventReward> GetGameEventRewardList(int groupId) =>
        [.. event_reward.Values.Where(reward => reward.group_id == groupId)];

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

/// <summary>Searches in a table.</summary>
public static class StaticsExtension
{
    // A value that is there but no number reads as 0; the default stands in for a missing one only.
    public static string Get(this Table<string, Systems> systems, string key, string missing) =>
        systems.TryGetValue(key, out var row) ? row.value : missing;

    public static int Get(this Table<string, Systems> systems, string key, int missing) =>
        systems.TryGetValue(key, out var row) ? row.value.ToInt() : missing;

    public static float Get(this Table<string, Systems> systems, string key, float missing) =>
        systems.TryGetValue(key, out var row) ? row.value.ToFloat() : missing;

    public static double Get(this Table<string, Systems> systems, string key, double missing) =>
        systems.TryGetValue(key, out var row) ? row.value.ToDouble() : missing;

    /// <summary>The reward for that many invited friends; -1 when there is none yet.</summary>
    public static int GetInviteRewardId(this Table<InviteReward> rewards, int campaign, int invited) =>
        rewards
            .Values.Where(row => row.campaign_version == campaign && row.goal_count <= invited)
            .MaxBy(row => row.goal_count)
            ?.id
        ?? -1;

    /// <summary>The product as this build's store sells it.</summary>
    public static Payment? GetByStandardId(this Table<Payment> payments, int standardId) =>
        payments.Values.FirstOrDefault(row => row.standard_id == standardId && row.IsOfThisMarket);

    /// <summary>Where a downloaded content file lies; none when the list lacks it.</summary>
    public static string? GetCdnDataPath(this Table<CdnUrl> files, string key) =>
        files.Values.FirstOrDefault(row => row.file_key == key) is { IsSafe: true } file
            ? $"{Device.DataFolder}/{file.file_key}_{file.file_ver}"
            : null;
}

/// <summary>Whether a row counts in a store.</summary>
public static class MarketChecker
{
    const string ALL = "all";

    /// <summary>A row that names no store counts in all of them.</summary>
    public static bool CheckEnableMarket(IMarketChecker row, string market) =>
        row.market.Length == 0
        || row.market.Split(',', StringSplitOptions.TrimEntries)
            .Any(entry =>
                entry.Equals(ALL, StringComparison.OrdinalIgnoreCase)
                || entry.Equals(market, StringComparison.OrdinalIgnoreCase)
            );
}
