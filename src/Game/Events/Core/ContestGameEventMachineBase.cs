using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>
/// An event in which players compete in groups: they join until the attendance ends, earn points until the reward time, and get a
/// reward for their rank from then to the end.
/// </summary>
public abstract class ContestGameEventMachineBase : BaseGameEventMachine
{
    protected ContestGameEventMachineBase()
    {
        GroupComponent = AddComponent(new GameEventGroupComponent());
        RewardComponent = AddComponent(new GameEventResultRankingRewardComponent());
        JoinComponent = AddComponent(new GameEventJoinComponent());
        ScoreComponent = AddComponent(new GameEventScoreComponent());
    }

    public GameEventGroupComponent GroupComponent { get; }
    public GameEventResultRankingRewardComponent RewardComponent { get; }
    public GameEventJoinComponent JoinComponent { get; }
    public GameEventScoreComponent ScoreComponent { get; }

    /// <summary>Contests that show their reward on the stages of the map; the first that has one wins.</summary>
    public static IReadOnlyList<EGameEventId> ContestEventIdList { get; } =
    [
        EGameEventId.BAKERY,
        EGameEventId.FISHING_KING,
        EGameEventId.GACHA,
        EGameEventId.RUNNING_END,
        EGameEventId.WONDER,
        EGameEventId.CANDY_FACTORY,
    ];

    public override EGameEventState State
    {
        get
        {
            if (!IsUsable)
                return EGameEventState.None;
            var now = TimeManager.localServerTime;
            return now < gameEvent!.AttendanceEndAt ? EGameEventState.Attendance
                : now < gameEvent.RewardAt ? EGameEventState.Run
                : EGameEventState.Reward;
        }
    }

    /// <summary>Points still count.</summary>
    public bool IsContestPeriod => State is EGameEventState.Attendance or EGameEventState.Run;

    // Goods of the event for a clear.
    public virtual int ClearGoods => 0;
    public virtual int FirstClearGoods => 0;
    public virtual int AllClearGoods => FirstClearGoods;
    public virtual string RewardIconName => $"GameEvent_{gameEventId}";
}
