namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Turns a block beside it into a stone.</summary>
public sealed class StoneMinionHandler : MinionHandler
{
    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        ClaimFirst(
            IndexChecker.GetEightDirectionIndices(minion.Index, isCW: true),
            cell => IsFree(cell) && CanBeStone(GameEngine.GetBlock(cell))
        );

    static bool CanBeStone(Block? block) =>
        block
            is null
                or { Type: EBlockType.PASSIVE_FIRE_CRACKER or EBlockType.PASSIVE_LIGHTNING or EBlockType.ADD_TURN }
        || InGameTypeHelper.IsNormalBlock(block)
        || InGameTypeHelper.IsSpecialBliv(block)
        || InGameTypeHelper.IsMatchableMissionBlock(block)
        || InGameTypeHelper.IsQepBlock(block);

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> cells)
    {
        GameEngine.RemoveBlock(cells[0], checkMission: false);
        Play("create_stone");
        yield return GameEngine.gameEffector.Puff("db_stone_created", cells[0]);
        Layer.CreateObstacleHasData(
            ObstacleData.CreateObstacleData(EObstacleType.STONE, cells[0], hp: 1),
            isAddList: true
        );
    }
}
