/*
 * Picks one cell around the minion that is free and holds nothing, or a block that may be
 * replaced, and claims it. The attack then clears that cell, plays the creation effect there and
 * puts a stone with one hit point in its place.
 */
namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Turns a block beside it into a stone.</summary>
public sealed class StoneMinionHandler : MinionHandler
{
    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion) =>
        ClaimFirst(Around(minion.Index), cell => IsFree(cell) && CheckPossibleToAttackBlock(cell));

    /// <summary>
    /// The order of the arms matters: the three named types pass before the trigger test could
    /// refuse them.
    /// </summary>
    bool CheckPossibleToAttackBlock(int cell) =>
        GameEngine.GetBlock(cell) switch
        {
            null => true,
            { Type: EBlockType.PASSIVE_FIRE_CRACKER or EBlockType.PASSIVE_LIGHTNING or EBlockType.ADD_TURN } => true,
            var block when InGameTypeHelper.IsTriggerBlock(block) => false,
            var block => IsOrdinaryBlock(block) || InGameTypeHelper.IsQepBlock(block),
        };

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> targets)
    {
        var cell = targets[0];
        GameEngine.RemoveBlock(cell, checkMission: false);
        Play("create_stone");
        yield return GameEngine.gameEffector.PlayToEnd(EInGameEffect.DB_STONE_CREATED, "play", cell);
        // Comes after the effect has ended, so until then the cell has neither its block nor the
        // stone.
        Layer.CreateObstacleHasData(ObstacleData.CreateObstacleData(EObstacleType.STONE, cell, hp: 1), isAddList: true);
    }
}
