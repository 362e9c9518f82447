namespace Zemvora2;

/// <summary>One shape of the pattern matcher, as offsets from a cell: ten for each row down, one for each column to the right.</summary>
public sealed class MatchData(JsonNode node)
{
    const int PerRow = 10,
        MostColumnsLeft = 4;

    public int id { get; } = node.IntOf("id", missing: -1);

    /// <summary>Lower ones are tried first; it also tells what the match makes.</summary>
    public int priority { get; } = node.IntOf("priority", missing: -1);

    /// <summary>How many cells the match has, with the one from which it is seen.</summary>
    public int match_count { get; } = node.IntOf("match_count", missing: -1);

    /// <summary>The offset of the cell where a special block appears.</summary>
    public int cross_index { get; } = node.IntOf("cross_index");
    public List<int> p_index { get; } = [.. node["p_index"].Items.Select(static offset => offset.AsInt)];

    public ERemoveBlockInfo Kind =>
        priority switch
        {
            0 => ERemoveBlockInfo.MATCH_SINGLE_RANDOM,
            1 => ERemoveBlockInfo.MATCH_SINGLE_CIRCLE,
            3 => ERemoveBlockInfo.MATCH_SINGLE_STRIPE,
            _ => ERemoveBlockInfo.MATCH_SINGLE_THREE,
        };

    /// <summary>The cell at an offset from another; -1 off the board.</summary>
    public static int CellAt(int index, int offset)
    {
        var rows = (int)Math.Floor((offset + MostColumnsLeft) / (double)PerRow);
        return IndexChecker.Offset(index, offset - rows * PerRow, rows);
    }
}
