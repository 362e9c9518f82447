namespace Zemvora2;

/// <summary>Turns cells into places and back. Cells are numbered row by row from the upper left; y points up.</summary>
public static class Coordinate
{
    static int Columns => EConfig.Screen.HORIZONTAL;

    public static int ToIdxNumber(int x, int y) => x + y * Columns;

    public static int ToIdxNumber(float x, float y) => (int)(Columns * y + x);

    /// <summary>The cell whose middle is at this place, or the nearest one left of and above it.</summary>
    public static int ToIndex(float x, float y) =>
        (int)(x - EConfig.Screen.START_POS_X) / EConfig.TileObject.WIDTH
        + Columns * ((int)(EConfig.Screen.START_POS_Y - y) / EConfig.TileObject.HEIGHT);

    /// <summary>The middle of a cell. Cells off the board give (-1, -1) when they are refused, else places above and below it.</summary>
    public static Vector2 ToPosition(int index, bool excludeMinusIndex = true)
    {
        if (excludeMinusIndex && (index < 0 || index >= EConfig.Screen.BLOCK_TOTAL))
            return new(-1, -1);
        var row = index < 0 ? (index + 1) / Columns - 1 : index / Columns;
        return new(
            EConfig.Screen.START_POS_X + EConfig.TileObject.WIDTH * (index - row * Columns),
            EConfig.Screen.START_POS_Y - EConfig.TileObject.HEIGHT * row
        );
    }

    /// <summary>The middle of a thing's cell at the thing's own depth.</summary>
    public static Vector3 ToPosition(TileObject thing, bool excludeMinusIndex = true)
    {
        var isRefused = excludeMinusIndex && !InGame.BlockBoard.IsVaildArea(thing.Index);
        return new(ToPosition(thing.Index, excludeMinusIndex), isRefused ? 0 : thing.Object.Depth);
    }

    /// <summary>The neighbour of a cell in the main direction of a drag; it may lie off the board.</summary>
    public static int AssumeMovingDirection(Vector2 previous, Vector2 current, int previousIndex)
    {
        var way = current - previous;
        if (Math.Abs(way.X) >= Math.Abs(way.Y))
            return previousIndex + (way.X < 0 ? -1 : 1);
        return previousIndex + (way.Y < 0 ? Columns : -Columns);
    }

    /// <summary>Column (isX) or row of a point on the standard board; may lie outside it.</summary>
    public static int GetPositionInGridIndex(bool isX, int value) =>
        isX
            ? (value - EConfig.Screen.BLOCK_RANGE_X) / EConfig.TileObject.WIDTH
            : (EConfig.Screen.BASE_GAME_HEIGHT - value - EConfig.Screen.BLOCK_RANGE_Y - EConfig.Screen.DISTANCE_Y)
                / EConfig.TileObject.HEIGHT;

    /// <summary>Whether a point lies on the standard board.</summary>
    public static bool VaildationCoordinate(float x, float y)
    {
        const int left = EConfig.Screen.BLOCK_RANGE_X,
            bottom = EConfig.Screen.BLOCK_RANGE_Y - EConfig.Screen.DISTANCE_Y;
        return x > left
            && x <= left + EConfig.Screen.REGULAR_SIZE * EConfig.TileObject.WIDTH
            && y > bottom
            && y <= bottom + EConfig.Screen.REGULAR_SIZE * EConfig.TileObject.HEIGHT;
    }

    /// <summary>From the middle of a cell to that of the two by two cells of which it is the upper left one.</summary>
    public static Vector2 ToMiddleOfSquare => new(EConfig.TileObject.HALF_WIDTH, -EConfig.TileObject.HALF_HEIGHT);

    /// <summary>Two by two cells, row by row.</summary>
    public static int[] SquareFrom(int cell, int columns) => [cell, cell + 1, cell + columns, cell + columns + 1];

    public static int GetLineStart(int index) => index / Columns * Columns;

    public static int GetLineEnd(int index) => GetLineStart(index) + Columns - 1;

    public static bool CheckTopLine(int index) => IndexChecker.IsTopSideIndex(index);

    /// <summary>Where the hammer of a qep match comes down.</summary>
    public static Vector2 GetQepHammerPosition(RemoveBlocksInfo record, IReadOnlyList<int> explodeList)
    {
        var cells = record.indexs.Order().ToList();
        var cross = record.crossIndex;
        if (record.specialMatchType == ERemoveBlockInfo.MATCH_SINGLE_CIRCLE)
            return ToPosition(cross >= 0 && cross < cells.Count ? cells[cross] : explodeList[explodeList.Count / 2]);
        return cells.Count switch
        {
            3 => ToPosition(cells[1]),
            4 when cross is 1 or 2 => ToPosition(cells[cross]),
            4 => (ToPosition(cells[1]) + ToPosition(cells[2])) / 2,
            5 => ToPosition(cells[2]),
            _ => Vector2.Zero,
        };
    }
}
