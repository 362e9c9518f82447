namespace KZMGameEventMachine;

/// <summary>An event that is played for rewards without others.</summary>
public abstract class NonCompetitionEventBase : BaseGameEventMachine
{
    /// <summary>The end of play.</summary>
    public DateTime GetEndDateTime => gameEvent?.RewardAt ?? Zemvora2.KZMCommon.Time1970;

    /// <summary>Asks for the event's state when the player comes to the map.</summary>
    public virtual void SetStartCallBatch(List<JsonNode> batch) { }
}

/// <summary>A time in which a contest gives more.</summary>
public abstract class HotTimeContestGameEventMachineBase : BaseGameEventMachine
{
    public float mulitple => gameEvent?.ETCJson.TryGet("multiple", out var times) == true ? times.AsFloat : 1;

    /// <summary>The contest that it belongs to.</summary>
    public Zemvora2.EGameEventId OwnerEventId => (Zemvora2.EGameEventId)(gameEvent?.ETCJson["owner"].AsInt ?? 0);
}

/// <summary>While it runs, stages cost no heart.</summary>
public sealed class GameEventMachine_HOTTIME_HEART : BaseGameEventMachine;

/// <summary>While it runs, some items do more.</summary>
public sealed class GameEventMachine_ITEM_POWER_UP : BaseGameEventMachine;

/// <summary>A look for the weekly planner.</summary>
public sealed class GameEventMachine_WEEKLY_PLANNER : BaseGameEventMachine;
