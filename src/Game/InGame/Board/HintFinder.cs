namespace Zemvora2;

/// <summary>A move that the player can make.</summary>
public sealed class HintPatternInfo
{
    /// <summary>The cell whose block moves; -1 for a fire cracker, which is touched.</summary>
    public int dstIndex = -1;

    /// <summary>Where it moves to.</summary>
    public int targetIndex;

    /// <summary>The other cells that would go; empty for specials.</summary>
    public List<int> indexs = [];
}

/// <summary>Looks for the moves that a board offers.</summary>
public sealed class HintFinder(GameEngine engine, MatchChecker matches, HintFinder.EFindMode mode)
{
    public enum EFindMode
    {
        NONE,
        FASTEST,
        ALL,
    }

    static readonly EDirection[] _ways = [EDirection.TOP, EDirection.RIGHT, EDirection.BOTTOM, EDirection.LEFT];

    readonly List<HintPatternInfo> _hints = [];

    /// <summary>Only ALL looks further than the first move.</summary>
    public EFindMode FindMode { get; set; } = mode;

    /// <summary>The moves of the last search.</summary>
    public IReadOnlyList<HintPatternInfo> Hints => _hints;

    /// <summary>Whether there is a move. Before the stage's obstacles exist, isForInit reads them from its data.</summary>
    public bool Find(bool isForInit)
    {
        _hints.Clear();
        Span<ECharacterType> colours = stackalloc ECharacterType[EConfig.Screen.BLOCK_TOTAL];
        matches.ReadColours(colours, isForInit);
        for (var target = 0; target < colours.Length; target++)
        {
            if (!CanSwap(target, isForInit))
                continue;
            foreach (var way in _ways)
            {
                var moved = IndexChecker.CalcDirection(target, way);
                if (moved < 0 || colours[moved] == ECharacterType.NONE || !CanSwap(moved, isForInit))
                    continue;
                var shape = MatchChecker.ShapeAround(colours, target, colours[moved], leftOut: moved);
                if (shape.Kind == ERemoveBlockInfo.NONE)
                    continue;
                var cells = shape.Cells(target);
                cells.Remove(target);
                if (Add(moved, target, cells))
                    return true;
            }
        }
        FindSpecialMoves(isForInit);
        return _hints.Count > 0;
    }

    void FindSpecialMoves(bool isForInit)
    {
        for (var index = 0; index < EConfig.Screen.BLOCK_TOTAL; index++)
        {
            if (engine.blockBoard!.blocksData[index] is not { } block)
                continue;
            if (InGameTypeHelper.IsFireCracker(block) && !engine.obstacleLayer.IsExist(index) && Add(-1, index, []))
                return;
            if (!InGameTypeHelper.IsSpecialBliv(block) || !CanSwap(index, isForInit))
                continue;
            foreach (var way in _ways)
            {
                var other = IndexChecker.CalcDirection(index, way);
                if (other < 0 || !CanSwap(other, isForInit))
                    continue;
                var partner = engine.blockBoard.blocksData[other];
                if (
                    (
                        InGameTypeHelper.IsSpecialBliv(partner)
                        || InGameTypeHelper.IsRandomBliv(block) && InGameTypeHelper.IsNormalBlock(partner)
                    ) && Add(other, index, [])
                )
                    return;
            }
        }
    }

    /// <summary>True when the search may end.</summary>
    bool Add(int moved, int target, List<int> cells)
    {
        _hints.Add(
            new()
            {
                dstIndex = moved,
                targetIndex = target,
                indexs = cells,
            }
        );
        return FindMode != EFindMode.ALL;
    }

    bool CanSwap(int index, bool isForInit) =>
        engine.blockBoard!.blocksData[index] is { CanSliding: true }
        && !(
            isForInit ? engine.StageData.GetObstacleData(index) is { Count: > 0 } : engine.obstacleLayer.IsExist(index)
        );

    /// <summary>The move to show: the first of those that remove most.</summary>
    public HintPatternInfo? GetHint() => _hints.MaxBy(static hint => hint.indexs.Count);
}
