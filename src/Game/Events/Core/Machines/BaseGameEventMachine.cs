using KZMComponent;
using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>
/// One kind of event. The scheduler binds it to the row that is on, or to the last one, and makes a new machine at each of its resets.
/// So a machine keeps no state: it reads its row, the tables and the player's records at every call.
/// </summary>
public abstract class BaseGameEventMachine : ComponentSystem
{
    const string KEY_SHOWED_LAST_SEASON = "showedlastseason";

    readonly List<GameEventBaseComponent> _eventComponents = [];

    /// <summary>The bound row in the table of events; 0 for none.</summary>
    public int id { get; private set; }
    public EGameEventId gameEventId { get; private set; }
    public GameEventLocalCacheComponent LocalCacheComponent { get; private set; } = null!;

    /// <summary>As it was when the row was bound, which happens again at its start and its reward time. <see cref="IsUsable"/> follows the clock.</summary>
    public EGameEventState State { get; set; }

    /// <summary>The reason under which the server gives the event's reward for coming today.</summary>
    public string AttandanceRewardReason { get; set; } = "";

    public GameEvent? gameEvent => id == 0 ? null : Statics.Instance.game_event.GetValueOrDefault(id);

    /// <summary>Its row is on now, and meant for this store and this version.</summary>
    public virtual bool IsUsable =>
        gameEvent is { IsLive: true } row
        && VersionChecker.CheckEnableVersion(row, KzmBuildSettings.CLIENT_VERSION)
        && MarketChecker.CheckEnableMarket(row, KZMCommon.market);

    /// <summary>The event is played: it has begun, and its reward time had not come when it was bound.</summary>
    public bool IsInPlay => State is EGameEventState.Run or EGameEventState.Attendance;

    /// <summary>The season in which the event's start popup was shown; -1 for never.</summary>
    public int ShowedLastSeason
    {
        get => LocalCacheComponent.Get(KEY_SHOWED_LAST_SEASON, -1);
        set => LocalCacheComponent.Set(KEY_SHOWED_LAST_SEASON, value);
    }

    /// <summary>The next clear would be the first of the day within this event. The day is that of universal time.</summary>
    public bool IsTodayFirstClear
    {
        get
        {
            if (gameEvent is not { } row)
                return false;
            var lastClear = GetLastClearedAt();
            return lastClear < row.StartAt || lastClear < TimeManager.GetUtcNow().Date;
        }
    }

    public static EGameEventId ConvertTo(int eventId) =>
        Enum.IsDefined((EGameEventId)eventId) ? (EGameEventId)eventId : EGameEventId.UNKNOWN;

    /// <summary>When the player last cleared a stage; 1970 for never.</summary>
    public DateTime GetLastClearedAt()
    {
        var text = ServerModel.Instance.event_flag.last_stage_clear;
        return !text.IsNullOrEmpty() && TimeManager.TryParseDate(text, out var date) ? date : KZMCommon.Time1970;
    }

    /// <summary>Adds the machine's components. An override calls this first.</summary>
    public virtual void Init(EGameEventId kind)
    {
        gameEventId = kind;
        GetOrAddComponent<GameEventMachineComponent>().SetGameEventMachine(this);
        LocalCacheComponent = AddEventComponent(new GameEventLocalCacheComponent());
    }

    /// <summary>Binds the machine and its components to a row.</summary>
    public void Reset(int rowId)
    {
        id = rowId;
        foreach (var component in _eventComponents)
            component.SetId(rowId);
        Reset();
        ResetState();
    }

    /// <summary>The machine was bound to a row, which may be the same as before.</summary>
    protected virtual void Reset() { }

    protected virtual void ResetState() =>
        State = gameEvent is { IsLive: true } ? EGameEventState.Run : EGameEventState.None;

    /// <summary>Adds a component that knows the machine's kind and follows its row from now on.</summary>
    protected T AddEventComponent<T>(T component)
        where T : GameEventBaseComponent
    {
        component.SetEventId(gameEventId);
        component.SetId(id);
        _eventComponents.Add(component);
        AddComponent(component);
        return component;
    }
}
