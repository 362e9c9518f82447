/*
 * Plans and plays the charge of bull minions along a straight line. GetAttackTargetIndices picks a
 * direction from the bull's list, cuts the line short and claims its last cell, and that list of
 * cells is what Co_Running and Co_Attack later run along. Co_Attack waits for each animation by a
 * signal, and Rush moves the view while it smashes the blocks passed. The bull's place in the
 * layer changes only on arrival, and attackCount rises only after that, which turns the next
 * choice to the next direction.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Runs straight on to the next obstacle or hole and smashes every block on its way. Other bulls don't stop it.</summary>
public sealed class BullMinionHandler : MinionHandler
{
    const float CellsPerSecond = 6,
        RunUpSeconds = 0.1f;

    // --- where to ----------------------------------------------------------------

    /// <summary>The way to the last cell at which no other bull will stop: of two on one cell a hit would reach only the first.</summary>
    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        var data = (BullMinionData)minion.Data;
        var directions = GetDirectionList(data);
        if (directions.Count == 0)
        {
            KzmDebug.LogError(
                $"[BullMinionHandler] BullMinionData attackListRange is null or empty!!! index : {minion.Index}"
            );
            return [];
        }
        // The count goes round the list: with three directions, counts 0, 1, 2 and 3 take entries
        // 0, 1, 2 and 0. The choice is kept in the data because GetRotateValue reads it when the
        // run starts.
        data.currDirection = directions[data.attackCount % directions.Count];
        var way = IndexChecker.GetIndicesByDirection(minion.Index, data.currDirection);
        RemoveIndexFromEmpty(way);
        RemoveIndexFromObstacle(way, EObstacleType.BULL_MINION);
        // Claimed cells may be run over but not stopped on. With the way [4, 5, 6] and 6 claimed,
        // end is 1 and the run is [4, 5]; if all are claimed, end is -1 and the result is empty.
        var end = way.FindLastIndex(cell => !IsClaimed(cell));
        if (end >= 0)
            Claim([way[end]]);
        return way[..(end + 1)];
    }

    static List<EDirection> GetDirectionList(BullMinionData data) =>
        string.IsNullOrEmpty(data.attackListRange) ? [] : StageText.Ints(data.attackListRange).ConvertAll(GetDirection);

    /// <summary>
    /// A code that matches none of the three named cases counts as up.
    /// </summary>
    static EDirection GetDirection(int code) =>
        (BullMinionData.EAttackDirection)code switch
        {
            BullMinionData.EAttackDirection.BOTTOM => EDirection.BOTTOM,
            BullMinionData.EAttackDirection.LEFT => EDirection.LEFT,
            BullMinionData.EAttackDirection.RIGHT => EDirection.RIGHT,
            _ => EDirection.TOP,
        };

    /// <summary>By how many degrees it turns to have its horns ahead.</summary>
    static float GetRotateValue(BullMinionData data) =>
        data.currDirection switch
        {
            EDirection.LEFT => 90,
            EDirection.BOTTOM => 180,
            EDirection.RIGHT => 270,
            _ => 0,
        };

    // --- the run -----------------------------------------------------------------

    protected override void RunFlow() => StartAttacks(afterwards: EGameFlow.FLOW_SLIDING_EXIST_BLOCK);

    protected override IEnumerator Co_Running(ObstacleMinion minion, List<int> targets)
    {
        Play("start_bull_minion");
        yield return minion.DisplayAttackAnimation(GetHPLabel(minion.Data));
        GameEngine.gameEffector.DisplayDragonBoneAnimation(EInGameEffect.DB_BULL_MINION_SPIN, "play", minion.Index);
        yield return Co_Attack(minion, targets);
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> targets)
    {
        var (bull, data) = ((ObstacleBullMinion)minion, (BullMinionData)minion.Data);
        var label = GetHPLabel(data);
        bull.Object.Rotation = GetRotateValue(data);
        var landed = new WaitForSignal();
        bull.DisplayDropAnimation(label, landed.Signal);
        yield return landed.Wait();

        bull.DisplayRushAnimation(label);
        yield return Wait.Seconds(RunUpSeconds);
        var arrived = new WaitForSignal();
        // The time grows with the distance, which keeps the speed even: 3 cells at 6 a second take
        // 0.5 seconds.
        Rush(bull, targets, targets.Count / CellsPerSecond, arrived.Signal);
        yield return arrived.Wait();

        Play("end_bull_minion");
        bull.Object.Rotation = 0;
        bull.DisplayIdleAnimation(label);
        data.attackCount++;
    }

    /// <summary>Also the cells are smashed that it has passed between two frames.</summary>
    void Rush(ObstacleBullMinion bull, List<int> targets, float duration, Action onDone)
    {
        // Needs at least one target, since the last one is the goal.
        var goal = targets[^1];
        bull.Object.MoveTo(Coordinate.ToPosition(goal), duration)
            .Ease(Eases.Linear)
            .OnUpdate(_ => SmashUpTo(Coordinate.ToIndex(bull.Object.Position2.X, bull.Object.Position2.Y)))
            .OnDone(Arrive);

        // Takes the way from its start up to the given cell, so a cell skipped by a slow frame is
        // still included. A cell that is not on the way gives index -1, hence an empty slice and
        // no smashing. Cells handled before come up again, and Smash passes over those without a
        // block.
        void SmashUpTo(int cell) => targets[..(targets.IndexOf(cell) + 1)].ForEach(Smash);

        void Arrive()
        {
            // The updates need not have reported the goal itself, so the whole way is gone through
            // once more before the layer moves the bull and the waiting coroutine goes on.
            SmashUpTo(goal);
            Layer.MoveObstacle(bull, goal);
            onDone();
        }
    }

    void Smash(int cell)
    {
        if (GameEngine.GetBlock(cell) is not { } block)
            return;
        GameEngine.ResetMissionMustBeCounted(block);
        LayerBlock!.RemoveBlockWithExplodeAnimation(cell);
        GameEngine.gameEffector.DisplayDragonBoneAnimation(EInGameEffect.DB_BULL_MINION_DUST, "play", cell);
    }
}
