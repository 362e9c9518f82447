using Zemvora2.InGame.Data.Triggers;

namespace Zemvora2.Play;

/// <summary>The cells that new blocks get to as the board stands, found by following them from where they enter.</summary>
static class FedCells
{
    static readonly EDirection[] _aside = [EDirection.BL, EDirection.BR];

    public static HashSet<int> Of(GameEngine engine)
    {
        HashSet<int> cells = [];
        foreach (var cell in IndexChecker.DefaultIndices)
            if (IndexChecker.IsTopSideIndex(cell) || engine.blockBoard!.HasCreation(cell - EConfig.Screen.HORIZONTAL))
                Enter(engine, cell, cells);
        return cells;
    }

    static void Enter(GameEngine engine, int cell, HashSet<int> cells)
    {
        if (!IsOpen(engine, cell) || !cells.Add(cell))
            return;
        if (engine.triggerLayer.FindTrigger(ETriggerType.WARP_OUT, cell) is { Data: WarpTriggerData warp })
        {
            Enter(engine, warp.pair, cells);
            return;
        }
        Enter(engine, IndexChecker.CalcDirection(cell, EDirection.BOTTOM), cells);
        // Through the ends of a warp blocks only go straight.
        if (!engine.triggerLayer.CanBlockSideMove(cell + EConfig.Screen.HORIZONTAL))
            return;
        foreach (var way in _aside)
        {
            // A block at rest slides only round a hole or an obstacle right beside it.
            var target = IndexChecker.CalcDirection(cell, way);
            if (target < 0 || IsOpen(engine, target - EConfig.Screen.HORIZONTAL))
                continue;
            if (engine.triggerLayer.FindTrigger(ETriggerType.WARP_IN, target) is null)
                Enter(engine, target, cells);
        }
    }

    static bool IsOpen(GameEngine engine, int cell) =>
        cell >= 0
        && engine.StageData.IsStageExist(cell, false)
        && !engine.obstacleLayer.HasObstacleNotSlidable(cell)
        && engine.GetBlock(cell) is not { CanSliding: false };
}
