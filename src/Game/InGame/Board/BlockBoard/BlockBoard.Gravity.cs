using EntryCell = Zemvora2.FallPath.Entry;

namespace Zemvora2.InGame;

// Falling: first every way is worked out on the board, then all blocks fall at once.
partial class BlockBoard
{
    readonly List<FallPath> _falls = [];
    int[]? _fallOrder;
    int _landed;

    /// <summary>The next slide starts row by row instead of all at once. Each slide's end switches it off. No step of the turn uses it.</summary>
    public static bool IS_SLIDING_STEP2 { get; set; }

    /// <summary>How many blocks are to fall.</summary>
    public int GetMovingPathCount() => _falls.Count;

    /// <summary>Lets the blocks on the board fall.</summary>
    public void SlidingExistBlockData_Step1ByVertical()
    {
        _fallOrder ??= FindFallOrder();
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

    /// <summary>From the lowest row up. Where warps come in groups, the columns of each group fall on their own.</summary>
    int[] FindFallOrder()
    {
        var hasWarps = WarpInTrigger.Count > 0 && WarpOutTrigger.Count > 0;
        var rows = IndexChecker.DefaultIndices.Chunk(EConfig.Screen.HORIZONTAL).Reverse();
        var upwards = rows.SelectMany(row =>
                hasWarps ? SortByWarp(row, WarpInTrigger, WarpOutTrigger) : SortByStageStatus(row)
            )
            .ToList();
        var warps = _stage.warpGroupInfo;
        if (warps.need_group == 0)
            return [.. upwards];
        List<int> order = [];
        for (var group = 0; group < warps.group_count; group++)
        {
            if (
                warps.GetGroupSt(group) is not { Count: > 0 } starts
                || warps.GetGroupEd(group) is not { Count: > 0 } ends
            )
                continue;
            var (first, last) = (Coordinate.GetLineStart(starts[0]), Coordinate.GetLineEnd(ends[0]));
            order.AddRange(upwards.Where(cell => cell >= first && cell <= last && FindWarpZone(cell, starts, ends)));
        }
        return [.. order];
    }

    /// <summary>The cell's column holds a start and an end of the warp group.</summary>
    public static bool FindWarpZone(int index, IEnumerable<int> starts, IEnumerable<int> ends) =>
        SharesColumn(index, starts) && SharesColumn(index, ends);

    static bool SharesColumn(int index, IEnumerable<int> cells) =>
        cells.Any(cell => IndexChecker.IsSameCol(index, cell));

    bool HasHoleBelow(int index) => _blockStable!.GetEmptyStageBelow(index).Count > 0;

    /// <summary>Columns without holes below go first, since nothing else can fill them; then those with holes above as well.</summary>
    public List<int> SortByStageStatus(IEnumerable<int> row) =>
        [
            .. row.OrderBy(HasHoleBelow)
                .ThenBy(cell => HasHoleBelow(cell) && _blockStable!.GetEmptyStageAbove(cell).Count == 0),
        ];

    /// <summary>Columns with warps go first, then those without holes below.</summary>
    public List<int> SortByWarp(IEnumerable<int> row, IEnumerable<int> warpIns, IEnumerable<int> warpOuts) =>
        [
            .. row.OrderBy(cell =>
                SharesColumn(cell, warpIns.Concat(warpOuts)) ? 0
                : HasHoleBelow(cell) ? 2
                : 1
            ),
        ];

    /// <summary>A fall of this step ends on the cell.</summary>
    public bool IsSlidingBlock(int index) => blocksData[index]?.Fall is not null;

    /// <summary>Lets the blocks collapse: from the top down they slide past every empty neighbour, and those above follow. The answer is how many falls there are. No step of the turn uses it.</summary>
    public int SlidingExistBlockData_Step2()
    {
        var rows = IndexChecker.DefaultIndices.Chunk(EConfig.Screen.HORIZONTAL).SkipLast(1).ToList();
        for (var row = 0; row < rows.Count; )
            row = CollapseRow(rows[row]) ? 0 : row + 1;
        return _falls.Count;
    }

    /// <summary>From the left or from the right, by lot; true when a block moved.</summary>
    bool CollapseRow(IEnumerable<int> row)
    {
        var moved = false;
        foreach (var index in Rand.Game.Range(0, 2) == 1 ? row.Reverse() : row)
        {
            if (!Fall(index, collapse: true))
                continue;
            SlidingUpperBlock(index);
            moved = true;
        }
        return moved;
    }

    /// <summary>The blocks above a cell follow, up to the first that stays; the top row is left.</summary>
    void SlidingUpperBlock(int index)
    {
        foreach (var above in IndexChecker.GetIndicesByDirection(index, EDirection.TOP).SkipLast(1))
            if (!Fall(above, collapse: true))
                return;
    }

    bool Fall(int index, bool collapse = false)
    {
        if (
            blocksData[index] is not { CanSliding: true, IsActive: true } block
            || _engine.obstacleLayer.HasObstacleNotSlidable(index)
        )
            return false;
        var path = block.Fall ?? new(block, index);
        _blockStable!.SetBlockStable(index, path, collapse);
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

    /// <summary>The cells that a new block may enter now, from the top row down, or else column by column.</summary>
    public List<int> GetEmptyBlockIndexs(bool needAscendingSort = true)
    {
        var cells = IndexChecker.DefaultIndices.Where(CanBeRefilled).OrderBy(IndexChecker.GetHorizontalIndex).ToList();
        if (needAscendingSort)
            cells.Sort(CompareAsendingList);
        return cells;
    }

    /// <summary>For lists that hold no cell twice.</summary>
    public static int CompareAsendingList(int left, int right) => left < right ? -1 : 1;

    public static int CompareDesendingList(int left, int right) => left <= right ? 1 : -1;

    /// <summary>Below a hole or an obstacle only a creation point brings blocks.</summary>
    bool CanBeRefilled(int index)
    {
        if (blocksData[index] is not null || !IsBareCell(index))
            return false;
        var above = index - EConfig.Screen.HORIZONTAL;
        if (above < 0)
            return true;
        return IsBareCell(above) ? IsOpenAbove(above) : HasCreation(above);
    }

    bool IsBareCell(int index) => _blockStable!.Exists(index) && !_engine.obstacleLayer.IsExist(index);

    bool IsOpenAbove(int index) =>
        !_blockStable!.HasObstacleAbove(index) && !_blockStable.HasNotSlidableBlockAbove(index);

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
        if (GameEngine.IS_CLEARED)
            return false;
        if (FaultOf(path) is { } fault)
        {
            KzmDebug.LogError($"{fault} {_engine.GetWorldTypeAndStageIdForLogging()}");
            return false;
        }
        path.Block.StartSliding(OnSlidingComplete, OnWarpStartWhileBlockSliding);
        return true;
    }

    string? FaultOf(FallPath path)
    {
        if (path is { Entries: [], LeavesAtGoal: false })
            return "targetMovingPath is null or empty.";
        if (!path.LeavesAtGoal && !IsVaildArea(path.End))
            return "[BlockBoard] BlockSliding() targetIndex is out of range!!";
        var isThere = path.Block.Fall == path && (path.LeavesAtGoal || blocksData[path.End] == path.Block);
        return isThere ? null : "[BlockBoard] BlockSliding() targetBlock is null!!!";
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
            block.ClearMovingPath();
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
        if (block is BlockTriggerable && BlockTriggerable.IsArrived(block))
            LeaveAtGoal(block);
        CheckSlidingComplete(1);
    }

    /// <summary>Counts so many falls as ended; true when that ends the slide.</summary>
    public bool CheckSlidingComplete(int count)
    {
        _landed += count;
        if (_landed < _falls.Count)
            return false;
        ClearSlidingInfo();
        _engine.SlidingStepCompleted();
        return true;
    }

    public void ClearSlidingInfo()
    {
        foreach (var path in _falls)
            path.Block.Fall = null;
        _falls.Clear();
        InGameDataManager.it.ForgetAnnounced();
    }

    /// <summary>A copy sinks into the warp's entrance while the block itself comes out elsewhere.</summary>
    void OnWarpStartWhileBlockSliding(BlockData? record, int warpStart)
    {
        if (App.IsHeadless || record is null)
            return;
        var level = record.condition_value;
        record.index = warpStart;
        if (CreateSingleBlock(record) is not { } copy)
            return;
        copy.ConditionValue = level; // a new gem stone or ship would start one level above its record
        copy.DrawItem();
        copy.SetBlockState(EBlockState.SLIDING);
        _engine.Run(Co_SlidingDummyBlock(copy, warpStart));
    }

    static IEnumerator Co_SlidingDummyBlock(Block copy, int warpStart)
    {
        var below = Coordinate.ToPosition(warpStart + EConfig.Screen.HORIZONTAL, excludeMinusIndex: false);
        var sinking = new GroupActivity();
        sinking.AddActor(copy, new FadeActivity(1, 0, 0.15f));
        sinking.AddActor(copy, new PositionMoveActivity(below, 0.2f));
        yield return sinking.Co_Play();
        BlockPool.ReturnToPool(copy);
    }
}
