/*
 * Shuffles the cells around the minion and claims the first that is free and can be planted over.
 * The planting itself is left to the weed handler.
 */
namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Plants weeds beside itself. While one of them lives, weeds spread.</summary>
public sealed class WeedMinionHandler : MinionHandler
{
    protected override List<int> GetAttackTargetIndices(ObstacleMinion minion)
    {
        var cells = Around(minion.Index);
        this.ShuffleIntList(cells);
        return ClaimFirst(cells, cell => IsFree(cell) && CanPlantOver(GameEngine.GetBlock(cell)));
    }

    /// <summary>
    /// Accepts these two block types besides whatever spreading weeds may overgrow.
    /// </summary>
    static bool CanPlantOver(Block? block) =>
        WeedHandler.CanOvergrow(block)
        || block is { Type: EBlockType.PASSIVE_LIGHTNING or EBlockType.PASSIVE_FIRE_CRACKER };

    protected override IEnumerator Co_Attack(ObstacleMinion minion, List<int> targets) =>
        WeedHandler.Co_Plant(GameEngine, targets[0]);
}
