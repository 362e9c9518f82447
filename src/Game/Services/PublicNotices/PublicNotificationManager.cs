using KzmAgeGate;
using KzmGameService;
using Zemvora2;

namespace KZMVYQ;

/// <summary>
/// The maker's notices to the players of all its games, from a service of their own: a stamp, and a file that is fetched only when
/// the stamp has changed. Without the service there are none.
/// </summary>
public sealed class PublicNotificationManager
{
    const string VERSION_KEY = "PUBLIC_NOTIFICATION_VERSION",
        DATA_KEY = "PUBLIC_NOTIFICATION_DATA";
    const double TimeOutSeconds = 10;

    JsonNode _data = JsonNode.Null;

    public static PublicNotificationManager Instance => SingletonController.Get<PublicNotificationManager>();

    /// <summary>Only what could be read is kept, so a damaged file spoils no later start.</summary>
    public async Task LoadData()
    {
        _data = JsonNode.Null;
        if (await Fetch("version") is not { } version)
            return;
        var stamp = version.TryGet("updated", out var updated) ? updated.Value : "0";
        if (stamp != Prefs.GetText(VERSION_KEY, "0"))
        {
            if (await Fetch("static") is not { } fresh)
                return;
            Prefs.SetText(DATA_KEY, fresh.ToString());
            Prefs.SetText(VERSION_KEY, stamp);
        }
        if (JsonNode.TryParse(Prefs.GetText(DATA_KEY), out var data))
            _data = data;
    }

    static async Task<JsonNode?> Fetch(string file)
    {
        var variant = KzmBuildSettings.Deploy switch
        {
            EDeploy.SERVICE => "",
            EDeploy.STAGE => "_stage",
            _ => "_dev",
        };
        var answer = await Web.Get($"{ApiSpec.NoticeUrl}{file}{variant}.json", TimeOutSeconds);
        if (answer.IsSuccess && JsonNode.TryParse(answer.Text, out var document) && document.IsObject)
            return document;
        Log.Info($"[public notification] no {file}: {answer.Error}");
        return null;
    }

    /// <summary>What this player is to see at a place of the title: 1 before the game's own notices, 2 after them.</summary>
    public IEnumerable<PublicNotificationData> Select(int placement)
    {
        var (now, tier) = (
            TimeManager.localServerTime,
            ServerModel.Instance.user_attr.pay_count.ToInt() != 0 ? "PU" : "NPU"
        );
        return _data["notification"]
            .Items.Select(static notice => new PublicNotificationData(notice))
            .Where(notice =>
                notice.IsFor(placement, KZMCommon.market, tier, AgeGateManager.Instance.Age, now)
                && notice.ViewUrl.Length > 0
                && notice.Action is "none" or "open_url" or "open_app"
            )
            .OrderBy(static notice => notice.Order);
    }

    /// <summary>Where the notice's button leads; empty when it has none. Another game is shown in its store.</summary>
    public string GetLink(PublicNotificationData notice) =>
        notice switch
        {
            { IsPicture: false } => notice.ViewUrl,
            { Action: "open_url" } => notice.ActionParam,
            { Action: "open_app" } => _data["app_data"]
                .Items.FirstOrDefault(app =>
                    app["app_id"].Value == notice.ActionParam && app["market"].Value == KZMCommon.market
                )
                ?["market_url"].Value
                ?? "",
            _ => "",
        };
}
