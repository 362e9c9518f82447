namespace Zemvora2;

/// <summary>Reads lists of whole numbers, which stage files write as text with commas.</summary>
public static class StageText
{
    /// <summary>Every part; 0 for those that are no number.</summary>
    public static List<int> Ints(string text) => [.. text.Split(',').Select(static part => part.ToInt())];

    /// <summary>Only the parts that are numbers.</summary>
    public static List<int> ValidInts(string text) =>
        [.. text.Split(',').Where(static part => int.TryParse(part, out _)).Select(static part => part.ToInt())];

    /// <summary>Cells of the played board; what lies outside is reported and left out.</summary>
    public static List<int> Cells(string text) => OnBoard(ValidInts(text));

    public static List<int> OnBoard(List<int> cells)
    {
        var inside = cells.FindAll(static cell => InGame.BlockBoard.IsVaildArea(cell));
        if (inside.Count < cells.Count)
            KzmDebug.LogWarning($"Some of the cells {string.Join(',', cells)} lie outside the board");
        return inside;
    }
}
