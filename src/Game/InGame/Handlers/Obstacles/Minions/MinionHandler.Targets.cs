using static Zemvora2.MinionData;

namespace Zemvora2;

// How minions choose the cells that they attack.
partial class MinionHandler
{
    /// <summary>Cells that one of the kind has chosen in this turn.</summary>
    readonly HashSet<int> _exceptionIndices = [];

    /// <summary>The cells on which this one acts now; none when it can't.</summary>
    protected virtual List<int> GetAttackTargetIndices(ObstacleMinion minion) => [];

    /// <summary>One cell of its reach, by chance, whose block can be taken hold of.</summary>
    protected virtual List<int> GetRangeableAttackTargetIndices(ObstacleMinion minion) =>
        ClaimFirst(
            Shuffled(GetAttackTargetIndicesByAttackType((RangeableMinionData)minion.Data)),
            cell => IsFree(cell) && CanBeSeized(GameEngine.GetBlock(cell))
        );

    static bool CanBeSeized(Block? block) => IsOrdinaryBlock(block) || block is { Type: EBlockType.ADD_TURN };

    /// <summary>A plain or special block, or one that a goal wants matched or brought down.</summary>
    public static bool IsOrdinaryBlock(Block? block)
    {
        var isForGoal = InGameTypeHelper.IsTriggerBlock(block) || InGameTypeHelper.IsMatchableMissionBlock(block);
        return isForGoal || InGameTypeHelper.IsNormalBlock(block) || InGameTypeHelper.IsSpecialBliv(block);
    }

    /// <summary>The whole board, or the cells that its stage lists.</summary>
    protected virtual List<int> GetAttackTargetIndicesByAttackType(RangeableMinionData data) =>
        data.attackType == (int)EAttackType.DEFAULT
            ? [.. IndexChecker.DefaultIndices]
            : StageText.OnBoard(StageText.Ints(data.attackListRange));

    /// <summary>The column or row of a cell without the cell: upwards and then downwards, or to the right and then to the left.</summary>
    protected virtual List<int> GetStripeTargetIndices(
        int index,
        EAttackDirection direction,
        EObstacleType exceptionType,
        bool checkObstacle = false,
        bool checkBlock = false,
        bool checkSteelBlock = false,
        bool checkEmpty = false
    )
    {
        switch (direction)
        {
            case EAttackDirection.VERTICAL:
                return [.. Ray(EDirection.TOP), .. Ray(EDirection.BOTTOM)];
            case EAttackDirection.HORIZONTAL:
                return [.. Ray(EDirection.RIGHT), .. Ray(EDirection.LEFT)];
            default:
                KzmDebug.LogError("[MinionHandler] invalid EAttackDirection!!!");
                return [];
        }

        List<int> Ray(EDirection way)
        {
            var ray = IndexChecker.GetIndicesByDirection(index, way);
            if (checkObstacle)
                RemoveIndexFromObstacle(ray, exceptionType);
            if (checkBlock)
                RemoveIndexFromBlock(ray);
            if (checkSteelBlock)
                RemoveIndexFromSteelBlock(ray);
            if (checkEmpty)
                RemoveIndexEmpty(ray);
            return ray;
        }
    }

    // --- filters -----------------------------------------------------------------

    /// <summary>Ends the list at the first obstacle. Obstacles of the exception's kind, and holes, are passed over.</summary>
    protected void RemoveIndexFromObstacle(List<int> cells, EObstacleType exceptionType)
    {
        EndAt(cells, cell => Layer.IsExist(cell) && Layer.GetObstacle(exceptionType, cell) is null);
        cells.RemoveAll(cell => !IsFree(cell));
    }

    /// <summary>Drops the cells without a block, and those whose block is to be brought down.</summary>
    protected void RemoveIndexFromBlock(List<int> cells) =>
        cells.RemoveAll(cell => GameEngine.GetBlock(cell) is not { } block || InGameTypeHelper.IsTriggerBlock(block));

    /// <summary>Ends the list at the first block of steel.</summary>
    protected void RemoveIndexFromSteelBlock(List<int> cells) =>
        EndAt(cells, cell => InGameTypeHelper.IsSteelBlock(GameEngine.GetBlock(cell)));

    /// <summary>Drops the holes.</summary>
    protected void RemoveIndexEmpty(List<int> cells) => cells.RemoveAll(cell => !IsInField(cell));

    /// <summary>Ends the list at the first hole.</summary>
    protected void RemoveIndexFromEmpty(List<int> cells) => EndAt(cells, cell => !IsInField(cell));

    /// <summary>Drops the cells that are chosen already.</summary>
    protected void RemoveDuplicatedIndices(List<int> cells) => cells.RemoveAll(IsClaimed);

    /// <summary>Drops the first cell that fits and all after it.</summary>
    protected static void EndAt(List<int> cells, Predicate<int> isEnd)
    {
        var end = cells.FindIndex(isEnd);
        if (end >= 0)
            cells.RemoveRange(end, cells.Count - end);
    }

    // --- claims ------------------------------------------------------------------

    protected bool IsInField(int cell) => StageData!.IsStageExist(cell, false);

    /// <summary>A cell of the playing field on which no obstacle stands.</summary>
    protected bool IsFree(int cell) => IsInField(cell) && !Layer.IsExist(cell);

    protected bool IsClaimed(int cell) => _exceptionIndices.Contains(cell);

    /// <summary>Takes those of the cells that no other of the kind has chosen in this turn.</summary>
    protected List<int> Claim(List<int> cells)
    {
        RemoveDuplicatedIndices(cells);
        _exceptionIndices.UnionWith(cells);
        return cells;
    }

    /// <summary>Takes the first cell that fits and is not chosen yet.</summary>
    protected List<int> ClaimFirst(IEnumerable<int> cells, Func<int, bool> fits) =>
        Claim([.. cells.Where(cell => !IsClaimed(cell) && fits(cell)).Take(1)]);

    /// <summary>The eight cells around one, clockwise from the top.</summary>
    protected static List<int> Around(int cell) => IndexChecker.GetEightDirectionIndices(cell, isCW: true);

    protected static List<int> Shuffled(IEnumerable<int> cells)
    {
        List<int> shuffled = [.. cells];
        Rand.Game.Shuffle(shuffled);
        return shuffled;
    }
}
