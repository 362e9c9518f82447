/*
 * Reads the warp groups of a stage from JSON and writes them back, keeping the entry and exit
 * cells in two dictionaries that share their group numbers. BindLegacyData fills the state from a
 * node, and Export writes it under the same names. ImportFrom and ExportTo wrap these two for a
 * System.Text.Json document.
 */
using JsonObject = System.Text.Json.Nodes.JsonObject;

namespace Zemvora2;

/// <summary>Which parts of a board with warps fall apart from each other: where blocks enter each, and where they leave it.</summary>
public sealed class WarpGroupInfo
{
    readonly Dictionary<int, List<int>> _groupStDic = [],
        _groupEdDic = [];

    /// <summary>0: the whole board is one group.</summary>
    public int need_group { get; private set; }
    public int group_count { get; private set; }

    // Kept for the tools that wrote them.
    public string? inputIndexs { get; private set; }
    public string? outputIndexs { get; private set; }

    public List<int>? GetGroupSt(int group) => _groupStDic.GetValueOrDefault(group);

    public List<int>? GetGroupEd(int group) => _groupEdDic.GetValueOrDefault(group);

    public void BindGroupSt(int group, string cells) => _groupStDic[group] = StageText.Ints(cells);

    public void BindGroupEd(int group, string cells) => _groupEdDic[group] = StageText.Ints(cells);

    public void SetDefault() => group_count = 1;

    public void BindLegacyData(JsonNode node)
    {
        need_group = node.IntOf("need_group", need_group);
        group_count = node.IntOf("group_count", group_count);
        if (node.TryGet("inputIndexs", out var inputs))
            inputIndexs = inputs.Value;
        if (node.TryGet("outputIndexs", out var outputs))
            outputIndexs = outputs.Value;
        // The key is the position in the sequence, which Index() counts from 0, so the first text
        // found becomes group 0. A group bound earlier stays unless its key comes again.
        foreach (var (group, cells) in node.NumberedTexts("group", "_st").Index())
            BindGroupSt(group, cells);
        foreach (var (group, cells) in node.NumberedTexts("group", "_ed").Index())
            BindGroupEd(group, cells);
        // This has to follow the reading of group_count, because it overrules it: need_group 0
        // with group_count 3 ends with a count of 1.
        if (need_group == 0)
            SetDefault();
    }

    public void Export(JsonNode json)
    {
        json.SetText("need_group", need_group);
        // A board without groups is written as need_group alone; reading that back gives a count
        // of 1 through SetDefault.
        if (need_group == 0)
            return;
        json.SetText("group_count", group_count);
        json["inputIndexs"] = inputIndexs ?? "";
        json["outputIndexs"] = outputIndexs ?? "";
        foreach (var (group, cells) in _groupStDic)
            json.SetText($"group{group}_st", cells);
        foreach (var (group, cells) in _groupEdDic)
            json.SetText($"group{group}_ed", cells);
    }

    public void ImportFrom(JsonObject document) => BindLegacyData(StageJson.From(document));

    public void ExportTo(JsonObject document)
    {
        var json = JsonNode.Object();
        Export(json);
        json.CopyTo(document);
    }
}
