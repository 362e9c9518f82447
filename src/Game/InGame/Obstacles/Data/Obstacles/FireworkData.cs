/*
 * Keeps the block_type of a firework and exports it with the class name, after the keys common to
 * all obstacles.
 */
namespace Zemvora2.InGame.Data.Obstacles;

public sealed class FireworkData : ObstacleData
{
    /// <summary>Which lines it clears.</summary>
    public int block_type;

    public override bool HasCumtomDataForExport => true;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("block_type", block_type);
        json["className"] = "FireworkObstacleData";
    }
}
