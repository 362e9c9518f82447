/*
 * Runs the rules of the capsule race on top of the contest base class. Nearly everything hangs on
 * GachaEvent, the static row for the current gameEvent: it names the reward groups and the swans
 * that each kind of result pays. Reset plugs that row and SwansOf into the reward and score
 * components. OnArrival shows a pending first-come reward, while the popups read Coins, Prizes and
 * the two reward lists.
 */
using ServerStatics;
using Zemvora2;
using Zemvora2.Managers;
using Zemvora2.WorldMap;

namespace KZMGameEventMachine;

/// <summary>The capsule race: stages bring swans, the final rank pays coins, and coins draw capsules from the group's machine.</summary>
[GameEventKind(
    EGameEventId.GACHA,
    Banner = typeof(WorldMapBanner_GACHA),
    Start = typeof(PopupGameEventStart_GACHA),
    Reward = typeof(PopupGameEventReward_GACHA)
)]
public sealed class GameEventMachine_GACHA : ContestGameEventMachineBase, IArrivalStep
{
    /// <summary>Don't keep it: the scheduler makes new machines at each reset.</summary>
    public static GameEventMachine_GACHA? Current =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_GACHA>();

    /// <summary>The player's capsule coins; none while the server has sent no record of them.</summary>
    public static int? Coins =>
        ServerModel
            .Instance.contest_item_set.GetValueOrDefault(EEventGoodType.NOS_COIN.ConvertToStrId())
            ?.count.ToInt();

    public static string[] EventIds => [EGameEventId.GACHA.ConvertToStrId()];

    public override Row? StaticData => GachaEvent;
    public override int FirstClearGoods => GachaEvent?.first_stage_clear_swan ?? 0;
    public override int AllClearGoods => GachaEvent?.space_all_clear_swan ?? 0;

    /// <summary>
    /// Looked up afresh at each call. Null without a gameEvent or a matching row; the goods then
    /// count 0 and the reward lists are asked for with group -1.
    /// </summary>
    public GachaEvent? GachaEvent =>
        gameEvent is { } row ? Statics.Instance.gacha_event.GetValueOrDefault(row.GetConnDataId()) : null;

    public IEnumerable<EventReward> FirstComeRewards => ByGrade(GachaEvent?.first_come_reward_group_id);
    public IEnumerable<EventReward> ResultRewards => ByGrade(GachaEvent?.result_reward_group_id);

    /// <summary>What the machine holds, in the table's order.</summary>
    public IEnumerable<GachaReward> Prizes =>
        Statics.Instance.gacha_reward.Values.Where(prize => prize.group_id == GachaEvent?.gacha_reward_group_id);

    /// <summary>Shows the first-come reward that the last stage has brought.</summary>
    public IEnumerator OnArrival(WorldMapSceneMain.OpenParam from)
    {
        const string Reason = RewardReason.GAMEEVENT_GACHA_FIRSTCOME;
        if (!IsPlayerIn || !RewardManager.Instance.GetRewards(Reason, out var items))
            yield break;
        // Taken off the pending rewards before the popup opens, so that the next arrival does not
        // show the same reward again.
        RewardManager.Instance.RemoveRewards(Reason);
        var rank = GroupComponent.CurrentRank;
        yield return PopupManager.Instance.ShowUntilClosed<PopupGachaFirstReward>(popup => popup.SetData(rank, items));
    }

    protected override void Reset()
    {
        base.Reset();
        // A lambda, so the group is looked up when it is asked for and not fixed at the time of
        // the reset.
        RewardComponent.OnFindRewardGroupId = () => GachaEvent?.result_reward_group_id ?? -1;
        ScoreComponent.IncrementScoreFunc = SwansOf;
    }

    /// <summary>
    /// The swans that one game adds to the score. Only stages of ISLAND and SPACE pay, and neither
    /// an unknown stage nor a tutorial stage does.
    /// </summary>
    int SwansOf(GameResult result)
    {
        var world = Zemvora2.ClientDatas.Season.SeasonToWorldType(result.Get(GameResult.EKey.Season, 0));
        if (world is not (EWorldType.ISLAND or EWorldType.SPACE) || GachaEvent is not { } row)
            return 0;
        var stage = StageManager.Instance.GetStage(world, result.Get(GameResult.EKey.StageId, 0));
        if (stage is null or { IsTutorialStage: true })
            return 0;

        // Matters for repeat clears only: a stage that PaysLikeNew accepts pays
        // space_all_clear_swan instead of stage_clear_swan. A first clear has its own amount, and
        // every other clear type falls to stage_fail_swan.
        var paysMore = StageGoods.PaysLikeNew(stage);
        return (EStageClearType)result.Get(GameResult.EKey.ClearType, 0) switch
        {
            EStageClearType.Clear_First => row.first_stage_clear_swan,
            EStageClearType.Clear_SameStars or EStageClearType.Clear_PlusStars => paysMore
                ? row.space_all_clear_swan
                : row.stage_clear_swan,
            _ => row.stage_fail_swan,
        };
    }

    /// <summary>
    /// Sorted because callers such as PopupGachaEventRewardInfo compare a reward's position with
    /// its grade.
    /// </summary>
    static IEnumerable<EventReward> ByGrade(int? group) =>
        Statics.Instance.GetGameEventRewardList(group ?? -1).OrderBy(reward => reward.grade);
}
