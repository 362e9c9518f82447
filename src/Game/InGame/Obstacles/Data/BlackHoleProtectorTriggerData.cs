namespace Zemvora2.InGame.Data.Triggers;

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
