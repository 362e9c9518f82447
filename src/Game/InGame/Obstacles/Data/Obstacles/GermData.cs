/*
 * Keeps a germ's create_count and exports it after the common keys.
 */
namespace Zemvora2.InGame.Data.Obstacles;

public sealed class GermData : ObstacleData
{
    /// <summary>How many small germs it scatters.</summary>
    public int create_count;

    public override bool HasCumtomDataForExport => true;

    /// <summary>
    /// Overwrites any strength set before, so a single point of damage brings it to zero.
    /// </summary>
    public override void BindCustomData() => hp = 1;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("create_count", create_count);
        json["className"] = "GermObstacleData";
    }
}
