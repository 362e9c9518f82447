using ServerStatics;
using Zemvora2;
using Zemvora2.Util;

namespace KZMGameEventMachine;

/// <summary>The festival: each special block of the season's kind that is made in a cleared stage is a point.</summary>
[GameEventKind(
    EGameEventId.BLIVBLIV_FESTIVAL,
    Banner = typeof(WorldMapBanner_BLIVBLIV_FESTIVAL),
    Start = typeof(PopupGameEventStart_BLIVBLIV_FESTIVAL),
    Reward = typeof(PopupGameEventReward_BLIVBLIV_FESTIVAL),
    Continue = typeof(PopupGameEventContinue_BLIVBLIV_FESTIVAL),
    ClearEffect = typeof(GameEventStageClearEffect_BLIVBLIV_FESTIVAL)
)]
public sealed class GameEventMachine_BLIVBLIV_FESTIVAL : ContestGameEventMachineBase, IContinueOffer
{
    public enum ECollectItemType
    {
        None = 0,
        RandomBliv = 1,
        StraightBliv = 2,
        CircleBliv = 3,
        AllBliv = 4,
        SpaceShip = 5,
    }

    static AnnoyingHelper? s_continueAnnoying;

    static GameEventMachine_BLIVBLIV_FESTIVAL() => App.Resetting += static () => s_continueAnnoying = null;

    /// <summary>The player's wish not to be asked to play on.</summary>
    public static AnnoyingHelper ContinueAnnoying => s_continueAnnoying ??= new("bvf_countinue");

    /// <summary>Don't keep it: the scheduler makes new machines at each reset.</summary>
    public static GameEventMachine_BLIVBLIV_FESTIVAL? Current =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_BLIVBLIV_FESTIVAL>();

    public override Row? StaticData =>
        gameEvent is { } row ? Statics.Instance.blivbliv_festival_event.GetValueOrDefault(row.GetConnDataId()) : null;

    public BlivblivFestivalEvent? BVFEvent => StaticData as BlivblivFestivalEvent;

    public ECollectItemType CollectItemType
    {
        get
        {
            if (BVFEvent is { } row && Enum.IsDefined((ECollectItemType)row.item_id))
                return (ECollectItemType)row.item_id;
            Zemvora2Debug.LogError(
                "[GameEventMachine] Invalid BlivBlivFestival item_id. Plz check to \"blivbliv_festival_event sheet\"."
            );
            return ECollectItemType.None;
        }
    }

    /// <summary>What is to be collected, as words of a sentence.</summary>
    public string CollectItemName => $"FESTIVAL_COLLECTS_{(int)CollectItemType}".Locale();

    /// <summary>The points for a stage, whether it was cleared or not. A hot time's multiple is cut to a whole number.</summary>
    public int GetInGameScore(GameResult result)
    {
        var hotTime = GameEventMachine_HOTTIME_BLIVBLIV_FESTIVAL.Running;
        return (int)(hotTime?.mulitple ?? 1) * CountOf(CollectItemType, result, missing: 1);
    }

    /// <summary>How many of that kind a stage has brought; missing stands for a count that the result doesn't hold.</summary>
    public static int CountOf(ECollectItemType type, GameResult result, int missing)
    {
        var random = result.Get(GameResult.EKey.RandomBlivCount, missing);
        var straight = result.Get(GameResult.EKey.StraightBlivCount, missing);
        var circle = result.Get(GameResult.EKey.CircleBlivCount, missing);
        return type switch
        {
            ECollectItemType.RandomBliv => random,
            ECollectItemType.StraightBliv => straight,
            ECollectItemType.CircleBliv => circle,
            ECollectItemType.AllBliv => random + straight + circle,
            ECollectItemType.SpaceShip => result.Get(GameResult.EKey.SpaceShipCount, missing),
            _ => 0,
        };
    }

    public bool CheckValidContinue(GameResult result) => !ContinueAnnoying.IsDisableToday && GetInGameScore(result) > 0;

    protected override void Reset()
    {
        base.Reset();
        ScoreComponent.IncrementScoreFunc = ScoreOfClear;
        RememberRankBeforeEachStage();
        RewardComponent.OnFindRewardGroupId = () => BVFEvent?.result_reward_group_id ?? -1;
    }

    int ScoreOfClear(GameResult result)
    {
        var clearType = (EStageClearType)result.Get(GameResult.EKey.ClearType, 0);
        return clearType is EStageClearType.Defeat or EStageClearType.Out ? 0 : GetInGameScore(result);
    }
}
