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

    /// <summary>Where something leaves that travels this way; none when it doesn't come in by one of the ends.</summary>
    public EDirection GetOutDir(EDirection travelling)
    {
        var shape = Math.Clamp(direction, 0, inputs.Length - 1);
        var end = Array.IndexOf(inputs[shape], IndexChecker.DirectionToDir(travelling));
        return end < 0 ? EDirection.NONE : IndexChecker.DirToDirection(outs[shape][end]);
    }

    public override void Export(JsonNode json)
    {
        base.Export(json);
        json.SetText("direction", direction);
        json["className"] = "PipeObstacleData";
    }
}
