using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2;

/// <summary>
/// What the equal blocks around a cell amount to. Each arm reaches up to two cells; the two lines through the cell decide:
/// five in a line or seven cells in all make a random block, two lines of three a circle, four in a line a stripe.
/// </summary>
readonly record struct MatchShape(int Up, int Right, int Down, int Left)
{
    int Column => Up + Down + 1;
    int Row => Left + Right + 1;
    int Total => Column + Row - 1;

    /// <summary>The kind of match; <see cref="NONE"/> when it is none.</summary>
    public ERemoveBlockInfo Kind =>
        (Total, Math.Max(Column, Row), Math.Min(Column, Row)) switch
        {
            (>= 7, _, _) or (_, 5, _) => MATCH_SINGLE_RANDOM,
            (_, _, >= 3) => MATCH_SINGLE_CIRCLE,
            (_, 4, _) => MATCH_SINGLE_STRIPE,
            (_, 3, _) => MATCH_SINGLE_THREE,
            _ => NONE,
        };

    /// <summary>Both lines go, not only the longer one.</summary>
    bool TakesBoth => Total >= 7 || Math.Min(Column, Row) >= 3;

    /// <summary>The cells of the match in ascending order; cell is the one in the middle.</summary>
    public List<int> Cells(int cell)
    {
        var cells = new List<int>(Total);
        var columns = EConfig.Screen.HORIZONTAL;
        var (takesColumn, takesRow) = (TakesBoth || Column > Row, TakesBoth || Row > Column);
        if (takesColumn)
            for (var i = Up; i > 0; i--)
                cells.Add(cell - i * columns);
        if (takesRow)
            for (var i = Left; i > 0; i--)
                cells.Add(cell - i);
        cells.Add(cell);
        if (takesRow)
            for (var i = 1; i <= Right; i++)
                cells.Add(cell + i);
        if (takesColumn)
            for (var i = 1; i <= Down; i++)
                cells.Add(cell + i * columns);
        return cells;
    }
}
