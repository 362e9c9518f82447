namespace KZMGameEventMachine;

/// <summary>A component of an event without groups.</summary>
public abstract class GameEventNonCompetitionBaseComponent : GameEventBaseComponent
{
    /// <summary>The season that the player's state is of. The server doesn't tell it, so it is never known.</summary>
    public int NonCompetitionSeasonInfo => -1;
}
