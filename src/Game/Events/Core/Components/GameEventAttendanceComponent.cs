namespace KZMGameEventMachine;

/// <summary>Says whether a reward for coming today waits.</summary>
public sealed class GameEventAttendanceComponent : GameEventContestBaseComponent
{
    public Func<bool>? HasAttandanceReward { get; set; }
}
