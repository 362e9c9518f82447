using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>Whether the player takes part in a contest.</summary>
public sealed class GameEventJoinComponent : GameEventBaseComponent
{
    public bool IsJoined => GameEvent is { } row && ContestInfo is { } entry && entry.season.ToInt() == row.season;
}
