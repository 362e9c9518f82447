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
    readonly bool[] _exists;
    /// <summary>For each cell the topmost hole of the board's shape at or above it, -1 without one.</summary>
    readonly int[] _topHole;
    /// <summary>For each cell whether there is a hole at or below it.</summary>
    readonly bool[] _hasHoleBelow;

    public BlockStable(BlockBoard board, GameEngine engine)
    {
        (_board, _engine, _blocks) = (board, engine, board.blocksData);
        _exists = [.. IndexChecker.DefaultIndices.Select(cell => engine.StageData.IsStageExist(cell, false))];
        _topHole = new int[_exists.Length];
        _hasHoleBelow = new bool[_exists.Length];
        for (var cell = 0; cell < _exists.Length; cell++)
            _topHole[cell] = cell >= _width && _topHole[cell - _width] >= 0 ? _topHole[cell - _width] : _exists[cell] ? -1 : cell;
        for (var cell = _exists.Length - 1; cell >= 0; cell--)
            _hasHoleBelow[cell] = !_exists[cell] || cell + _width < _exists.Length && _hasHoleBelow[cell + _width];
    }

    ObstacleLayer Obstacles => _engine.obstacleLayer;

    public bool Exists(int cell) => (uint)cell < _exists.Length && _exists[cell];
    public bool HasHoleAbove(int cell) => _topHole[cell] >= 0;
    public bool HasHoleBelow(int cell) => _hasHoleBelow[cell];

    /// <summary>Moves the block of a cell as far as it falls and adds the cells it passes to its path.</summary>
    public void SetBlockStable(int cell, FallPath path)
    {
        while (_blocks[cell] is { CanSliding: true })
        {
            if (LeavesAtGoal(cell, path)) return;
            var exit = WarpExit(cell);
            var below = cell + _width;
            if (exit < 0)
            {
                if (below >= _blocks.Length || _engine.StageData.IsEndPoint(below)) return;
                if (CanFallInto(below)) Move(cell, below, path);
                else if ((below = SlideSideways(cell, path)) < 0) return;
                cell = below;
            }
            else
            {
                // A ring of warps would let it fall for ever.
                if (path.Enters(exit)) return;
                if (!CanFallInto(exit))
                {
                    // An exit that is no cell of the board, or is fed from above, lets the block out one cell higher.
                    if (_blocks[exit] is not null || Obstacles.IsExist(exit)) return;
                    exit -= _width;
                    if (!Exists(exit) || _blocks[exit] is not null) return;
                }
                Move(cell, exit, path, isJump: true);
                cell = exit;
            }
        }
    }

    /// <summary>The cell where a warp lets the block of this cell out; -1 without one.</summary>
    int WarpExit(int cell) =>
        _board.WarpOutTrigger.Contains(cell) && _engine.triggerLayer.FindTrigger(ETriggerType.WARP_OUT, cell)?.Data is WarpTriggerData { pair: >= 0 } warp && warp.pair < _blocks.Length
            ? warp.pair : -1;

    bool CanFallInto(int cell) => IsFree(cell) && !IsFed(cell);
    bool IsFree(int cell) => _exists[cell] && _blocks[cell] is null && !Obstacles.HasObstacleNotSlidable(cell);
    /// <summary>New blocks enter here from a creation point.</summary>
    bool IsFed(int cell) => _board.HasCreation(cell - _width);

    void Move(int from, int to, FallPath path, bool isJump = false)
    {
        var block = _blocks[from]!;
        (_blocks[to], _blocks[from]) = (block, null);
        block.Index = to;
        path.Entries.Add(new(to, isJump));
        InGameDataManager.it.Announce(to, block);
        if (Obstacles.IsIncludeAttribute(from, EObstacleAttributeType.CanSlidingWithBlock) != EAttributeResult.Yes) return;
        Obstacles.ChangeTo(from, EObstacleAttributeType.CanSlidingWithBlock, to);
        block.isCatchInSlidingObstacle = true;
    }

    /// <summary>A trigger block above an end point leaves the board.</summary>
    bool LeavesAtGoal(int cell, FallPath path)
    {
        var goal = cell + _width;
        if (!InGameTypeHelper.IsTriggerBlock(_blocks[cell]) || !_engine.StageData.IsEndPoint(goal)) return false;
        _blocks[cell]!.Index = goal;
        _blocks[cell] = null;
        return path.LeavesAtGoal = true;
    }

    /// <summary>Tries both lower neighbours in random order; the cell it moved to, or -1.</summary>
    int SlideSideways(int cell, FallPath path)
    {
        if (!_engine.triggerLayer.CanBlockSideMove(cell + _width)) return -1;
        var column = cell % _width;
        var left = column > 0 && CanSlideTo(cell, -1, path);
        var right = column < _width - 1 && CanSlideTo(cell, 1, path);
        if (!left && !right) return -1;
        var side = left && right ? Rand.Game.Range(0, 2) * 2 - 1 : left ? -1 : 1;
        var target = cell + _width + side;
        Move(cell, target, path);
        return target;
    }

    /// <summary>Whether the block may slide down to a side: only into a cell that nothing will fill from straight above.</summary>
    bool CanSlideTo(int cell, int side, FallPath path)
    {
        var (beside, target) = (cell + side, cell + side + _width);
        if (!IsFree(target) || _board.WarpInTrigger.Contains(target)) return false;
        if (_exists[beside])
        {
            if (!_exists[cell + _width] && HasHoleAbove(beside)) return true;
            if (_blocks[beside] is { CanSliding: false } || Obstacles.HasObstacleNotSlidable(beside)) return true;
            if (!path.Falls && _blocks[cell]!.Fall is null && HasHoleAbove(beside) && !HasWarpOutBelow(beside)
                && (!HasHoleAbove(cell) && !HasObstacleAbove(cell) || !HasObstacleAbove(beside))) return false;
        }
        var creation = CreationAbove(beside);
        return creation < 0 || !HasHoleAbove(beside) || _topHole[beside] >= creation;
    }

    /// <summary>An obstacle that stays where it is stands somewhere above the cell.</summary>
    public bool HasObstacleAbove(int cell)
    {
        for (var at = cell - _width; at >= 0; at -= _width)
            if (Obstacles.HasObstacleNotSlidable(at)) return true;
        return false;
    }

    bool HasWarpOutBelow(int cell)
    {
        foreach (var warp in _board.WarpOutTrigger)
            if (warp >= cell && warp % _width == cell % _width) return true;
        return false;
    }

    /// <summary>The nearest creation point at or above the cell; -1 without one.</summary>
    int CreationAbove(int cell)
    {
        for (var at = cell; at >= 0; at -= _width)
            if (_board.HasCreation(at)) return at;
        return -1;
    }
}
