namespace Zemvora2;

/// <summary>One thing of a list that comes in turn at some place. Stage files write such a list as four texts: pos7_num, pos7_type, pos7_state and pos7_count.</summary>
public readonly record struct CycleEntry(int Type, int State, int Count)
{
    /// <summary>None when one of the four texts is missing.</summary>
    public static List<CycleEntry>? ReadAll(JsonNode node, string place)
    {
        string[] keys = [$"pos{place}_num", $"pos{place}_type", $"pos{place}_state", $"pos{place}_count"];
        if (!keys.All(node.Has))
            return null;
        var lists = Array.ConvertAll(keys, key => StageText.Ints(node[key].Value));
        var count = lists[0].Count;
        if (lists.Any(list => list.Count < count))
            throw new FormatException($"{keys[0]} names {count} things, but their lists are shorter");
        return [.. Enumerable.Range(0, count).Select(i => new CycleEntry(lists[1][i], lists[2][i], lists[3][i]))];
    }

    /// <summary>Of the numbers only their count is read again.</summary>
    public static void WriteAll(JsonNode json, int place, IEnumerable<int> numbers, List<CycleEntry> entries)
    {
        json.SetText($"pos{place}_num", numbers);
        json.SetText($"pos{place}_type", entries.Select(static entry => entry.Type));
        json.SetText($"pos{place}_state", entries.Select(static entry => entry.State));
        json.SetText($"pos{place}_count", entries.Select(static entry => entry.Count));
    }

    public BlockData ToBlock(int cell) => LegacyConvertHelper.GetBlockDataByLegacyData(cell, Type, State, Count);
}
