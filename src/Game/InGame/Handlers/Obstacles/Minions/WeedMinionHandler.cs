namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Plants weeds beside itself. While one of them lives, weeds spread.</summary>
public sealed class WeedMinionHandler : MinionHandler
{
    List<int> MixedNeighbours(ObstacleMinion minion)
    {
        List<int> cells = [.. IndexChecker.GetEightDirectionIndices(minion.Index, isCW: true)];
        this.ShuffleIntList(cells);
        return cells;
    }

    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        ClaimFirst(
            MixedNeighbours(minion),
            cell =>
                IsFree(cell)
                && (
                    WeedHandler.CanGrow(GameEngine.GetBlock(cell))
                    || GameEngine.GetBlock(cell)
                        is { Type: EBlockType.PASSIVE_LIGHTNING or EBlockType.PASSIVE_FIRE_CRACKER }
                )
        );

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells) =>
        WeedHandler.Co_Plant(GameEngine, cells[0]);
}
