/*
 * Turns a stage's result into metres and ties the contest to its row of static data. Reset hands
 * both rules to the inherited components as delegates, so the row, the reward group and the
 * multiple are looked up at each call and not fixed when Reset runs.
 */
using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>The running contest: each turn that is left when a stage is cleared is a metre.</summary>
[GameEventKind(
    EGameEventId.RUNNING_END,
    Banner = typeof(WorldMapBanner_RUNNING_END),
    Start = typeof(PopupGameEventStart_RUNNING_END),
    Reward = typeof(PopupGameEventReward_RUNNING_END),
    ClearEffect = typeof(GameEventStageClearEffect_RUNNING_END)
)]
public sealed class GameEventMachine_RUNNING_END : ContestGameEventMachineBase
{
    const string KEY_FIRST_CLEAR_MULTIPLE = "first_clear_muliple";

    /// <summary>Don't keep it: the scheduler makes new machines at each reset.</summary>
    public static GameEventMachine_RUNNING_END? Current =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_RUNNING_END>();

    public override Row? StaticData => RunningEndEvent;

    /// <summary>
    /// Null both without an event row and when the static table has no entry for its id.
    /// </summary>
    public RunningEndEvent? RunningEndEvent =>
        gameEvent is { } row ? Statics.Instance.running_end_event.GetValueOrDefault(row.GetConnDataId()) : null;

    protected override void Reset()
    {
        base.Reset();
        RewardComponent.OnFindRewardGroupId = () => RunningEndEvent?.result_reward_group_id ?? -1;
        ScoreComponent.IncrementScoreFunc = DistanceOf;
        RememberRankBeforeEachStage();
    }

    int DistanceOf(GameResult result)
    {
        var turnsLeft = result.Get(GameResult.EKey.RemainingTurn, 0);
        // With 7 turns left and a multiple of 3, a first clear gives 21 metres; without the key,
        // or on a later clear, it gives 7.
        return (EStageClearType)result.Get(GameResult.EKey.ClearType, 0) switch
        {
            EStageClearType.Defeat or EStageClearType.Out => 0,
            EStageClearType.Clear_First when gameEvent?.ETCJson is { } etc && etc.Has(KEY_FIRST_CLEAR_MULTIPLE) =>
                turnsLeft * etc[KEY_FIRST_CLEAR_MULTIPLE].AsInt,
            _ => turnsLeft,
        };
    }
}
