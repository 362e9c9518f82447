using EntryCell = Zemvora2.FallPath.Entry;

namespace Zemvora2.InGame;

// Falling: first every way is worked out on the board, then all blocks fall at once.
partial class BlockBoard
{
    readonly List<FallPath> _falls = [];
    int[]? _fallOrder;
    int _landed;

    /// <summary>The next slide starts row by row instead of all at once. Each slide's end switches it off.</summary>
    public static bool IS_SLIDING_STEP2 { get; set; }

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
        var path = new FallPath(block, EConfig.InGameSetting.CREATED_BLOCK_FLAG)
        {
            Entries = { new EntryCell(index, false) },
        };
        InGameDataManager.it.Announce(index, block);
        _blockStable!.SetBlockStable(index, path);
        Add(path);
        LetBlocksFall();
    }

    /// <summary>Starts all falls; the last one to end completes the step.</summary>
    public IEnumerator SlidingBlockAnimation()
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
        foreach (var (paths, delay) in IS_SLIDING_STEP2 ? StaggerFalls() : [([.. _falls], 0)])
        {
            if (delay > 0)
                yield return Wait.Seconds(delay);
            if (paths.TrueForAll(BlockSliding))
                continue;
            _engine.DetectSlidingError();
            yield break;
        }
    }

    /// <summary>Blocks that leave at their goal first, then the rows where the others end, from the lowest up.</summary>
    List<(List<FallPath> Paths, float Delay)> StaggerFalls()
    {
        var leaving = _falls.Where(static path => path.LeavesAtGoal).OrderBy(static path => path.Entries.Count);
        var rows = _falls
            .Where(static path => !path.LeavesAtGoal)
            .OrderByDescending(static path => (path.End, path.Entries.Count))
            .GroupBy(static path => IndexChecker.GetVerticalIndex(path.End));
        List<(List<FallPath>, float)> groups = [([.. leaving], 0)];
        foreach (var row in rows)
        {
            var rowsBelow = EConfig.Screen.VERTICAL - row.Key - 1;
            var delay =
                EConfig.InGameSetting.SLIDING_SPEED * groups.Count + EConfig.InGameSetting.SLIDING_GAP * rowsBelow;
            groups.Add(([.. row], delay));
        }
        return groups;
    }

    /// <summary>False when the block has been taken away since its way was worked out.</summary>
    bool BlockSliding(FallPath path)
    {
        var endsInPlace = path.LeavesAtGoal || IsVaildArea(path.End) && blocksData[path.End] == path.Block;
        if (path.Block.Fall != path || !endsInPlace)
            return false;
        path.Block.StartSliding(OnSlidingComplete, ShowWarpEntrance);
        return true;
    }

    /// <summary>Ends all falls at once: every block stands where the board has it, and those that reach their goal count.</summary>
    public void PutBlocksOnTheirCells()
    {
        foreach (var path in _falls.Where(static path => path.LeavesAtGoal && path.Block.Fall == path))
            LeaveAtGoal(path.Block);
        foreach (var index in IndexChecker.DefaultIndices)
        {
            InGameDataManager.it.SetBlockPossession(index, blocksData[index] is not null);
            if (blocksData[index] is not { } block)
                continue;
            block.StopSliding();
            block.Object.Position = new(Coordinate.ToPosition(index), 0);
            block.Object.SetScale(1);
            block.Object.Rotation = 0;
            block.Color = block.Color.WithAlpha(1);
            if (block.State == EBlockState.SLIDING)
                block.SetBlockState(EBlockState.NORMAL);
        }
    }

    void LeaveAtGoal(Block block)
    {
        CountArrivedBlock(block);
        BlockPool.ReturnToPool(block);
    }

    void OnSlidingComplete(Block block)
    {
        if (block.Fall!.LeavesAtGoal)
            LeaveAtGoal(block);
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
