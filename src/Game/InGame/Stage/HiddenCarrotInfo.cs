/*
 * Maps each hidden kind to its count, reading and writing the "hidden" list of a stage record.
 */
namespace Zemvora2;

/// <summary>How many carrots of each size the floor hides.</summary>
public sealed class HiddenCarrotInfo
{
    public Dictionary<EBoardType, int> Counts { get; } = [];

    public void BindLegacyData(JsonNode node)
    {
        // Entries without a type are skipped.
        foreach (var entry in node["hidden"].Items.Where(static entry => entry.Has("type")))
        {
            var kind = (EBoardType)entry.IntOf("type");
            // Counts is not emptied first, so a kind already present from an earlier bind is
            // refused just like one listed twice.
            if (!Counts.TryAdd(kind, entry.IntOf("value")))
                throw new FormatException($"hidden_counts names {kind} twice");
        }
    }

    public void Export(JsonNode json)
    {
        var entries = JsonNode.Array();
        foreach (var (kind, count) in Counts)
        {
            var entry = StageJson.Holding("type", kind.ToString());
            entry.SetText("value", count);
            entries.Add(entry);
        }
        json["hidden"] = entries;
    }
}
