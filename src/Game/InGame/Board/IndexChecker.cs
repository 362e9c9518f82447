namespace Zemvora2;

/// <summary>Which cells lie beside, in line with or around a cell of the played board. Every list is the caller's own.</summary>
public static partial class IndexChecker
{
    static readonly (int X, int Y)[] _steps = [(0, -1), (1, -1), (1, 0), (1, 1), (0, 1), (-1, 1), (-1, 0), (-1, -1)];
    static readonly EDirection[] _straight = [EDirection.TOP, EDirection.RIGHT, EDirection.BOTTOM, EDirection.LEFT];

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

    public static EDirection GetOppositeDirection(EDirection direction) =>
        (uint)direction < _steps.Length ? (EDirection)(((int)direction + 4) % 8) : EDirection.NONE;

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

    public static int GetHorizontalIndex(int index) => index % Columns;

    /// <summary>The cell, then the rest of its row from left to right; with a direction only that side.</summary>
    public static List<int> GetHorizontalBlockIndexs(int index, bool isAllArea, EDir oneDir = EDir.NONE) =>
        FromCell(index, Row(index, isAllArea), withBefore: oneDir != EDir.RIGHT, withAfter: oneDir != EDir.LEFT);

    /// <summary>The cell, then the rest of its column from top to bottom; with a direction only that side.</summary>
    public static List<int> GetVerticalBlockIndexs(int index, bool isAllArea, EDir oneDir = EDir.NONE) =>
        FromCell(index, Column(index, isAllArea), withBefore: oneDir != EDir.DOWN, withAfter: oneDir != EDir.UP);

    static List<int> FromCell(int index, IEnumerable<int> line, bool withBefore, bool withAfter) =>
        [index, .. line.Where(cell => cell < index ? withBefore : cell > index && withAfter)];

    static IEnumerable<int> Row(int index, bool isAllArea) =>
        Enumerable.Range(Coordinate.GetLineStart(index), LengthOf(Columns, isAllArea));

    static IEnumerable<int> Column(int index, bool isAllArea) =>
        Enumerable.Range(0, LengthOf(Rows, isAllArea)).Select(row => row * Columns + index % Columns);

    /// <summary>Without isAllArea a line ends with the standard board.</summary>
    static int LengthOf(int side, bool isAllArea) => isAllArea ? side : Math.Min(side, EConfig.Screen.REGULAR_SIZE);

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
}
