namespace Zemvora2;

/// <summary>Which pieces of the board's border belong to a cell. Pictures are named after their side and what they join.</summary>
public static class CornerTile
{
    /// <summary>A border piece, and the neighbour in whose cell it is drawn; none for the cell itself.</summary>
    public readonly record struct Piece(string Picture, EDirection Place);

    public static List<Piece> GetPattern(int index)
    {
        List<Piece> pieces = [];
        AddLevelSide(pieces, index, "top", "bottom", EDirection.TOP, EDirection.TL, EDirection.TR);
        AddLevelSide(pieces, index, "bottom", "top", EDirection.BOTTOM, EDirection.BL, EDirection.BR);
        AddUprightSide(pieces, index, "right", EDirection.RIGHT, EDirection.TR, EDirection.BR);
        AddUprightSide(pieces, index, "left", EDirection.LEFT, EDirection.TL, EDirection.BL);
        return pieces;
    }

    static bool IsSideExist(int index, EDirection direction) =>
        StageDataManager.it.IsStageExist(IndexChecker.CalcDirection(index, direction), false);

    /// <summary>Upper and lower edge bring the corners: outer ones on the cell, inner ones where the border turns away from it.</summary>
    static void AddLevelSide(
        List<Piece> pieces,
        int index,
        string side,
        string inner,
        EDirection direction,
        EDirection left,
        EDirection right
    )
    {
        if (IsSideExist(index, direction))
            return;
        var (hasLeft, hasRight) = (IsSideExist(index, EDirection.LEFT), IsSideExist(index, EDirection.RIGHT));
        var (turnsLeft, turnsRight) = (IsSideExist(index, left), IsSideExist(index, right));
        if (turnsLeft)
            pieces.Add(new($"in_{inner}_left", direction));
        else if (!hasLeft)
            pieces.Add(new($"{side}_left", EDirection.NONE));
        pieces.Add(
            new(Middle(side, hasLeft && !turnsLeft, hasRight && !turnsRight, "leftside", "rightside"), EDirection.NONE)
        );
        if (turnsRight)
            pieces.Add(new($"in_{inner}_right", direction));
        else if (!hasRight)
            pieces.Add(new($"{side}_right", EDirection.NONE));
    }

    static void AddUprightSide(
        List<Piece> pieces,
        int index,
        string side,
        EDirection direction,
        EDirection top,
        EDirection bottom
    )
    {
        if (IsSideExist(index, direction))
            return;
        var goesUp = IsSideExist(index, EDirection.TOP) && !IsSideExist(index, top);
        var goesDown = IsSideExist(index, EDirection.BOTTOM) && !IsSideExist(index, bottom);
        pieces.Add(new(Middle(side, goesUp, goesDown, "topside", "bottomside"), EDirection.NONE));
    }

    static string Middle(string side, bool first, bool second, string onlyFirst, string onlySecond) =>
        $"{side}_{(first && second ? "max" : first ? onlyFirst : second ? onlySecond : "min")}";
}
