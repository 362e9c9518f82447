using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Floods its column or row, as far as blocks stand there.</summary>
public sealed class WaterMinionHandler : MinionHandler
{
    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        EDirection[] sides =
            ((WaterMinionData)minion.Data).attackDirection == (int)MinionData.EAttackDirection.VERTICAL
                ? [EDirection.TOP, EDirection.BOTTOM]
                : [EDirection.RIGHT, EDirection.LEFT];
        var way = sides.SelectMany(side =>
            GetWay(minion.Index, side, passed: EObstacleType.WATER)
                .TakeWhile(cell => !InGameTypeHelper.IsSteelBlock(GameEngine.GetBlock(cell)))
        );
        // An empty cell ends the flood, also that to the other side.
        return ClaimAll(way.TakeWhile(cell => GameEngine.GetBlock(cell) is not null), static _ => true);
    }

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells)
    {
        Play("create_water");
        return Co_Together(cells.Select(Co_Flood));
    }

    IEnumerator Co_Flood(int cell)
    {
        var water = (ObstacleWater)
            Layer.CreateObstacleHasData(
                ObstacleData.CreateObstacleData(EObstacleType.WATER, cell, hp: 1),
                isAddList: true
            )!;
        yield return water.PlayToEnd("create");
        water.PlayIdle();
        GameEngine.GetBlock(cell)?.SetLockWithChangingFace(true);
    }
}
