using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Runs straight on to the next obstacle and smashes every block on its way. Other bulls don't stop it.</summary>
public sealed class BullMinionHandler : MinionHandler
{
    const double SecondsPerCell = 1.0 / 6;

    /// <summary>The way to the last cell that no other bull has chosen.</summary>
    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        List<int> way =
        [
            .. GetWay(minion.Index, ((BullMinionData)minion.Data).GetDirection(), passed: EObstacleType.BULL_MINION),
        ];
        while (way.Count > 0 && ClaimFirst([way[^1]], static _ => true).Count == 0)
            way.Pop();
        return way;
    }

    /// <summary>Each runs when it has lowered its head.</summary>
    protected override IEnumerator Co_DisplayAttackAnimationAll()
    {
        yield break;
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells)
    {
        NextFlow = EGameFlow.FLOW_SLIDING_EXIST_BLOCK;
        Play("start_bull_minion");
        yield return minion.Co_DisplayAttackAnimation();
        GameEngine.gameEffector.DisplayDragonBoneAnimation("db_bull_minion_spin", "play", minion.Index);
        minion.GotoAndPlay($"run_{minion.HPLabel}");
        foreach (var cell in cells)
        {
            Smash(cell);
            yield return minion.Object.MoveTo(Coordinate.ToPosition(cell), SecondsPerCell).Ease(Eases.Linear);
        }
        minion.Index = cells[^1];
        ((BullMinionData)minion.Data).attackCount++;
        Play("end_bull_minion");
        minion.PlayIdle();
    }

    void Smash(int cell)
    {
        if (GameEngine.GetBlock(cell) is not { } block)
            return;
        GameEngine.ResetMissionMustBeCounted(block);
        GameEngine.blockBoard!.RemoveBlockWithExplodeAnimation(cell);
        GameEngine.gameEffector.DisplayDragonBoneAnimation("db_bull_minion_dust", "play", cell);
    }
}
