/*
 * Claims a stripe along the direction in the minion's data, cut off at the first empty cell. The
 * attack creates the water on all claimed cells at once, and each water reports back through a
 * callback that locks its block. The attack ends when every cell has reported.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Floods its column or row, as far as blocks stand there.</summary>
public sealed class WaterMinionHandler : MinionHandler
{
    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        var line = GetStripeTargetIndices(
            minion.Index,
            (MinionData.EAttackDirection)((WaterMinionData)minion.Data).attackDirection,
            EObstacleType.WATER,
            checkObstacle: true,
            checkSteelBlock: true
        );
        // An empty cell ends the flood, also that to the other side.
        EndAt(line, cell => GameEngine.GetBlock(cell) is null);
        return Claim(line);
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> targets)
    {
        Play("create_water");
        var flooded = 0;
        foreach (var cell in targets)
        {
            var record = ObstacleData.CreateObstacleData(EObstacleType.WATER, cell, hp: 1);
            var water = (ObstacleWater)Layer.CreateObstacleHasData(record, isAddList: true)!;
            water.DisplayCreateAnimation(HoldBlock);
        }
        // With three targets the wait ends at the third callback. Each water must call back
        // exactly once, since a missing call would keep the turn waiting here.
        yield return Wait.For(() => flooded == targets.Count);

        void HoldBlock(int cell)
        {
            flooded++;
            GameEngine.GetBlock(cell)?.SetLockWithChangingFace(true);
        }
    }
}
