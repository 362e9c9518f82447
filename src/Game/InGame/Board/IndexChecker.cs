namespace Zemvora2;

/// <summary>Which cells lie beside, in line with or around a cell of the played board. Every list is the caller's own.</summary>
public static class IndexChecker
{
    static readonly (int X, int Y)[] _steps = [(0, -1), (1, -1), (1, 0), (1, 1), (0, 1), (-1, 1), (-1, 0), (-1, -1)];
    static readonly EDirection[] _straight = [EDirection.TOP, EDirection.RIGHT, EDirection.BOTTOM, EDirection.LEFT];

    // The circle without its corners: straight up first, then each side, nearest first.
    static readonly (int X, int Y)[] _circle =
    [
        (0, 0),
        (0, -1),
        (0, -2),
        (-1, -1),
        (-1, -2),
        (-2, -1),
        (1, -1),
        (1, -2),
        (2, -1),
        (0, 1),
        (0, 2),
        (-1, 1),
        (-1, 2),
        (-2, 1),
        (1, 1),
        (1, 2),
        (2, 1),
        (-1, 0),
        (-2, 0),
        (1, 0),
        (2, 0),
    ];

    static int[] _default = [];

    static int Columns => EConfig.Screen.HORIZONTAL;
    static int Rows => EConfig.Screen.VERTICAL;
    static int Total => EConfig.Screen.BLOCK_TOTAL;

    /// <summary>Every cell of the board in order.</summary>
    public static IReadOnlyList<int> DefaultIndices
    {
        get
        {
            if (_default.Length != Total)
                _default = [.. Enumerable.Range(0, Total)];
            return _default;
        }
    }

    /// <summary>The neighbour in that direction; -1 when there is none.</summary>
    public static int CalcDirection(int index, EDirection direction)
    {
        if (index < 0 || index >= Total || (uint)direction >= _steps.Length)
            return -1;
        var (x, y) = _steps[(int)direction];
        return At(index % Columns + x, index / Columns + y);
    }

    static int At(int x, int y) => x >= 0 && x < Columns && y >= 0 && y < Rows ? x + y * Columns : -1;

    /// <summary>All cells from the neighbour to the edge; with includeSelf the cell first.</summary>
    public static List<int> GetRangeIndexList(int index, EDirection direction, bool includeSelf)
    {
        var cells = new List<int>(Rows);
        if (includeSelf)
            cells.Add(index);
        for (var at = CalcDirection(index, direction); at >= 0; at = CalcDirection(at, direction))
            cells.Add(at);
        return cells;
    }

    public static List<int> GetIndicesByDirection(int index, EDirection direction) =>
        GetRangeIndexList(index, direction, includeSelf: false);

    public static int GetBottomIndex(int index) => CalcDirection(index, EDirection.BOTTOM);

    /// <summary>The way from a cell to its neighbour; none when they don't touch.</summary>
    public static EDirection GetDirectionAToB(int a, int b)
    {
        for (var direction = EDirection.TOP; direction < EDirection.COUNT; direction++)
            if (b >= 0 && CalcDirection(a, direction) == b)
                return direction;
        return EDirection.NONE;
    }

    public static EDir DirectionToDir(EDirection direction) =>
        direction switch
        {
            EDirection.TOP => EDir.UP,
            EDirection.RIGHT => EDir.RIGHT,
            EDirection.BOTTOM => EDir.DOWN,
            EDirection.LEFT => EDir.LEFT,
            _ => EDir.NONE,
        };

    public static EDirection DirToDirection(EDir direction) =>
        direction switch
        {
            EDir.UP => EDirection.TOP,
            EDir.RIGHT => EDirection.RIGHT,
            EDir.DOWN => EDirection.BOTTOM,
            EDir.LEFT => EDirection.LEFT,
            _ => EDirection.NONE,
        };

    public static bool IsTopSideIndex(int index) => index >= 0 && index < Columns;

    public static bool IsRightSideIndex(int index) => index >= 0 && index % Columns == Columns - 1;

    public static bool IsBottomSideIndex(int index) => index >= 0 && index / Columns == Rows - 1;

    public static bool IsLeftSideIndex(int index) => index >= 0 && index % Columns == 0;

    public static bool IsCornerSideIndex(int index) =>
        (IsTopSideIndex(index) || IsBottomSideIndex(index)) && (IsLeftSideIndex(index) || IsRightSideIndex(index));

    public static bool IsSameRow(int a, int b) => a >= 0 && a < Total && a / Columns == b / Columns;

    public static bool IsSameCol(int a, int b) => a >= 0 && a < Total && a % Columns == b % Columns;

    public static int GetVerticalIndex(int index) => index / Columns;

    /// <summary>The cell, then the rest of its row from left to right; with a direction only that side.</summary>
    public static List<int> GetHorizontalBlockIndexs(int index, EDir oneDir = EDir.NONE)
    {
        var cells = new List<int>(Columns) { index };
        var start = Coordinate.GetLineStart(index);
        for (var at = start; at < start + Columns; at++)
            if (at != index && !(oneDir == EDir.RIGHT && at < index) && !(oneDir == EDir.LEFT && at > index))
                cells.Add(at);
        return cells;
    }

    /// <summary>The cell, then the rest of its column from top to bottom; with a direction only that side.</summary>
    public static List<int> GetVerticalBlockIndexs(int index, EDir oneDir = EDir.NONE)
    {
        var cells = new List<int>(Rows) { index };
        for (var at = index % Columns; at < Total; at += Columns)
            if (at != index && !(oneDir == EDir.DOWN && at < index) && !(oneDir == EDir.UP && at > index))
                cells.Add(at);
        return cells;
    }

    /// <summary>The rest of the row, nearest first, right before left.</summary>
    public static List<int> GetHorizontalBlockIndicesZigzag(int index) =>
        Zigzag(index, EDirection.RIGHT, EDirection.LEFT);

    /// <summary>The rest of the column, nearest first, below before above.</summary>
    public static List<int> GetVerticalBlockIndicesZigzag(int index) =>
        Zigzag(index, EDirection.BOTTOM, EDirection.TOP);

    static List<int> Zigzag(int index, EDirection first, EDirection second)
    {
        var cells = new List<int>(Columns);
        for (
            int a = CalcDirection(index, first), b = CalcDirection(index, second);
            a >= 0 || b >= 0;
            a = CalcDirection(a, first), b = CalcDirection(b, second)
        )
        {
            if (a >= 0)
                cells.Add(a);
            if (b >= 0)
                cells.Add(b);
        }
        return cells;
    }

    /// <summary>Above, right, below, left.</summary>
    public static List<int> GetFourDirectionIndices(int index)
    {
        var cells = new List<int>(4);
        foreach (var direction in _straight)
            if (CalcDirection(index, direction) is >= 0 and var next)
                cells.Add(next);
        return cells;
    }

    /// <summary>All neighbours from the top on, clockwise or the other way round.</summary>
    public static List<int> GetEightDirectionIndices(int index, bool isCW)
    {
        var cells = new List<int>(8);
        for (var i = 0; i < 8; i++)
            if (CalcDirection(index, (EDirection)(isCW ? i : (8 - i) % 8)) is >= 0 and var next)
                cells.Add(next);
        return cells;
    }

    /// <summary>The cell and its eight neighbours.</summary>
    public static List<int> GetIndexsAroundBlock(int index) =>
        Shape(index, [(0, 0), (0, -1), (0, 1), (-1, 0), (-1, -1), (-1, 1), (1, 0), (1, -1), (1, 1)]);

    /// <summary>The blast of a circle: five by five cells without the corners.</summary>
    public static List<int> GetCircleIndexs(int index) => Shape(index, _circle);

    /// <summary>The blast of two circles: a thick cross, four cells long each way, with rounded inner corners.</summary>
    public static List<int> GetDoubleCircleIndexs(int index)
    {
        var cells = new List<int>(57) { index };
        for (var y = -4; y <= 4; y++)
        for (var x = -4; x <= 4; x++)
        {
            var (near, far) = (Math.Min(Math.Abs(x), Math.Abs(y)), Math.Max(Math.Abs(x), Math.Abs(y)));
            if (
                far > 0
                && (near <= 1 || near == 2 && far <= 3)
                && At(index % Columns + x, index / Columns + y) is >= 0 and var cell
            )
                cells.Add(cell);
        }
        return cells;
    }

    static List<int> Shape(int index, ReadOnlySpan<(int X, int Y)> offsets)
    {
        var cells = new List<int>(offsets.Length);
        foreach (var (x, y) in offsets)
            if (At(index % Columns + x, index / Columns + y) is >= 0 and var cell)
                cells.Add(cell);
        return cells;
    }
}
