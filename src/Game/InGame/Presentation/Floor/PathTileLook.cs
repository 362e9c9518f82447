using Zemvora2.InGame.Data.Board;

namespace Zemvora2;

/// <summary>The picture of a tile on a way, and how far it is turned.</summary>
public static class PathTileLook
{
    /// <summary>Water ways are numbered by their open sides: left 1, top 2, right 4, bottom 8.</summary>
    static readonly int[] _waterways = [16, 15, 14, 6, 13, 1, 5, 8, 12, 3, 2, 10, 4, 7, 9, 11];

    /// <summary>Belts that turn are numbered by where they come from and where they go to.</summary>
    static readonly Dictionary<(EDirection, EDirection), int> _bends = new()
    {
        [(EDirection.LEFT, EDirection.TOP)] = 5,
        [(EDirection.LEFT, EDirection.BOTTOM)] = 6,
        [(EDirection.RIGHT, EDirection.TOP)] = 7,
        [(EDirection.RIGHT, EDirection.BOTTOM)] = 8,
        [(EDirection.TOP, EDirection.LEFT)] = 9,
        [(EDirection.TOP, EDirection.RIGHT)] = 10,
        [(EDirection.BOTTOM, EDirection.LEFT)] = 11,
        [(EDirection.BOTTOM, EDirection.RIGHT)] = 12,
    };

    public static (string Picture, float Turn) Of(PathTileBoardData tile) =>
        tile.Kind switch
        {
            EBoardType.CARPET_TILE => Piece(
                tile,
                "carpet_tile_line",
                "carpet_tile_corner",
                "carpet_tile_end",
                openTo: 0
            ),
            EBoardType.TURTLE_TILE => Piece(
                tile,
                "tileturtle_mid",
                "tileturtle_corner",
                "tileturtle_start",
                openTo: 270
            ),
            EBoardType.WATERWAY => ($"tilewater_way_{_waterways[BitOf(tile.back) | BitOf(tile.ahead)]:D2}", 0),
            _ when _bends.TryGetValue((tile.back, tile.ahead), out var bend) => (
                $"tileconveyorbelt_{Sort(tile)}_{bend:D2}",
                0
            ),
            _ => ($"tileconveyorbelt_{Sort(tile)}_03", AngleOf(Travel(tile))),
        };

    static int Sort(BoardData belt) => belt.Kind == EBoardType.CONVEYOR_BELT_CIRCULAR ? 1 : 0;

    /// <summary>Where things on the tile go. At a bend that is half way between.</summary>
    public static float TravelAngle(PathTileBoardData tile)
    {
        var (from, to) = (
            AngleOf(Opposite(tile.back == EDirection.NONE ? Opposite(tile.ahead) : tile.back)),
            AngleOf(Travel(tile))
        );
        return from + ((to - from + 540) % 360 - 180) / 2;
    }

    static EDirection Travel(PathTileBoardData tile) =>
        tile.ahead != EDirection.NONE ? tile.ahead : Opposite(tile.back);

    /// <summary>Lines are drawn from left to right, corners between left and bottom, ends open to the angle given.</summary>
    static (string, float) Piece(PathTileBoardData tile, string line, string corner, string end, float openTo)
    {
        var (back, ahead) = (AngleOf(tile.back), AngleOf(tile.ahead));
        if (tile.ahead == EDirection.NONE)
            return (end, back - openTo);
        if (tile.back == EDirection.NONE)
            return (end, ahead - openTo);
        if (Opposite(tile.back) == tile.ahead)
            return (line, back);
        return (corner, ((back + 90) % 360 == ahead ? back : ahead) - 180);
    }

    static EDirection Opposite(EDirection side) => side == EDirection.NONE ? side : (EDirection)(((int)side + 4) % 8);

    static float AngleOf(EDirection side) =>
        side switch
        {
            EDirection.TOP => 90,
            EDirection.LEFT => 180,
            EDirection.BOTTOM => 270,
            _ => 0,
        };

    static int BitOf(EDirection side) =>
        side switch
        {
            EDirection.LEFT => 1,
            EDirection.TOP => 2,
            EDirection.RIGHT => 4,
            EDirection.BOTTOM => 8,
            _ => 0,
        };
}
