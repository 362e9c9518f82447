/*
 * Keeps the number and block colour of a ball obstacle, and adds both to the entry that the base
 * Export begins.
 */
namespace Zemvora2.InGame.Data.Obstacles;

public sealed class BilliardBallData : ObstacleData
{
    public int num;

    /// <summary>The colour of the block that it becomes.</summary>
    public int blockType;

    public override bool HasCumtomDataForExport => true;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json["className"] = "BillardBallObstacleData";
        json.SetText("blockType", blockType);
        json.SetText("num", num);
    }
}
