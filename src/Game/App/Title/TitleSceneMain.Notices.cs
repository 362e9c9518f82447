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
            checkXPromo: null,
            openXPromo: null
        );
        PublicNotificationManager.instance.LoadData(loaded.Take, deploy, NoticeTimeOutSeconds);
        yield return loaded;
    }

    IEnumerator PROC_PUBLIC_NOTIFICATION_SHOW(int placement)
    {
        var hasPaid = ServerModel.Instance.user_attr.pay_count.ToInt() != 0;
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
        var notices = Statics
            .Instance.notice.Values.Where(static row => MarketChecker.CheckEnableMarket(row, KZMCommon.market))
            .Where(static row => VersionChecker.CheckEnableVersion(row, KzmBuildSettings.CLIENT_VERSION))
            .Where(row => DateTimeChecker.CheckEnableDateTime(row, now))
            .Where(row => TimeManager.GetParseDate(PlayerPrefsHelper.GetString(HiddenKey(row.id))) < now.Date)
            .OrderBy(static row => row.order)
            .ToArray();
        foreach (var (number, row) in notices.Index())
        {
            var content = new PopupNotice.Content(row.web_img_url, row.link_url, row.IsUpdateRequired);
            var closed = new Reply();
            PopupNotice? shown = null;
            PopupManager.Instance.Show<PopupNotice>(
                popup => (shown = popup).SetInfo(content, number + 1, notices.Length),
                _ => closed.Take()
            );
            yield return closed;
            if (shown?.IsHiddenToday == true)
                PlayerPrefsHelper.SetString(HiddenKey(row.id), TimeManager.GetYYYYMMDD(now));
        }

        static string HiddenKey(int id) => $"NOTICE_TODAY_{id}";
    }

    /// <summary>The overlay gives way by itself only to the popups of the stacks.</summary>
    IEnumerator Co_WaitForPlayer(Reply answer)
    {
        if (answer.IsDone)
            yield break;
        _isBusy = false;
        yield return answer;
        _isBusy = true;
    }
}
