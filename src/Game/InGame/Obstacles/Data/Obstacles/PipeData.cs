using static Zemvora2.EDir;

namespace Zemvora2;

/// <summary>A pipe leads stripes round a corner.</summary>
public sealed class PipeData : ObstacleData
{
    /// <summary>For each direction of the pipe: the two ways in which something can travel into it.</summary>
    public readonly EDir[][] inputs =
    [
        [DOWN, RIGHT],
        [DOWN, LEFT],
        [UP, LEFT],
        [UP, RIGHT],
    ];

    /// <summary>The ways in which it then goes on.</summary>
    public readonly EDir[][] outs =
    [
        [LEFT, UP],
        [RIGHT, UP],
        [RIGHT, DOWN],
        [LEFT, DOWN],
    ];

    public int direction;

    public override bool HasCumtomDataForExport => true;

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("direction", direction);
        json["className"] = "PipeObstacleData";
    }
}
