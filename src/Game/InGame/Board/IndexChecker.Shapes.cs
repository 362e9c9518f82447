namespace Zemvora2;

// The shapes of blasts, cut at the board's edges. Specials in a blast fire in the order of its list.
partial class IndexChecker
{
    // The circle without its corners: straight up first, then each side, nearest first.
    // csharpier-ignore
    static readonly (int X, int Y)[] _circle =
    [
        (0, 0),
        (0, -1), (0, -2), (-1, -1), (-1, -2), (-2, -1), (1, -1), (1, -2), (2, -1),
        (0, 1), (0, 2), (-1, 1), (-1, 2), (-2, 1), (1, 1), (1, 2), (2, 1),
        (-1, 0), (-2, 0), (1, 0), (2, 0),
    ];

    // csharpier-ignore
    static readonly (int X, int Y)[] _cornersOfDoubleCircle =
    [
        (-2, -2), (-2, -3), (-3, -2), (2, -2), (2, -3), (3, -2),
        (-2, 2), (-2, 3), (-3, 2), (2, 2), (2, 3), (3, 2),
    ];

    // csharpier-ignore
    static readonly (int X, int Y)[] _diamond =
    [
        (0, 0),
        (0, -1), (0, -2), (-1, -1), (1, -1),
        (0, 1), (0, 2), (-1, 1), (1, 1),
        (-1, 0), (-2, 0), (1, 0), (2, 0),
    ];

    /// <summary>The cell and its eight neighbours.</summary>
    public static List<int> GetIndexsAroundBlock(int index) =>
        Shape(index, [(0, 0), (0, -1), (0, 1), (-1, 0), (-1, -1), (-1, 1), (1, 0), (1, -1), (1, 1)]);

    public static List<int> GetSmallCrossDirectionIndexes(int index) => GetFourDirectionIndices(index);

    /// <summary>The blast of a circle: five by five cells without the corners.</summary>
    public static List<int> GetCircleIndexs(int index) => Shape(index, _circle);

    /// <summary>The blast of two circles: a thick cross, four cells long each way, with rounded inner corners. Its middle is listed more than once.</summary>
    public static List<int> GetDoubleCircleIndexs(int index)
    {
        const int reach = 4;
        var rows = AboveToBelow(index).SelectMany(static cell => GetHorizontalBlockIndexs(cell, isAllArea: true));
        var columns = LeftToRight(index).SelectMany(static cell => GetVerticalBlockIndexs(cell, isAllArea: true));
        return [index, .. Near(index, rows.Concat(columns), reach), .. Shape(index, _cornersOfDoubleCircle)];
    }

    /// <summary>The row and then the column; the cell is in both.</summary>
    public static List<int> GetCrossIndexs(int index, bool isAllArea) =>
        [.. Row(index, isAllArea), .. Column(index, isAllArea)];

    /// <summary>All cells that two straight steps reach.</summary>
    public static List<int> GetDoubleCrossIndexs(int index) => Shape(index, _diamond);

    /// <summary>Three rows and three columns of the standard board, each cell once.</summary>
    public static List<int> GetStripeCircleIndexs(int index)
    {
        var rows = AboveToBelow(index).SelectMany(static cell => Row(cell, isAllArea: false));
        var columns = LeftToRight(index).SelectMany(static cell => Column(cell, isAllArea: false));
        return [.. rows.Union(columns)];
    }

    /// <summary>Five cells on each side of a line, and then the whole line.</summary>
    public static List<int> GetStripeBombIndexs(int index, bool isVertical)
    {
        const int reach = 2;
        var sides = (isVertical ? LeftToRight(index) : AboveToBelow(index)).Where(cell => cell != index);
        return [.. Near(index, sides.SelectMany(LineOf), reach), .. LineOf(index)];

        IEnumerable<int> LineOf(int cell) => isVertical ? Column(cell, isAllArea: true) : Row(cell, isAllArea: true);
    }

    /// <summary>The cell between its upper and lower neighbour.</summary>
    public static List<int> AboveToBelow(int index) => Shape(index, [(0, -1), (0, 0), (0, 1)]);

    /// <summary>The cell between its left and right neighbour.</summary>
    public static List<int> LeftToRight(int index) => Shape(index, [(-1, 0), (0, 0), (1, 0)]);

    /// <summary>Those of the cells that are no more columns and rows away than the reach.</summary>
    static IEnumerable<int> Near(int index, IEnumerable<int> cells, int reach) =>
        cells.Where(cell =>
            Math.Abs(GetHorizontalIndex(cell) - GetHorizontalIndex(index)) <= reach
            && Math.Abs(GetVerticalIndex(cell) - GetVerticalIndex(index)) <= reach
        );

    /// <summary>The cell so many columns to the right and rows down; -1 off the board.</summary>
    public static int Offset(int index, int columns, int rows) => At(index % Columns + columns, index / Columns + rows);

    static List<int> Shape(int index, ReadOnlySpan<(int X, int Y)> offsets)
    {
        var cells = new List<int>(offsets.Length);
        foreach (var (x, y) in offsets)
            if (Offset(index, x, y) is >= 0 and var cell)
                cells.Add(cell);
        return cells;
    }
}
