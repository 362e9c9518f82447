using EntryCell = Zemvora2.FallPath.Entry;

namespace Zemvora2.InGame;

// Falling: first every way is worked out on the board, then all blocks fall at once.
partial class BlockBoard
{
    readonly List<FallPath> _falls = [];
    int[]? _fallOrder;
    int _landed;

    /// <summary>How many blocks are to fall.</summary>
    public int GetMovingPathCount() => _falls.Count;

    /// <summary>Lets the blocks on the board fall.</summary>
    public void SlidingExistBlockData_Step1ByVertical()
    {
        _fallOrder ??= FindFallOrder();
        _blockStable!.FindFedCells();
        LetBlocksFall();
    }

    /// <summary>Again and again until all rest: a block that has passed leaves room for those beside its way.</summary>
    void LetBlocksFall()
    {
        bool moved;
        do
        {
            moved = false;
            foreach (var index in _fallOrder!)
                moved |= Fall(index);
        } while (moved);
    }

    /// <summary>
    /// From the lowest row up. In a row, columns without holes go first, since nothing else can fill what lies below them.
    /// Where warps come in groups, the columns of each group fall on their own.
    /// </summary>
    int[] FindFallOrder()
    {
        var warps = _stage.warpGroupInfo;
        var upwards = IndexChecker
            .DefaultIndices.OrderByDescending(IndexChecker.GetVerticalIndex)
            .ThenBy(TurnInRow)
            .ToList();
        if (warps.need_group == 0)
            return [.. upwards];
        return
        [
            .. Enumerable
                .Range(0, warps.group_count)
                .SelectMany(group =>
                    warps.GetGroupSt(group) is { Count: > 0 } starts && warps.GetGroupEd(group) is { Count: > 0 } ends
                        ? upwards.Where(cell =>
                            IndexChecker.GetVerticalIndex(cell) >= IndexChecker.GetVerticalIndex(starts[0])
                            && IndexChecker.GetVerticalIndex(cell) <= IndexChecker.GetVerticalIndex(ends[0])
                            && starts.Exists(start => IndexChecker.IsSameCol(cell, start))
                            && ends.Exists(end => IndexChecker.IsSameCol(cell, end))
                        )
                        : []
                ),
        ];
    }

    int TurnInRow(int index)
    {
        if (WarpInTrigger.Concat(WarpOutTrigger).Any(warp => IndexChecker.IsSameCol(index, warp)))
            return 0;
        return !_blockStable!.HasHoleBelow(index) ? 0
            : _blockStable.HasHoleAbove(index) ? 1
            : 2;
    }

    bool Fall(int index)
    {
        if (
            blocksData[index] is not { CanSliding: true, IsActive: true } block
            || _engine.obstacleLayer.HasObstacleNotSlidable(index)
        )
            return false;
        var path = block.Fall ?? new(block, index);
        _blockStable!.SetBlockStable(index, path);
        if (blocksData[index] == block)
            return false;
        if (block.Fall is null)
            Add(path);
        return true;
    }

    void Add(FallPath path)
    {
        path.Block.Fall = path;
        _falls.Add(path);
    }

    /// <summary>The cells that a new block may enter now, from the top row down.</summary>
    public List<int> GetEmptyBlockIndexs()
    {
        List<int> cells = [];
        var width = EConfig.Screen.HORIZONTAL;
        for (var index = 0; index < blocksData.Length; index++)
        {
            if (blocksData[index] is not null || !_blockStable!.Exists(index) || _engine.obstacleLayer.IsExist(index))
                continue;
            var above = index - width;
            var isOpen = above < 0 || _blockStable.Exists(above) && !_engine.obstacleLayer.IsExist(above);
            if (isOpen ? above < 0 || IsOpenAbove(above) : HasCreation(above))
                cells.Add(index);
        }
        return cells;
    }

    bool IsOpenAbove(int index)
    {
        if (_blockStable!.HasObstacleAbove(index))
            return false;
        for (var at = index - EConfig.Screen.HORIZONTAL; at >= 0; at -= EConfig.Screen.HORIZONTAL)
            if (blocksData[at] is { CanSliding: false })
                return false;
        return true;
    }

    /// <summary>Lets a new block enter the board at a cell, from above and out of nothing, and fall on as far as it can.</summary>
    public void SlidingNewBlockData(int index, Block block)
    {
        SetBlock(index, block);
        block.isCatchInSlidingObstacle = false;
        block.Color = Color.White.WithAlpha(0);
        block.Object.Position2 = Coordinate.ToPosition(index) + new Vector2(0, EConfig.TileObject.HEIGHT);
        var path = new FallPath(block, -1) { Entries = { new EntryCell(index, false) } };
        InGameDataManager.it.Announce(index, block);
        _blockStable!.SetBlockStable(index, path);
        Add(path);
        LetBlocksFall();
    }

    /// <summary>Starts all falls; the last one to end completes the step.</summary>
    public void SlidingBlockAnimation()
    {
        ClearRbi();
        var cells = InGameDataManager.it;
        cells.ClearBlockMovingDuration();
        // A cell is taken when a block stands there on screen, which is not yet as the board has it.
        for (var index = 0; index < blocksData.Length; index++)
            cells.SetBlockPossession(index, blocksData[index] is { Fall: null });
        foreach (var path in _falls)
            if (!path.IsNew)
                cells.SetBlockPossession(path.Start, true);
        _landed = 0;
        foreach (var path in _falls.ToArray())
            path.Block.StartSliding(OnSlidingComplete, ShowWarpEntrance);
    }

    void OnSlidingComplete(Block block)
    {
        if (block.Fall!.LeavesAtGoal)
        {
            CountArrivedBlock(block);
            BlockPool.ReturnToPool(block);
        }
        if (++_landed < _falls.Count)
            return;
        ClearSlidingInfo();
        _engine.SlidingStepCompleted();
    }

    public void ClearSlidingInfo()
    {
        foreach (var path in _falls)
            path.Block.Fall = null;
        _falls.Clear();
        InGameDataManager.it.ForgetAnnounced();
    }

    /// <summary>A copy sinks into the warp's entrance while the block itself comes out elsewhere.</summary>
    void ShowWarpEntrance(Block block)
    {
        if (
            App.IsHeadless
            || block.Data is not { } record
            || CreateSingleBlock(record.Clone<BlockData>()!) is not { } copy
        )
            return;
        copy.Object.Position = block.Object.Position;
        copy.SetBlockState(EBlockState.SLIDING);
        copy.Object.MoveTo(copy.Object.Position2 - new Vector2(0, EConfig.TileObject.HEIGHT), 0.2)
            .OnDone(() => BlockPool.ReturnToPool(copy));
        Tween.Run(copy.Object, 0.15, t => copy.Color = Color.White.WithAlpha(1 - t));
    }
}
