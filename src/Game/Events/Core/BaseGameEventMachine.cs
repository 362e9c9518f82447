using KZMComponent;
using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>
/// One kind of event. The scheduler binds it to the run that is on, or to the last one; what the event does beyond that are its components.
/// </summary>
public abstract class BaseGameEventMachine : ComponentSystem
{
    const string KEY_SHOWED_LAST_SEASON = "showedlastseason";

    protected BaseGameEventMachine() => LocalCacheComponent = AddComponent(new GameEventLocalCacheComponent());

    public EGameEventId gameEventId { get; internal set; }

    /// <summary>The run's row in the table of events; 0 when there was none yet.</summary>
    public int id { get; private set; }
    public GameEvent? gameEvent => Statics.Instance.game_event.GetValueOrDefault(id);
    public GameEventLocalCacheComponent LocalCacheComponent { get; }

    /// <summary>Its run is on.</summary>
    public bool IsUsable => gameEvent?.IsLive == true;
    public virtual EGameEventState State => IsUsable ? EGameEventState.Run : EGameEventState.None;

    /// <summary>What was to be shown once was shown in this season of the event; -1 for never.</summary>
    public int ShowedLastSeason
    {
        get => LocalCacheComponent.Get(KEY_SHOWED_LAST_SEASON, -1);
        set => LocalCacheComponent.Set(KEY_SHOWED_LAST_SEASON, value);
    }

    /// <summary>The next clear would be the first of the day within this event.</summary>
    public bool IsTodayFirstClear =>
        gameEvent is { } row
        && GetLastClearedAt() is var last
        && (last < row.StartAt || last < TimeManager.GetUtcNow().Date);

    static DateTime GetLastClearedAt() => TimeManager.GetParseDate(ServerModel.Instance.event_flag.last_stage_clear);

    internal void Reset(int rowId)
    {
        id = rowId;
        Reset();
    }

    /// <summary>It has another run now.</summary>
    protected virtual void Reset() { }
}
