using KZMComponent;
using R3;
using ServerStatics;

namespace Zemvora2.WorldMapBanner;

/// <summary>The banner of a game event; its machine names it in its <see cref="GameEventKindAttribute"/>. It has one timer at a time.</summary>
public abstract class GameEventBanner : WorldMapBanner
{
    /// <summary>From so much time left on, a countdown shows only the days.</summary>
    public static readonly TimeSpan DaysShownFrom = TimeSpan.FromHours(48);

    static readonly TimeSpan TickInterval = TimeSpan.FromSeconds(0.5);

    IDisposable? _timer;

    public abstract EGameEventId gameEventId { get; }
    public GameEvent? gameEvent => _components.GetComponent<WorldMapBannerGameEventComponent>()?.gameEvent;

    /// <summary>Don't keep it: the scheduler makes new machines at each reset.</summary>
    protected BaseGameEventMachine? Machine => GameEventScheduler.Instance.GetEventMachine(gameEventId);

    /// <summary>The event has begun, was found running, or has changed.</summary>
    public virtual WorldMapBanner ChangeBanner(GameEventScheduler.EState state)
    {
        if (state is not (GameEventScheduler.EState.NONE or GameEventScheduler.EState.AT_END))
            UpdateTimer();
        return this;
    }

    public bool CheckValid() => KzmSceneManager.Instance.CurrSceneType == ESceneType.WorldMapScene;

    public override void Dispose()
    {
        StopTimer();
        base.Dispose();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _components.GetOrAddComponent<WorldMapBannerGameObjectComponent>().Init(Object);
        _components.GetOrAddComponent<WorldMapBannerGameEventComponent>().Init(gameEventId, ChangeBanner);
        bannerOrder = gameEvent?.banner_order ?? 0;
    }

    /// <summary>Shows the time left or the event's state, and keeps it up to date.</summary>
    protected virtual void UpdateTimer() { }

    /// <summary>Whole days from 48 hours on, below that hours, minutes and seconds.</summary>
    public static string TimeLeftText(TimeSpan left) =>
        left >= DaysShownFrom ? "WORLD_MAP_BANNER_LEFT_DAYS".Locale(left.Days) : TimeManager.GetHHMMSS(left);

    /// <summary>The time left as far as its text shows it, for <see cref="Label.ShowNumber"/>.</summary>
    public static long ShownSeconds(TimeSpan left) =>
        left >= DaysShownFrom ? left.Days * TimeSpan.SecondsPerDay : (long)left.TotalSeconds;

    public static void ShowTimeLeft(Label label, TimeSpan left) =>
        label.ShowNumber(ShownSeconds(left), static seconds => TimeLeftText(TimeSpan.FromSeconds(seconds)));

    /// <summary>Keeps the time left on a label. Once it is below zero the label stays as it is, and whenOver is called.</summary>
    protected void CountDown(Label label, Func<TimeSpan> timeLeft, Action? whenOver = null)
    {
        StartTimer(Show);
        Show();

        void Show()
        {
            var left = timeLeft();
            if (left >= TimeSpan.Zero)
            {
                ShowTimeLeft(label, left);
                return;
            }
            StopTimer();
            whenOver?.Invoke();
        }
    }

    /// <summary>Calls twice a second, in place of the timer before, as long as the banner is there.</summary>
    protected void StartTimer(Action tick)
    {
        StopTimer();
        if (!_components.isDisposed)
            _timer = Observable.Interval(TickInterval, Time.Clock).Subscribe(_ => tick());
    }

    protected void StopTimer()
    {
        _timer?.Dispose();
        _timer = null;
    }

    /// <summary>Asks the bar to take the banner away before its event ends.</summary>
    protected void AskForRemoval() => Broker.Publish(new WorldMapBannerUI.MessageDestroyEventBanner(gameEventId));
}
