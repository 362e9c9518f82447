namespace Zemvora2;

/// <summary>The shapes of the pattern matcher, in the order in which they are tried. They are read when first asked for.</summary>
public sealed class MatchPattern
{
    const string Resource = "Json/MatchPatternData";

    readonly List<MatchData> _patterns;

    MatchPattern()
    {
        var text = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "settings", Resource + ".json"));
        var patterns = JsonNode.Parse(text)["match"].Items.Select(static node => new MatchData(node));
        _patterns = [.. patterns.Order(Comparer<MatchData>.Create(CompareList))];
    }

    public static MatchPattern it => field ??= new();

    public IReadOnlyList<MatchData> GetPatterns() => _patterns;

    public MatchData GetPatterns(int index) => _patterns[index];

    /// <summary>By priority, and within one the larger shapes first.</summary>
    public static int CompareList(MatchData a, MatchData b) =>
        a.priority != b.priority ? CompareMathPriorityList(a, b) : CompareMatchCountList(a, b);

    public static int CompareMathPriorityList(MatchData a, MatchData b) => a.priority.CompareTo(b.priority);

    public static int CompareMatchCountList(MatchData a, MatchData b) => b.match_count.CompareTo(a.match_count);
}
