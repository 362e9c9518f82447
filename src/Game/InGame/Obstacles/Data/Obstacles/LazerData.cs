/*
 * Keeps a laser's direction as the number of the stage entry and turns it into an EDir only when
 * asked.
 */
namespace Zemvora2;

public sealed class LazerData : ObstacleData
{
    /// <summary>
    /// These values are the numbers stored in direction, so their order must stay.
    /// </summary>
    public enum ELazerDir
    {
        NONE,
        UP,
        RIGHT,
        DOWN,
        LEFT,
    }

    /// <summary>The least and the most charge.</summary>
    public const int NONE = 0,
        MAX = 3;

    public int direction;

    public override bool HasCumtomDataForExport => true;

    /// <summary>
    /// A number outside 1 to 4 gives NONE instead of throwing; 2 gives RIGHT.
    /// </summary>
    public EDir GetConvertedDirection() =>
        (ELazerDir)direction switch
        {
            ELazerDir.UP => EDir.UP,
            ELazerDir.RIGHT => EDir.RIGHT,
            ELazerDir.DOWN => EDir.DOWN,
            ELazerDir.LEFT => EDir.LEFT,
            _ => EDir.NONE,
        };

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("direction", direction);
        json["className"] = "LazerObstacleData";
    }
}
