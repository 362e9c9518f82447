namespace Zemvora2.InGame.Data.Obstacles;

public sealed class SnowManData : ObstacleData
{
    public int block_type;

    /// <summary>After so many turns his balls have melted.</summary>
    public int turn_count;

    public override bool HasCumtomDataForExport => true;

    public override void Export(JsonNode json)
    {
        json.SetText("block_type", block_type);
        json.SetText("turn_count", turn_count);
    }
}
