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

/// <summary>Shields a column from the black hole, or marks one that has lost its shield.</summary>
public sealed class BlackHoleProtectorTriggerData : TriggerData
{
    public enum ProtectorType
    {
        NORMAL = 0,
        BROKEN = 1,
    }

    public int protector_type;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json["protector_type"] = protector_type;
    }
}
