/*
 * Shows the maker's and the game's notices as the last part of PROC_SHOW_WORLD_BUTTON. The world
 * buttons are on screen by then but don't react, because IsReady turns true after this step. Each
 * notice is waited for before the next one comes. What the player hides is kept in
 * PlayerPrefsHelper by notice id and day, and Co_ShowGameNotices filters by it at the next start.
 */
using KzmAgeGate.Core;
using KZMVYQ;
using Zemvora2.Managers;

namespace Zemvora2;

// What the player is told before the worlds are offered.
public sealed partial class TitleSceneMain
{
    const int NoticeTimeOutSeconds = 30;

    /// <summary>The game's own notices between those of the maker, which guests don't get.</summary>
    IEnumerator PROC_SHOW_NOTICE()
    {
        var isGuest = Sns.Instance!.isGuest;
        if (!isGuest)
        {
            yield return PROC_PUBLIC_NOTIFICATION_INIT();
            yield return PROC_PUBLIC_NOTIFICATION_SHOW(placement: 1);
        }
        yield return Co_ShowGameNotices();
        if (!isGuest)
            yield return PROC_PUBLIC_NOTIFICATION_SHOW(placement: 2);
    }

    static IEnumerator PROC_PUBLIC_NOTIFICATION_INIT()
    {
        var deploy =
            KzmBuildSettings.IsService ? EDeploy.SERVICE
            : KzmBuildSettings.IsStage ? EDeploy.STAGE
            : EDeploy.DEV;
        var loaded = new Reply();
        PublicNotificationManager.instance.Initialize(
            static () => TimeManager.localServerTime,
            CrossPromotion.Manager.IsAvailableXPromotion,
            XPromoController.OpenFromNotice
        );
        PublicNotificationManager.instance.LoadData(loaded.Take, deploy, NoticeTimeOutSeconds);
        // The result isn't looked at, so the notifications are asked for even after a failed load.
        yield return loaded;
    }

    IEnumerator PROC_PUBLIC_NOTIFICATION_SHOW(int placement)
    {
        var hasPaid = ServerModel.Instance.user_attr.pay_count.ToInt() != 0;
        // ShowNotification takes no placement; it is set here, so Reset has to come before each
        // showing.
        PublicNotificationManager.instance.Reset(
            PublicNotificationCommon.ParseEnum<KZMVYQ.EMarket>(KZMCommon.market),
            KzmBuildSettings.CLIENT_VERSION,
            [hasPaid ? "PU" : "NPU"],
            AgeGateManager.Instance.Age,
            KzmBuildSettings.XPROMO_APP_ID,
            placement,
            countryCode: "kr"
        );
        var closed = new Reply();
        PublicNotificationManager.instance.ShowNotification<PopupPublicNotification>(closed.Take);
        yield return Co_WaitForPlayer(closed);
    }

    static IEnumerator Co_ShowGameNotices()
    {
        var now = TimeManager.localServerTime;
        // A notice hidden on the 3rd is left out that day, as the 3rd isn't before the 3rd, and
        // comes back on the 4th. The array fixes the selection before the loop, so its length
        // serves as the page total.
        var notices = Statics
            .Instance.notice.Values.Where(static row => MarketChecker.CheckEnableMarket(row, KZMCommon.market))
            .Where(static row => VersionChecker.CheckEnableVersion(row, KzmBuildSettings.CLIENT_VERSION))
            .Where(row => DateTimeChecker.CheckEnableDateTime(row, now))
            .Where(row => TimeManager.GetParseDate(PlayerPrefsHelper.GetString(HiddenKey(row.id))) < now.Date)
            .OrderBy(static row => row.order)
            .ToArray();
        foreach (var (number, row) in notices.Index())
        {
            var param = new Hashtable
            {
                [PopupNotice.EParam.I_TOTAL_PAGES] = notices.Length,
                [PopupNotice.EParam.I_CURRENT_PAGE] = number + 1,
                [PopupNotice.EParam.B_UPDATE_REQUIRED] = row.IsUpdateRequired,
                [PopupNotice.EParam.S_WEB_URL] = row.web_img_url,
                [PopupNotice.EParam.S_LINK_URL] = row.link_url,
                [PopupNotice.EParam.B_TODAY] = IsOfOneDay(row),
            };
            // The table goes both ways: B_TODAY is handed to the popup and read back after
            // closing, with whatever the popup has made of it. A notice that runs for a day or
            // less goes in as true and, left so, is stored as hidden.
            yield return PopupManager.Instance.ShowUntilClosed<PopupNotice>(param: param);
            if (param.CheckAsBoolean(PopupNotice.EParam.B_TODAY))
                PlayerPrefsHelper.SetString(HiddenKey(row.id), TimeManager.GetYYYYMMDD(TimeManager.localServerTime));
        }

        static string HiddenKey(int id) => $"NOTICE_TODAY_{id}";

        // It has nothing new to tell at the next start.
        static bool IsOfOneDay(ServerStatics.Notice row) =>
            TimeManager.GetParseDate(row.end_at) - TimeManager.GetParseDate(row.start_at) <= TimeSpan.FromDays(1);
    }
}
