/*
 * Switches the heart display between a normal count with a wait, and a countdown of free time.
 * RefreshValue stops both updaters and starts the one that State asks for. It runs when a hot time
 * event or the heart count changes, and when a free time runs out. The two free modes share one
 * updater field and differ just in the time they read.
 */
using R3;

namespace Zemvora2.WorldMap.TopUI;

/// <summary>The hearts: how many there are and when the next one comes, or how long they are free.</summary>
public sealed partial class HeartView : KzmUI
{
    public enum EHeartState
    {
        NORMAL,
        INFINITE_ITEM,
        HOTTIME,
    }

    /// <summary>
    /// Stands in when the statics have no "heart_time".
    /// </summary>
    const int UsualHeartSeconds = 900;

    /// <summary>A wait of so many times a heart's time is not believed.</summary>
    const double LongestWait = 1.5;

    /// <summary>
    /// Lives as long as the view, while the two updaters below are replaced at a refresh.
    /// </summary>
    IDisposable? _listening;
    IDisposable? _remainTimeLinker;
    IDisposable? _infiniteHeartUpdater;

    /// <summary>Where the heart shows, in the frame; hearts that are spent fly from there.</summary>
    public static Vector2 HeartScreenPosition { get; set; }

    public EItemType MoneyType => EItemType.HEART;

    /// <summary>Of two free times the longer one shows.</summary>
    public static EHeartState State =>
        FreeHearts.RemainingTime <= TimeSpan.Zero ? EHeartState.NORMAL
        : FreeHearts.ItemLeft >= FreeHearts.HotTimeLeft ? EHeartState.INFINITE_ITEM
        : EHeartState.HOTTIME;

    static HeartSimulator Hearts => ServerModel.Instance.HeartSimulator;

    protected override void OnStart()
    {
        HeartScreenPosition = WorldMapSceneMain.Instance!.camera.ToFrame(OBJ_HeartPosition.WorldPosition2);
        _listening = Disposable.Combine(
            Broker.Receive<GameEventScheduler.Message>().Where(IsOfHotTime).Subscribe(_ => RefreshValue()),
            Hearts.HeartCountObserable.Subscribe(_ => RefreshValue())
        );
    }

    protected override void OnDestroy()
    {
        _listening?.Dispose();
        _remainTimeLinker?.Dispose();
        _infiniteHeartUpdater?.Dispose();
    }

    /// <summary>
    /// The message carries a row's id, not the event's kind, so the row is looked up. An unknown id
    /// counts as no hot time.
    /// </summary>
    static bool IsOfHotTime(GameEventScheduler.Message message) =>
        Statics.Instance.game_event.GetValueOrDefault(message.id)?.event_id == (int)EGameEventId.HOTTIME_HEART;

    /// <summary>Hearts never count up, with or without directing.</summary>
    public void RefreshValue(bool withDirecting = false)
    {
        // The mode may have changed since the last call, and an updater left running would write
        // over the new mode's text.
        StopRemainTimeUpdater();
        StopInfiniteHeartItemUpdater();
        switch (State)
        {
            case EHeartState.HOTTIME:
                StartHotTimeHeartUpdater();
                break;
            case EHeartState.INFINITE_ITEM:
                StartInfiniteHeartItemUpdater();
                break;
            default:
                StartNormalUpdater();
                break;
        }
    }

    public void StartNormalUpdater()
    {
        TXT_amount.Text = $"{Hearts.HeartCount}";
        if (Hearts.HeartCount < IslandStageAllClearAssistant.GetHeartMaxCount())
            StartRemainTimeUpdater();
        else
            TXT_RemainTime.Text = "MAX";
    }

    public void StartRemainTimeUpdater()
    {
        // With 900 seconds the bound is 1350. A wait of 1350 or more, or of zero, is dropped, and
        // the label keeps its last text.
        var bound = (int)(LongestWait * Statics.Instance.systems.Get("heart_time", UsualHeartSeconds));
        // A second call while the updater runs adds no second subscription. That is why the stop
        // method sets the field back to null.
        _remainTimeLinker ??= Hearts
            .NextHeartRemainSecondsObserable.Where(seconds => seconds > 0 && seconds < bound)
            .Subscribe(seconds => TXT_RemainTime.Text = TimeManager.GetRemainTimeString(seconds, isMM: true));
    }

    public void StopRemainTimeUpdater()
    {
        _remainTimeLinker?.Dispose();
        _remainTimeLinker = null;
    }

    public void StartInfiniteHeartItemUpdater() => CountDownFreeTime(static () => FreeHearts.ItemLeft);

    public void StartHotTimeHeartUpdater() => CountDownFreeTime(static () => FreeHearts.HotTimeLeft);

    /// <summary>
    /// Ends either free mode, hot time included, and brings the usual icon back.
    /// </summary>
    public void StopInfiniteHeartItemUpdater()
    {
        ShowEndless(false);
        _infiniteHeartUpdater?.Dispose();
        _infiniteHeartUpdater = null;
    }

    /// <summary>
    /// Overwrites the updater field without disposing what it held, so the old countdown has to be
    /// stopped first, as RefreshValue does.
    /// </summary>
    void CountDownFreeTime(Func<TimeSpan> timeLeft)
    {
        ShowEndless(true);
        // The interval's first tick comes after a second, so the time is shown here at once.
        ShowFreeTime(timeLeft());
        _infiniteHeartUpdater = Observable
            .Interval(TimeSpan.FromSeconds(1), Time.Clock)
            .Subscribe(_ =>
            {
                ShowFreeTime(timeLeft());
                // RefreshValue disposes this very subscription and picks the mode anew.
                if (timeLeft() <= TimeSpan.Zero)
                    RefreshValue();
            });
    }

    void ShowEndless(bool isEndless)
    {
        OBJ_endless.SetActive(isEndless);
        IMG_icon.IsEnabled = !isEndless;
    }

    /// <summary>
    /// Minutes don't roll over into hours: 1 hour, 5 minutes and 7 seconds show as 65:07.
    /// </summary>
    void ShowFreeTime(TimeSpan time) => TXT_RemainTime.Text = $"{(int)time.TotalMinutes:00}:{time.Seconds:00}";

    public override void OnButtonEvent(Button button)
    {
        Zemvora2Analytics.UpdateFrom("/top/heart");
        PopupCashShop.Open(EItemType.HEART);
    }
}
