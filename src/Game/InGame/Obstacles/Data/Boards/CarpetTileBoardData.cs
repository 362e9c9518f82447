namespace Zemvora2.InGame.Data.Board;

/// <summary>A piece of the carpet that a roller has laid out.</summary>
public sealed class CarpetTileBoardData : BoardData
{
    public enum CarpetType
    {
        CORNER = 1,
        LINE = 2,
        CORNER_END = 3,
        LINE_END = 11,
    }

    public int carpet_type;

    // How its picture is turned and mirrored.
    public int rotation;
    public int scale_x;
    public int scale_y;

    /// <summary>The roller's cell.</summary>
    public int roller_index;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json["carpet_type"] = carpet_type;
        json["rotation"] = rotation;
        json["scale_x"] = scale_x;
        json["scale_y"] = scale_y;
        json["roller_index"] = roller_index;
    }
}
