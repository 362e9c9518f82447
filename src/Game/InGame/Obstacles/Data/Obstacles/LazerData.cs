namespace Zemvora2;

public sealed class LazerData : ObstacleData
{
    /// <summary>The least and the most charge.</summary>
    public const int NONE = 0,
        MAX = 3;

    public int direction;

    public int charge { get; set; } = NONE;

    public override bool HasCumtomDataForExport => true;

    public EDir GetConvertedDirection() =>
        direction switch
        {
            1 => EDir.UP,
            2 => EDir.RIGHT,
            3 => EDir.DOWN,
            4 => EDir.LEFT,
            _ => EDir.NONE,
        };

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("direction", direction);
        json["className"] = "LazerObstacleData";
    }
}
