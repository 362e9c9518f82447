using static Zemvora2.EBoardType;

namespace Zemvora2;

/// <summary>The picture of a floor tile, how far it is turned, and the frames that it shows while it runs.</summary>
public sealed record TileLook(string Picture, float Degrees = 0)
{
    public const string Plain = "tileBg";

    const int StraightBelt = 3,
        BeltFrames = 6;

    /// <summary>The shapes 1 to 4 of a belt are one picture that runs up, down, right or left.</summary>
    static readonly float[] _beltDegrees = [90, -90, 0, 180];

    public IReadOnlyList<string> Frames { get; private init; } = [];

    /// <summary>None for the kinds that have no picture, or draw themselves.</summary>
    public static TileLook? Of(BoardData tile)
    {
        var kind = Board.GetActualType(tile.Kind);
        var name = kind.ToString().ToLowerInvariant();
        return kind switch
        {
            EXIST => new(Plain),
            ICE_TILE => new($"tileIce_{tile.hp:D2}"),
            WATERWAY => new($"tilewater_way_{tile.shape:D2}"),
            >= RAINBOW_TIRPO and <= RAINBOW_WIXA => new($"tile{name}_{Math.Max(1, tile.hp)}"),
            WATER_TILE => new("tilewater"),
            GROUND_TILE => new("tileground"),
            CONVEYOR_BELT or CONVEYOR_BELT_CIRCULAR => OfBelt(kind - CONVEYOR_BELT, Math.Max(1, tile.shape)),
            (>= CARROT_1X2 and <= CARROT_3X2) or (>= TURTLE_START and <= TURTLE_CORNER) => new($"tile{name}"),
            _ => null,
        };
    }

    static TileLook OfBelt(int sort, int shape)
    {
        if (shape > _beltDegrees.Length)
            return new($"tileconveyorbelt_{sort}_{shape:D2}");
        return new($"tileconveyorbelt_{sort}_{StraightBelt:D2}", _beltDegrees[shape - 1])
        {
            Frames = [.. Enumerable.Range(1, BeltFrames).Select(frame => $"tileconveyorbelt_anim_{sort}_{frame}")],
        };
    }
}
