namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Drinks the water of its row and column, and leaves a pool when it is beaten.</summary>
public sealed class FrogMinionHandler : MinionHandler
{
    static readonly EDirection[] _ways = [EDirection.RIGHT, EDirection.LEFT, EDirection.TOP, EDirection.BOTTOM];

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        ClaimAll(
            _ways.SelectMany(way => GetWay(minion.Index, way)),
            cell => LayerBoard!.Exist(cell, EBoardType.WATER_TILE)
        );

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells)
    {
        Play("drain_water");
        foreach (var cell in cells)
            LayerBoard!.ChangeTypeBoardTile(cell, EBoardType.GROUND_TILE);
        foreach (
            var drink in cells
                .Select(cell => GameEngine.gameEffector.PlayToEnd("sa_absorb_water_tile", "play", cell))
                .ToList()
        )
            yield return drink;
        GameEngine.UpdateMissionCount();
    }

    protected override void Die(ObstacleMinion minion)
    {
        foreach (var cell in IndexChecker.GetIndexsAroundBlock(minion.Index))
            if (cell == minion.Index || !Layer.IsExist(cell))
                LayerBoard!.ChangeGroundTileToWaterTile(
                    cell,
                    EBoardType.WATER_TILE,
                    showEffect: true,
                    countMission: false
                );
        base.Die(minion);
        GameEngine.UpdateMissionCount();
    }
}
