namespace Zemvora2;

/// <summary>Which warp entrances lead to which exits.</summary>
public sealed class WarpGroupInfo
{
    readonly Dictionary<int, List<int>> _starts = [],
        _ends = [];

    /// <summary>0: the whole board is one group.</summary>
    public int need_group { get; private set; }
    public int group_count { get; private set; } = 1;

    public List<int>? GetGroupSt(int group) => _starts.GetValueOrDefault(group);

    public List<int>? GetGroupEd(int group) => _ends.GetValueOrDefault(group);

    public void BindLegacyData(JsonNode node)
    {
        need_group = node["need_group"].Value.ToInt();
        group_count = need_group == 0 ? 1 : node["group_count"].Value.ToInt();
        for (var n = 0; node.TryGet($"group{n}_st", out var cells); n++)
            _starts[n] = StageText.Ints(cells.Value);
        for (var n = 0; node.TryGet($"group{n}_ed", out var cells); n++)
            _ends[n] = StageText.Ints(cells.Value);
    }
}
