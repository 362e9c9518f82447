namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>A carpet with its roller at the beginning.</summary>
public sealed class CarpetRollerData : ObstacleData
{
    public enum CarpetDirection
    {
        NONE = -1,
        RIGHT = 0,
        DOWN = 1,
        LEFT = 2,
        UP = 3,
    }

    /// <summary>A <see cref="CarpetDirection"/>: where the carpet leaves the roller.</summary>
    public int dirType;

    /// <summary>The cells that the carpet covers, from the roller on.</summary>
    public string carpetRoute = "";
    public int carpetLength;
    public string effectIndex = "";
    public int effectLength;

    public override bool HasCumtomDataForExport => true;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("dirType", dirType);
        json["carpetRoute"] = carpetRoute;
        json.SetText("carpetLength", carpetLength);
        json["effectIndex"] = effectIndex;
        json.SetText("effectLength", effectLength);
        json["className"] = "CarpetObstacleData";
    }
}
