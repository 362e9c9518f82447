namespace Zemvora2;

/// <summary>A minion that reaches every cell, or those that its stage lists.</summary>
public class RangeableMinionData : MinionData
{
    public int attackType = (int)EAttackType.DEFAULT;
    public int attackCount;
    public string attackListRange = "";

    public RangeableMinionData() { }

    public RangeableMinionData(RangeableMinionData source)
        : base(source) { }

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("attackType", attackType);
        json.SetText("attackCount", attackCount);
        json["attackListRange"] = attackListRange;
    }
}
