namespace Zemvora2;

// What a list of cells in ascending order amounts to.
partial class MatchChecker
{
    /// <summary>What <see cref="IsStripeMatch"/> answers for four in a line.</summary>
    public const int WholeLine = 999;

    public static bool isThreeMatch(List<int> cells) => BeginsWithLine(cells, 3);

    public static bool IsRandomMatch(List<int> cells) => BeginsWithLine(cells, 5);

    /// <summary>The kind of match of five in a line, as a number; any other list is a mistake and gives -1.</summary>
    public static int IsRandomOrCircleMatch(List<int> cells)
    {
        if (cells.Count == 5 && IsRandomMatch(cells))
            return (int)ERemoveBlockInfo.MATCH_SINGLE_RANDOM;
        KzmDebug.LogError($"[MatchChecker] not five in a line : {string.Join(", ", cells)}");
        return -1;
    }

    /// <summary>Of four cells that make no line, the one that stands beside a line of three; -1 when there is none.</summary>
    public static int IsStripeMatch(List<int> cells)
    {
        if (cells.Count != 4)
            return -1;
        if (BeginsWithLine(cells, 4))
            return WholeLine;
        return cells.FirstOrDefault(odd => isThreeMatch(cells.FindAll(cell => cell != odd)), -1);
    }

    static bool BeginsWithLine(List<int> cells, int length)
    {
        if (cells.Count < length)
            return false;
        var steps = cells.Take(length - 1).Zip(cells.Skip(1), IndexChecker.GetDirectionAToB);
        return steps.Distinct().ToList() is [EDirection.RIGHT or EDirection.BOTTOM];
    }
}
