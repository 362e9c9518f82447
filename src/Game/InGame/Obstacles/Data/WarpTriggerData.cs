namespace Zemvora2.InGame.Data.Triggers;

/// <summary>One end of a warp.</summary>
public sealed class WarpTriggerData : TriggerData
{
    /// <summary>The cell of the other end.</summary>
    public int pair = -1;

    public WarpTriggerData() { }

    public WarpTriggerData(WarpTriggerData source)
        : base(source) { }

    public override void BindBaseInfo(JsonNode node)
    {
        base.BindBaseInfo(node);
        pair = node.IntOf("pair", missing: -1);
    }

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("pair", pair);
    }
}
