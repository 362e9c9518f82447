using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>Whether the player takes part in a contest.</summary>
public sealed class GameEventJoinComponent : GameEventContestBaseComponent
{
    /// <summary>Also true for a contest that has neither a row nor an entry.</summary>
    public bool IsJoined => GameEvent?.season == ContestSeason;

    public void RequestJoin(Callback? done = null)
    {
        if (!IsInited)
            done?.Invoke(false);
        else if (IsJoined)
            done?.Invoke(true);
        else
            Server.Instance.contest_start(BehindOverlay(done), [ServerKey]);
    }
}
