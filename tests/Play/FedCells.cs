using Zemvora2.InGame.Data.Triggers;

namespace Zemvora2.Play;

/// <summary>The cells that new blocks get to as the board stands, found by following them from where they enter.</summary>
sealed class FedCells : IEnumerable<int>
{
    readonly GameEngine _engine;
    readonly HashSet<int> _cells = [];

    public FedCells(GameEngine engine)
    {
        _engine = engine;
        foreach (var cell in IndexChecker.DefaultIndices)
            if (IndexChecker.IsTopSideIndex(cell) || engine.blockBoard!.HasCreation(cell - EConfig.Screen.HORIZONTAL)) Enter(cell);
    }

    void Enter(int cell)
    {
        if (cell < 0 || !_engine.StageData.IsStageExist(cell, false) || _engine.obstacleLayer.HasObstacleNotSlidable(cell)
            || _engine.GetBlock(cell) is { CanSliding: false } || !_cells.Add(cell)) return;
        if (_engine.triggerLayer.FindTrigger(ETriggerType.WARP_OUT, cell) is { Data: WarpTriggerData warp })
        {
            Enter(warp.pair);
            return;
        }
        Enter(IndexChecker.CalcDirection(cell, EDirection.BOTTOM));
        // Through the ends of a warp blocks only go straight.
        if (!_engine.triggerLayer.CanBlockSideMove(cell + EConfig.Screen.HORIZONTAL)) return;
        foreach (var way in (EDirection[])[EDirection.BL, EDirection.BR])
            if (IndexChecker.CalcDirection(cell, way) is var beside && _engine.triggerLayer.FindTrigger(ETriggerType.WARP_IN, beside) is null) Enter(beside);
    }

    public IEnumerator<int> GetEnumerator() => _cells.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
