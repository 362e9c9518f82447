using Zemvora2.InGame.Data.Triggers;

namespace Zemvora2;

/// <summary>
/// Where a block comes to rest: straight down, through warps, and sideways round whatever is in its way.
/// It is moved on the board at once, so that the next block sees what the last one left.
/// </summary>
public sealed class BlockStable
{
    readonly GameEngine _engine;
    readonly BlockBoard _board;
    readonly Block?[] _blocks;
    readonly int _width = EConfig.Screen.HORIZONTAL;
    readonly bool[] _exists,
        _hasHoleAbove,
        _hasHoleBelow;

    /// <summary>Cells that new blocks can get to, as the board stands now.</summary>
    readonly bool[] _isFed;

    public BlockStable(BlockBoard board, GameEngine engine)
    {
        (_board, _engine, _blocks) = (board, engine, board.blocksData);
        _exists = [.. IndexChecker.DefaultIndices.Select(cell => engine.StageData.IsStageExist(cell, false))];
        (_hasHoleAbove, _hasHoleBelow, _isFed) = (
            new bool[_exists.Length],
            new bool[_exists.Length],
            new bool[_exists.Length]
        );
        for (var cell = 0; cell < _exists.Length; cell++)
            _hasHoleAbove[cell] = !_exists[cell] || cell >= _width && _hasHoleAbove[cell - _width];
        for (var cell = _exists.Length - 1; cell >= 0; cell--)
            _hasHoleBelow[cell] = !_exists[cell] || cell + _width < _exists.Length && _hasHoleBelow[cell + _width];
    }

    ObstacleLayer Obstacles => _engine.obstacleLayer;

    public bool Exists(int cell) => (uint)cell < _exists.Length && _exists[cell];

    public bool HasHoleAbove(int cell) => _hasHoleAbove[cell];

    public bool HasHoleBelow(int cell) => _hasHoleBelow[cell];

    /// <summary>Works out where new blocks can get to. To be called before each fall, since obstacles come and go.</summary>
    public void FindFedCells()
    {
        Array.Clear(_isFed);
        for (var cell = 0; cell < _exists.Length; cell++)
            if (cell < _width || IsEntry(cell))
                Feed(cell);
    }

    void Feed(int cell)
    {
        if (!Exists(cell) || _isFed[cell] || !IsOpen(cell))
            return;
        _isFed[cell] = true;
        if (WarpExit(cell) is >= 0 and var exit)
        {
            Feed(exit);
            return;
        }
        var below = cell + _width;
        Feed(below);
        if (!_engine.triggerLayer.CanBlockSideMove(below))
            return;
        if (cell % _width > 0 && !_board.WarpInTrigger.Contains(below - 1))
            Feed(below - 1);
        if (cell % _width < _width - 1 && !_board.WarpInTrigger.Contains(below + 1))
            Feed(below + 1);
    }

    /// <summary>Moves the block of a cell as far as it falls and adds the cells it passes to its path.</summary>
    public void SetBlockStable(int cell, FallPath path)
    {
        while (_blocks[cell] is { CanSliding: true })
        {
            if (LeavesAtGoal(cell, path))
                return;
            var exit = WarpExit(cell);
            var below = cell + _width;
            if (exit < 0)
            {
                if (below >= _blocks.Length || _engine.StageData.IsEndPoint(below))
                    return;
                if (CanFallInto(below))
                    Move(cell, below, path);
                else if ((below = SlideSideways(cell, path)) < 0)
                    return;
                cell = below;
            }
            else
            {
                // A ring of warps would let it fall for ever.
                if (path.Enters(exit))
                    return;
                if (!CanFallInto(exit))
                {
                    // An exit that is no cell of the board, or is fed from above, lets the block out one cell higher.
                    if (_blocks[exit] is not null || Obstacles.IsExist(exit))
                        return;
                    exit -= _width;
                    if (!Exists(exit) || _blocks[exit] is not null)
                        return;
                }
                Move(cell, exit, path, isJump: true);
                cell = exit;
            }
        }
    }

    /// <summary>The cell where a warp lets the block of this cell out; -1 without one.</summary>
    int WarpExit(int cell) =>
        _board.WarpOutTrigger.Contains(cell)
        && _engine.triggerLayer.FindTrigger(ETriggerType.WARP_OUT, cell)?.Data is WarpTriggerData { pair: >= 0 } warp
        && warp.pair < _blocks.Length
            ? warp.pair
            : -1;

    /// <summary>Blocks can pass the cell.</summary>
    bool IsOpen(int cell) =>
        _exists[cell] && _blocks[cell] is not { CanSliding: false } && !Obstacles.HasObstacleNotSlidable(cell);

    /// <summary>New blocks enter here from a creation point, and nothing else does.</summary>
    bool IsEntry(int cell) => _board.HasCreation(cell - _width);

    bool CanFallInto(int cell) => _blocks[cell] is null && IsOpen(cell) && !IsEntry(cell);

    void Move(int from, int to, FallPath path, bool isJump = false)
    {
        var block = _blocks[from]!;
        (_blocks[to], _blocks[from]) = (block, null);
        block.Index = to;
        path.Entries.Add(new(to, isJump));
        InGameDataManager.it.Announce(to, block);
        if (Obstacles.IsIncludeAttribute(from, EObstacleAttributeType.CanSlidingWithBlock) != EAttributeResult.Yes)
            return;
        Obstacles.ChangeTo(from, to);
        block.isCatchInSlidingObstacle = true;
    }

    /// <summary>A trigger block above an end point leaves the board.</summary>
    bool LeavesAtGoal(int cell, FallPath path)
    {
        var goal = cell + _width;
        if (!InGameTypeHelper.IsTriggerBlock(_blocks[cell]) || !_engine.StageData.IsEndPoint(goal))
            return false;
        _blocks[cell]!.Index = goal;
        _blocks[cell] = null;
        return path.LeavesAtGoal = true;
    }

    /// <summary>Tries both lower neighbours in random order; the cell it moved to, or -1.</summary>
    int SlideSideways(int cell, FallPath path)
    {
        if (!_engine.triggerLayer.CanBlockSideMove(cell + _width))
            return -1;
        var column = cell % _width;
        var left = column > 0 && CanSlideTo(cell, -1, path);
        var right = column < _width - 1 && CanSlideTo(cell, 1, path);
        if (!left && !right)
            return -1;
        var side =
            left && right ? Rand.Game.Range(0, 2) * 2 - 1
            : left ? -1
            : 1;
        var target = cell + _width + side;
        Move(cell, target, path);
        return target;
    }

    /// <summary>Whether the block may slide down to a side: into a cell that nothing will fill from straight above.</summary>
    bool CanSlideTo(int cell, int side, FallPath path)
    {
        var (beside, target) = (cell + side, cell + side + _width);
        if (!CanFallInto(target) || _board.WarpInTrigger.Contains(target))
            return false;
        if (!_isFed[beside])
            return !IsBlockComing(beside);
        // Where a hole cuts the column off, blocks that are falling anyway may turn into it early.
        return (path.Falls || _blocks[cell]!.Fall is not null) && HasHoleAbove(beside) && !HasWarpOutBelow(beside);
    }

    /// <summary>Some block will fall straight through the cell.</summary>
    bool IsBlockComing(int cell)
    {
        for (var at = cell; at >= 0 && IsOpen(at); at -= _width)
            if (_blocks[at] is not null)
                return true;
        return false;
    }

    /// <summary>An obstacle that stays where it is stands somewhere above the cell.</summary>
    public bool HasObstacleAbove(int cell)
    {
        for (var at = cell - _width; at >= 0; at -= _width)
            if (Obstacles.HasObstacleNotSlidable(at))
                return true;
        return false;
    }

    bool HasWarpOutBelow(int cell)
    {
        foreach (var warp in _board.WarpOutTrigger)
            if (warp >= cell && warp % _width == cell % _width)
                return true;
        return false;
    }
}
