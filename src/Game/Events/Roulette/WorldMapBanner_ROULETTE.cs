/*
 * Drives the roulette's banner on the world map and supplies the times until the free roll and the
 * closing, which PopupRoulette reads too. OnCreate subscribes to changes of ticket_info, which
 * restart the countdown through UpdateTimer, and to a one-second tick for the advert badge;
 * Dispose ends both. SetTimer writes the time left until the free roll is there, then stops the
 * countdown and turns the badge to "new".
 */
using KZMAds;
using KzmGameService;
using R3;
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Leads to the ticket booth, counts down to the free roll, and shows when an advert would bring one.</summary>
[WorldMapBanner("WorldMapBannerRoulette")]
public sealed partial class WorldMapBanner_ROULETTE : GameEventBanner
{
    const string BadgeSlot = "new_badge";

    IDisposable? _subscriptions;

    public override EGameEventId gameEventId => EGameEventId.ROULETTE;

    /// <summary>
    /// Gives the moment of the next free roll, not a span; the stamp counts seconds.
    /// </summary>
    public static DateTime GetFreeTimeLeft() =>
        TimeManager.GetTimeFromUnixTimeStamp(ServerModel.Instance.ticket_info.next_usable_time, isMilliSeconds: false);

    public static DateTime GetServerTime() => ServerModel.Instance.serverTime;

    /// <summary>Below zero when the free roll is there.</summary>
    public static TimeSpan UntilFreeRoll => GetFreeTimeLeft() - GetServerTime();

    /// <summary>Zero once the booth has closed.</summary>
    public static TimeSpan UntilClosing =>
        GameEventScheduler.Instance.GetEventMachine(EGameEventId.ROULETTE) is { IsUsable: true, gameEvent: { } run }
            ? run.EndAt - TimeManager.localServerTime
            : TimeSpan.Zero;

    protected override void OnCreate()
    {
        base.OnCreate();
        RefreshAdsBadge();
        // SetTimer stops the countdown once the free roll is there, so new ticket data has to
        // start it again.
        _subscriptions = Disposable.Combine(
            Broker
                .Receive<KzmServerModel.EServerModelUpdateEventKey>()
                .Where(static key => key == KzmServerModel.EServerModelUpdateEventKey.ticket_info)
                .Subscribe(_ => UpdateTimer()),
            Observable.Interval(TimeSpan.FromSeconds(1), Time.Clock).Subscribe(_ => RefreshAdsBadge())
        );
    }

    public override void Dispose()
    {
        _subscriptions?.Dispose();
        _subscriptions = null;
        base.Dispose();
    }

    void RefreshAdsBadge() =>
        SDB_Ads.SetActive(
            AdsManager.Instance.CheckRewardVideoUsable(
                AdsManager.ERewardVideoPlacementId.ROULETTE,
                inCheckCooltime: true
            )
        );

    protected override void UpdateTimer()
    {
        StopTimer();
        if (!CheckValid())
            return;
        SDB_Icon.PlayAnimation("play");
        // Takes off a "new" badge left from an earlier free roll; SetTimer puts it back if one is
        // due.
        SDB_Icon.Armature.gotoAndPlayAtBone("none", BadgeSlot);
        StartTimer(SetTimer);
        // Comes after StartTimer, so that its own StopTimer can end the countdown when a roll is
        // already due.
        SetTimer();
    }

    /// <summary>Counts down to the closing where no free roll comes before it.</summary>
    void SetTimer()
    {
        var left = UntilFreeRoll;
        if (left >= TimeSpan.Zero)
        {
            // With the free roll 5 hours away and the closing 2, the banner counts down the 2.
            if (left > UntilClosing)
                left = UntilClosing;
            TXT_Timer.ShowNumber(ShownSeconds(left), static seconds => TimerText(TimeSpan.FromSeconds(seconds)));
            return;
        }
        StopTimer();
        TXT_Timer.Text = "WORLD_MAP_BANNER_FREE_ROULETTE".Locale();
        SDB_Icon.Armature.gotoAndPlayAtBone("new", BadgeSlot);
    }

    static string TimerText(TimeSpan left) => TimeLeftText(left) + (left < DaysShownFrom ? " " : "");

    public override void OnButtonEvent(Button button)
    {
        // This id selects the booth's prize rows and goes to the server with each roll.
        if (button == BTN_Button && Machine is { IsUsable: true, gameEvent: { } run })
            PopupManager.Instance.Show<PopupRoulette>(popup => popup.SetInfo(run.GetConnDataId()));
    }
}
