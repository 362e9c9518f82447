/*
 * Holds a steam machine's stage values as raw text and turns them into an angle and board cells on
 * demand, while Export writes the texts back unparsed.
 */
namespace Zemvora2.InGame.Data.Obstacles;

public sealed class SteamMachineData : ObstacleData
{
    public enum Direction
    {
        Top = 1,
        Bottom = 2,
        Left = 3,
        Right = 4,
    }

    const int Strength = 3;

    public int direction_count;
    public string direction = "";
    public int steam_index_count;
    /// <summary>
    /// Parsed once, on the first read of SteamIndexList; a change made after that no longer reaches
    /// the list.
    /// </summary>
    public string steam_index = "";

    public override bool HasCumtomDataForExport => true;

    /// <summary>The cells that it keeps under steam.</summary>
    public List<int> SteamIndexList =>
        field ??= steam_index == "" ? [] : StageText.OnBoard(StageText.Ints(steam_index));

    /// <summary>
    /// Only the first number counts: "3,1" gives 90, and a text without a number gives 0.
    /// </summary>
    public float Degrees =>
        (Direction)StageText.Ints(direction).FirstOrDefault() switch
        {
            Direction.Bottom => 180,
            Direction.Left => 90,
            Direction.Right => -90,
            _ => 0,
        };

    public override void BindCustomData() => hp = Strength;

    public override void Export(JsonNode json)
    {
        json.SetText("direction_count", direction_count);
        json["direction"] = direction;
        json.SetText("steam_index_count", steam_index_count);
        json["steam_index"] = steam_index;
    }
}
