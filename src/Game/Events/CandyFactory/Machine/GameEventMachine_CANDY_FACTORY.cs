using ServerDatas;
using ServerStatics;
using Zemvora2;
using Zemvora2.WorldMap;

namespace KZMGameEventMachine;

/// <summary>The candy factory: juice from stages becomes batches of five candies, and five batches a box whose lines multiply its score.</summary>
[GameEventKind(
    EGameEventId.CANDY_FACTORY,
    Banner = typeof(WorldMapBanner_CANDY_FACTORY),
    Start = typeof(PopupCandyFactoryStart),
    Reward = typeof(PopupCandyFactoryMain),
    Attendance = typeof(PopupReward),
    Main = typeof(PopupCandyFactoryMain)
)]
public sealed partial class GameEventMachine_CANDY_FACTORY : ContestGameEventMachineBase, IArrivalStep
{
    public const string JUICE_ID = "5";

    /// <summary>Don't keep it: the scheduler makes new machines at each reset.</summary>
    public static GameEventMachine_CANDY_FACTORY? Current =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_CANDY_FACTORY>();

    /// <summary>The player's factory, as the server has last shown it.</summary>
    public static UserCandyFactory Factory => ServerModel.Instance.user_candy_factory;

    public static int BoxCount => GetCandyIdList(Factory.box)?.Count ?? 0;

    public override Row? StaticData => CandyFactoryEvent;
    public override int ClearGoods => CandyFactoryEvent?.clear_juice ?? 0;
    public override int FirstClearGoods => CandyFactoryEvent?.first_clear_juice ?? 0;

    public CandyFactoryEvent? CandyFactoryEvent =>
        gameEvent is { } row ? Statics.Instance.candy_factory_event.GetValueOrDefault(row.GetConnDataId()) : null;

    public int JuiceCount => CountGoods(JUICE_ID);

    /// <summary>From 1; -1 when it isn't known.</summary>
    public int MyRank => GroupComponent.CurrentRank;

    public override void Init(EGameEventId kind)
    {
        base.Init(kind);
        AddEventComponent(new GameEventCustomInfoComponent()).OnGetInfoBatch = static batch =>
            batch.Add(Server.Instance.candyfactory(null, isBatch: true));
        AddEventComponent(new GameEventAttendanceComponent()).HasAttandanceReward = HasAttandanceReward;
    }

    protected override void Reset()
    {
        base.Reset();
        RewardComponent.IsCollectRewardsAutomatically = false;
        RewardComponent.OnFindRewardGroupId = () => CandyFactoryEvent?.result_reward_group_id ?? -1;
        SetCandyMatchProb();
    }

    bool HasAttandanceReward()
    {
        AttandanceRewardReason = RewardReason.GAMEEVENT_CANDY_FACTORY_ATTENDANCE;
        return RewardManager.Instance.GetRewards(AttandanceRewardReason, out var items) && items.Length > 0;
    }

    /// <summary>A batch was made and is not yet in the box.</summary>
    public bool CheckMustShowMakePopup() => IsContestPeriod && JoinComponent.IsJoined && !Factory.candy.IsNullOrEmpty();

    public IEnumerator OnArrival(WorldMapSceneMain.OpenParam from)
    {
        if (CheckMustShowMakePopup())
            yield return PopupCandyFactoryMake.ShowWaitingBatch();
    }

    /// <summary>Fetches the factory, and opens a batch that waits. done doesn't wait for that popup; batchClosed does.</summary>
    public void RefreshServerModel(Action? done, Action? batchClosed = null)
    {
        var overlay = SimpleLoading.Wait();
        Server.Instance.candyfactory(isSuccess =>
        {
            overlay.Dispose();
            if (isSuccess && CheckMustShowMakePopup())
                PopupManager.Instance.Show<PopupCandyFactoryMake>(
                    static popup => popup.SetInfoWithReConnect(),
                    _ => batchClosed?.Invoke()
                );
            done?.Invoke();
        });
    }
}
