using Zemvora2.InGame.Data.Triggers;

namespace Zemvora2;

/// <summary>
/// Where a block comes to rest: straight down, through warps, and sideways round whatever is in its way.
/// It is moved on the board at once, so that the next block sees what the last one left.
/// </summary>
public sealed class BlockStable
{
    readonly GameEngine _gameEngine;
    readonly BlockBoard _board;
    readonly Block?[] _blockData;
    readonly int _width = EConfig.Screen.HORIZONTAL;
    readonly bool[] _exists,
        _hasHoleAbove;

    public BlockStable(BlockBoard board, GameEngine engine)
    {
        (_board, _gameEngine, _blockData) = (board, engine, board.blocksData);
        _exists = [.. IndexChecker.DefaultIndices.Select(cell => engine.StageData.IsStageExist(cell, false))];
        _hasHoleAbove = [.. IndexChecker.DefaultIndices.Select(cell => GetEmptyStageAbove(cell).Count > 0)];
    }

    ObstacleLayer Obstacles => _gameEngine.obstacleLayer;

    public bool Exists(int cell) => (uint)cell < _exists.Length && _exists[cell];

    /// <summary>Moves the block of a cell as far as it falls and adds the cells it passes to its path. Collapsing, it also slides past any empty neighbour.</summary>
    public void SetBlockStable(int cell, FallPath path, bool collapse = false)
    {
        while (_blockData[cell] is { CanSliding: true })
        {
            if (CheckTriggerBlockArriveGoal(cell, path))
                return;
            var exit = WarpExit(cell);
            var below = cell + _width;
            if (exit < 0)
            {
                if (below >= _blockData.Length || _gameEngine.StageData.IsEndPoint(below))
                    return;
                if (IsPossibleToSlide(below, checkSpawn: true))
                    SetBlockFromTo(cell, below, path);
                else if ((below = SlideSideways(cell, path, collapse)) < 0)
                    return;
                cell = below;
            }
            else
            {
                if (!IsPossibleToSlide(exit, checkSpawn: true))
                {
                    // An exit that is no cell of the board, or is fed from above, lets the block out one cell higher.
                    if (_blockData[exit] is not null || Obstacles.IsExist(exit))
                        return;
                    exit -= _width;
                    if (!Exists(exit) || _blockData[exit] is not null)
                        return;
                }
                // A ring of warps would let it fall for ever.
                if (path.Enters(exit))
                    return;
                SetBlockFromTo(cell, exit, path, isJump: true);
                cell = exit;
            }
        }
    }

    /// <summary>The cell where a warp lets the block of this cell out; -1 without one.</summary>
    int WarpExit(int cell) =>
        _board.WarpOutTrigger.Contains(cell)
        && _gameEngine.triggerLayer.FindTrigger(ETriggerType.WARP_OUT, cell)?.Data
            is WarpTriggerData { pair: >= 0 } warp
        && warp.pair < _blockData.Length
            ? warp.pair
            : -1;

    /// <summary>Blocks can pass the cell.</summary>
    bool IsOpen(int cell) =>
        _exists[cell] && _blockData[cell] is not { CanSliding: false } && !Obstacles.HasObstacleNotSlidable(cell);

    /// <summary>New blocks enter here from a creation point, and none falls in from above.</summary>
    bool IsEntry(int cell) => _board.HasCreation(cell - _width);

    bool IsPossibleToSlide(int cell, bool checkSpawn) =>
        _blockData[cell] is null && IsOpen(cell) && !(checkSpawn && IsEntry(cell));

    void SetBlockFromTo(int from, int to, FallPath path, bool isJump = false)
    {
        var block = _blockData[from]!;
        (_blockData[to], _blockData[from]) = (block, null);
        block.Index = to;
        path.Entries.Add(new(to, isJump));
        InGameDataManager.it.Announce(to, block);
        if (Obstacles.IsIncludeAttribute(from, EObstacleAttributeType.CanSlidingWithBlock) != EAttributeResult.Yes)
            return;
        Obstacles.ChangeTo(from, to);
        block.isCatchInSlidingObstacle = true;
    }

    /// <summary>A trigger block above an end point leaves the board.</summary>
    bool CheckTriggerBlockArriveGoal(int cell, FallPath path)
    {
        var goal = cell + _width;
        if (!InGameTypeHelper.IsTriggerBlock(_blockData[cell]) || !_gameEngine.StageData.IsEndPoint(goal))
            return false;
        BlockTriggerable.SetTriggerFromIndex(_blockData[cell]!, path.IsNew ? path.Entries[0].Cell : path.Start);
        _blockData[cell]!.Index = goal;
        _blockData[cell] = null;
        return path.LeavesAtGoal = true;
    }

    /// <summary>Tries both lower neighbours in random order; the cell it moved to, or -1.</summary>
    int SlideSideways(int cell, FallPath path, bool collapse)
    {
        if (!_gameEngine.triggerLayer.CanBlockSideMove(cell + _width))
            return -1;
        var column = cell % _width;
        var left = column > 0 && CanSlideTo(cell, -1, path, collapse);
        var right = column < _width - 1 && CanSlideTo(cell, 1, path, collapse);
        if (!left && !right)
            return -1;
        var side =
            left && right ? Rand.Game.Range(0, 2) * 2 - 1
            : left ? -1
            : 1;
        var target = cell + _width + side;
        SetBlockFromTo(cell, target, path);
        return target;
    }

    /// <summary>Whether the block may slide down to a side: into a cell that nothing will fill from straight above.</summary>
    bool CanSlideTo(int cell, int side, FallPath path, bool collapse)
    {
        var (beside, target) = (cell + side, cell + side + _width);
        if (!IsPossibleToSlide(target, checkSpawn: false) || _board.WarpInTrigger.Contains(target))
            return false;
        if (collapse && _blockData[beside] is null)
            return true;
        if (!_exists[beside])
            return !HasCreationBelowHoles(beside);
        if (!IsOpen(beside) || !_exists[cell + _width] && _hasHoleAbove[beside])
            return true;

        // Where a hole cuts the column off, blocks that are falling anyway may turn into it.
        var isFalling = path.Falls || _board.IsSlidingBlock(cell);
        var turnsIn = isFalling && _hasHoleAbove[beside] && GetWarpOutBelow(beside).Count == 0;
        return (turnsIn || AreBothShaded(cell, beside)) && !HasCreationBelowHoles(beside);
    }

    /// <summary>Something hangs over each of the two columns: a hole or an obstacle over the block's, an obstacle over its neighbour.</summary>
    bool AreBothShaded(int cell, int beside) =>
        (_hasHoleAbove[cell] || HasObstacleAbove(cell)) && HasObstacleAbove(beside);

    /// <summary>The nearest creation point above the cell lies below its column's topmost hole, and so feeds the column.</summary>
    bool HasCreationBelowHoles(int cell) =>
        _hasHoleAbove[cell]
        && GetBlockCreationAbove(cell) is [var nearest, ..]
        && GetEmptyStageAbove(cell)[^1] < nearest;

    // --- columns -----------------------------------------------------------------

    /// <summary>The holes from the cell itself upwards.</summary>
    public List<int> GetEmptyStageAbove(int cell) => Upwards(cell).FindAll(at => !_exists[at]);

    public List<int> GetEmptyStageBelow(int cell) => Downwards(cell).FindAll(at => !_exists[at]);

    public List<int> GetBlockCreationAbove(int cell) => Upwards(cell).FindAll(_board.HasCreation);

    public List<int> GetWarpInAbove(int cell) => Upwards(cell).FindAll(_board.WarpInTrigger.Contains);

    public List<int> GetWarpOutBelow(int cell) => Downwards(cell).FindAll(_board.WarpOutTrigger.Contains);

    /// <summary>An obstacle that stays where it is stands somewhere above the cell.</summary>
    public bool HasObstacleAbove(int cell) => Upwards(cell - _width).Exists(Obstacles.HasObstacleNotSlidable);

    public bool HasNotSlidableBlockAbove(int cell) =>
        Upwards(cell - _width).Exists(at => _blockData[at] is { CanSliding: false });

    static List<int> Upwards(int cell) => Along(cell, EDirection.TOP);

    static List<int> Downwards(int cell) => Along(cell, EDirection.BOTTOM);

    static List<int> Along(int cell, EDirection direction) =>
        IndexChecker.GetRangeIndexList(cell, direction, includeSelf: BlockBoard.IsVaildArea(cell));
}
