namespace KZMGameEventMachine;

/// <summary>An event that is played for rewards without others.</summary>
public abstract class NonCompetitionEventBase : BaseGameEventMachine
{
    /// <summary>The end of play.</summary>
    public DateTime GetEndDateTime => gameEvent?.RewardAt ?? Zemvora2.KZMCommon.Time1970;

    /// <summary>Asks for the event's state when the player comes to the map.</summary>
    public virtual void SetStartCallBatch(List<JsonNode> batch) { }
}
