namespace KZMGameEventMachine;

/// <summary>Has the scheduler send the event's start calls when the player comes to the map.</summary>
public sealed class GameEventNonCompetitionInitComponent : GameEventNonCompetitionBaseComponent
{
    public bool IsEventInited => GameEvent?.season == NonCompetitionSeasonInfo;
}
