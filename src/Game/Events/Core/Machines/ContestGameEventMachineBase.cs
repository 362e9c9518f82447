using KZMAds;
using R3;
using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>
/// An event in which players compete in groups: they join until the attendance ends, earn points until the reward time, and get a
/// reward for their rank from then to the end.
/// </summary>
public abstract class ContestGameEventMachineBase : BaseGameEventMachine
{
    IDisposable? _situations;

    public GameEventGroupComponent GroupComponent { get; private set; } = null!;
    public GameEventResultRankingRewardComponent RewardComponent { get; private set; } = null!;
    public GameEventJoinComponent JoinComponent { get; private set; } = null!;
    public GameEventScoreComponent ScoreComponent { get; private set; } = null!;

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

    /// <summary>The player's entry in this contest; it may be of an earlier season.</summary>
    public ServerDatas.ContestInfo? ContestInfo => JoinComponent.ContestInfo;

    /// <summary>The contest is on, perhaps in its reward time, and the player has joined it.</summary>
    public bool IsPlayerIn => IsUsable && JoinComponent.IsJoined;

    /// <summary>Points still count.</summary>
    public bool IsContestPeriod => IsUsable && !RewardComponent.IsItTimeToGetReward;

    /// <summary>Until points no longer count.</summary>
    public TimeSpan TimeLeft => RewardComponent.GetRewardDateTime - TimeManager.localServerTime;

    /// <summary>The player's rank if it earns a reward.</summary>
    public int? RewardedRank =>
        GroupComponent.CurrentRank is >= 1 and var rank && rank <= RewardComponent.LastRankingToEarnRewards
            ? rank
            : null;

    /// <summary>The player's rank has won a reward that waits in the event's own popup.</summary>
    public bool HasRewardToClaim =>
        RewardComponent is { IsCollectRewardsAutomatically: false, IsItTimeToGetReward: true, IsRewarded: false }
        && ScoreComponent.MyScore > 0
        && RewardedRank is not null;

    /// <summary>
    /// The event's own popup is to claim the reward and show it. Not beneath an alert: the one that leads to the title would take
    /// the reward's popup away unseen, while the next arrival brings what is left to claim.
    /// </summary>
    public bool IsRewardDue =>
        RewardComponent is { IsItTimeToGetReward: true, IsRewarded: false }
        && ScoreComponent.MyScore > 0
        && SystemPopupManager.Instance.IsQuiet;

    /// <summary>The settings of this run in the event's own table.</summary>
    public virtual Row? StaticData => null;

    /// <summary>The event's goods for a stage that was cleared before.</summary>
    public virtual int ClearGoods => 0;

    /// <summary>The event's goods for the first clear of a stage.</summary>
    public virtual int FirstClearGoods => 0;

    /// <summary>The event's goods for a player who has no new stage left.</summary>
    public virtual int AllClearGoods => FirstClearGoods;
    public virtual string RewardIconName => $"GameEvent_{gameEventId}";

    public override void Init(EGameEventId kind)
    {
        base.Init(kind);
        GroupComponent = AddEventComponent(new GameEventGroupComponent());
        RewardComponent = AddEventComponent(new GameEventResultRankingRewardComponent());
        JoinComponent = AddEventComponent(new GameEventJoinComponent());
        ScoreComponent = AddEventComponent(new GameEventScoreComponent());
    }

    public override void Clear()
    {
        base.Clear();
        _situations?.Dispose();
    }

    /// <summary>How many the player has of the event goods with that sub id.</summary>
    protected static int CountGoods(string subId) =>
        ServerModel.Instance.contest_item_set.GetValueOrDefault(subId)?.count.ToInt() ?? 0;

    /// <summary>For a contest that shows in a stage's result how the rank has changed.</summary>
    protected void RememberRankBeforeEachStage()
    {
        _situations?.Dispose();
        _situations = Broker
            .Receive<AppControllers.ESituation>()
            .Where(static situation => situation == AppControllers.ESituation.START_GAME)
            .Subscribe(_ => GroupComponent.SetOldRankFromCurrentRank());
    }

    protected override void ResetState()
    {
        base.ResetState();
        if (State == EGameEventState.None)
            return;

        var now = TimeManager.localServerTime;
        if (now < RewardComponent.GetAttendanceEndDateTime)
            State = EGameEventState.Attendance;
        else if (RewardComponent.GetRewardDateTime <= now)
            State = EGameEventState.Reward;
    }

    /// <summary>Whether the contest can offer that reward video now.</summary>
    public bool CheckAdsEnable(AdsManager.ERewardVideoPlacementId placement) =>
        TimeLeft > TimeSpan.Zero && AdsManager.Instance.CheckRewardVideoUsable(placement, true);

    /// <summary>Claims and shows the reward for the rank, if one is due. For contests whose own popup gives it.</summary>
    public virtual void CheckAndShowRewardPopup()
    {
        if (!IsRewardDue)
            return;

        RewardComponent.RequestReward(isSuccess =>
        {
            if (isSuccess)
                PopupManager.Instance.Show<PopupContestEventReward>(popup => popup.SetInfo(this));
            else
                SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", "CONTEST_EVENT_FAIL_REWARD");
        });
    }
}
