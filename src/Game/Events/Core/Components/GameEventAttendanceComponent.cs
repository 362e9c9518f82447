namespace KZMGameEventMachine;

/// <summary>Says whether a reward for coming today waits, and under which reason.</summary>
public sealed class GameEventAttendanceComponent(Func<bool> hasReward, string rewardReason = "")
    : GameEventBaseComponent
{
    public bool HasAttandanceReward => hasReward();
    public string RewardReason => rewardReason;
}
