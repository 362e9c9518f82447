namespace Zemvora2.InGame.Data.Obstacles;

public sealed class GearData : ObstacleData
{
    public const int CCW = 0,
        CW = 1;

    /// <summary>Gears turn one after another, the lowest first.</summary>
    public int priority;
    public int rotateDirection = CW;

    /// <summary>The place where it rests, from 1, counted the way it turns.</summary>
    public int angle = 1;

    public GearData() { }

    public GearData(GearData source)
        : base(source) { }

    public override bool HasCumtomDataForExport => true;

    public bool isCW => rotateDirection == CW;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("priority", priority);
        json.SetText("rotateDirection", rotateDirection);
        json["className"] = "GearObstacleData";
    }
}
