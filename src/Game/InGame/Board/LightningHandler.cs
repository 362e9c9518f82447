/*
 * Turns a number of bolts into a list of distinct board cells. The order of kinds is read once,
 * when the handler is constructed, so the current map and stage must be set by then. Each request
 * walks that order, asks the obstacles, blocks or floor for cells with their strengths, and stops
 * once enough are taken. No request remembers the cells of an earlier one.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>Chooses what lightning strikes: kind after kind in the order of the table, or that of the stage, and of each kind what bears most.</summary>
public sealed class LightningHandler(GameEngine engine)
{
    const int Obstacles = 1,
        Blocks = 2;

    /// <summary>Marks a kind of which the weakest come first.</summary>
    const string Reverse = "r";

    readonly List<(LightningPriority Kind, bool IsReverse)> _order = ReadOrder();

    static List<(LightningPriority, bool)> ReadOrder()
    {
        var usual = Statics
            .Instance.lightning_priority.Values.OrderBy(static kind => kind.priority)
            .Select(static kind => (kind, false))
            .ToList();
        var stage = Statics
            .Instance.GetStageList(GeneralDataManager.it.currentWorldMapType)
            .OfType<StageRow>()
            .FirstOrDefault(static row => row.stage_id == StageDataManager.it.GetStage()!.index);
        if (
            stage is null
            || !JsonNode.TryParse(stage.etc, out var settings)
            || !settings.TryGet("lightning_priority", out var order)
        )
            return usual;
        List<(LightningPriority, bool)> own = [];
        var isReverse = false;
        // The mark holds only for the part right after it: "3,r,7" takes kind 3 strongest first
        // and kind 7 weakest first. An id that the table lacks is skipped, and uses up a mark
        // before it.
        foreach (var part in order.Value.Split(','))
        {
            if (part != Reverse && Statics.Instance.lightning_priority.TryGetValue(part.ToInt(), out var kind))
                own.Add((kind, isReverse));
            isReverse = part == Reverse;
        }
        // This replaces the table's order whole, so kinds that the stage leaves out are not
        // struck.
        return own;
    }

    /// <summary>As many cells as there are bolts, or all there are.</summary>
    public List<int> GetTargetsAsRequired(int count)
    {
        List<int> targets = [];
        foreach (var (kind, isReverse) in _order)
        {
            var found = (
                kind.type switch
                {
                    Obstacles => FindObstacles((EObstacleType)kind.subType),
                    Blocks => engine.blockBoard!.GetBlockIndiceForLightning((EBlockType)kind.subType),
                    _ => FindFloor((EBoardType)kind.subType),
                }
            ).ToArray();
            // OrderBy is stable, so shuffling first leaves cells of equal strength in random
            // order.
            Rand.Game.Shuffle(found);
            foreach (var (cell, _) in found.OrderBy(there => isReverse ? there.Strength : -there.Strength))
            {
                if (targets.Count == count)
                    return targets;
                if (!targets.Contains(cell))
                    targets.Add(cell);
            }
        }
        return targets;
    }

    IEnumerable<(int Cell, int Strength)> FindObstacles(EObstacleType kind) =>
        from cell in engine.obstacleLayer.GetObstacleIndiceByType(kind, hp: 0)
        select (cell, engine.obstacleLayer.GetObstacle(ObstacleLayer.ChangeTypeException(kind), cell)!.HpValue);

    /// <summary>
    /// The strength is that of the strongest tile on the cell, even when that tile is of another
    /// kind.
    /// </summary>
    IEnumerable<(int Cell, int Strength)> FindFloor(EBoardType kind) =>
        from cell in engine.boardLayer.GetBoardIndiceByType(kind, hp: 0)
        select (cell, engine.boardLayer.GetBoardTile(cell).Max(static tile => tile.HpValue));
}
