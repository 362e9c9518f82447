namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>Shows one colour after the other; only what has that colour, or a blast, takes a floor from it.</summary>
public sealed class RainbowDiceData : ObstacleData
{
    public string block_types = "";
    public int floor;
    public ECharacterType currType;
    public int currTypeIndex;

    /// <summary>RANDOM stands for any.</summary>
    public List<ECharacterType> typeList = [];

    public RainbowDiceData() { }

    public RainbowDiceData(RainbowDiceData source)
        : base(source) { }

    public override bool HasCumtomDataForExport => true;
    public override string? Defect => typeList.Count == 0 ? "it has no colours" : null;

    public override void BindCustomData()
    {
        hp = Math.Max(1, floor);
        if (!ExtensionMethod.IsNullOrEmpty(block_types))
            typeList.AddRange(StageText.Ints(block_types).Select(static colour => (ECharacterType)colour));
    }

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json["block_types"] = block_types;
        json.SetText("floor", floor);
        json.SetText("block_types_count", typeList.Count);
        json["className"] = "RainbowDiceObstacleData";
    }
}
