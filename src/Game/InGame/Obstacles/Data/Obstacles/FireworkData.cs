namespace Zemvora2.InGame.Data.Obstacles;

public sealed class FireworkData : ObstacleData
{
    public enum FireworkType
    {
        Horizontal = 1,
        Vertical = 2,
        Cross = 18,
    }

    public int block_type;

    /// <summary>One hit makes it ready, the second sets it off.</summary>
    public int hitCount { get; set; }
    public bool isHitAtThisTurn { get; set; }

    public FireworkType Shape => (FireworkType)block_type;

    public override bool HasCumtomDataForExport => true;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("block_type", block_type);
        json["className"] = "FireworkObstacleData";
    }
}
