using Zemvora2.InGame.Data.Board;
using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.InGame.Data.Board.CarpetTileBoardData;
using static Zemvora2.InGame.Data.Obstacles.CarpetRollerData;
using static Zemvora2.InGame.Data.Obstacles.CarpetRollerData.CarpetDirection;

namespace Zemvora2;

// A stage file has a carpet only as the route of its roller. The board is the played one unless its side is given.
partial class LegacyConvertHelper
{
    /// <summary>How the one picture of a corner is turned and mirrored, by the sides where the carpet comes in and goes on.</summary>
    static readonly Dictionary<(CarpetDirection, CarpetDirection), (int Rotation, int X, int Y)> _corners = new()
    {
        [(RIGHT, DOWN)] = (90, 1, 1),
        [(RIGHT, UP)] = (90, -1, 1),
        [(DOWN, RIGHT)] = (0, -1, 1),
        [(DOWN, LEFT)] = (0, 1, 1),
        [(LEFT, UP)] = (270, 1, 1),
        [(LEFT, DOWN)] = (90, 1, -1),
        [(UP, RIGHT)] = (180, 1, 1),
        [(UP, LEFT)] = (180, -1, 1),
    };

    /// <summary>On which side of the current cell the target lies.</summary>
    public static CarpetDirection GetCarpetDirection(int target, int current, int? side = null)
    {
        var row = side ?? EConfig.Screen.VERTICAL;
        return (target - current) switch
        {
            1 => RIGHT,
            -1 => LEFT,
            var step when step == -row => UP,
            var step when step == row => DOWN,
            _ => NONE,
        };
    }

    public static List<CarpetTileBoardData> GetCarpetTileBoardData(CarpetRollerData roller, int? side = null)
    {
        var route = StageText.Ints(roller.carpetRoute);
        List<CarpetTileBoardData> tiles = [];
        foreach (var (i, cell) in route.Index())
        {
            var back = GetCarpetDirection(i == 0 ? roller.index : route[i - 1], cell, side);
            var tile =
                i == route.Count - 1
                    ? Straight(CarpetType.LINE_END, back)
                    : Between(back, GetCarpetDirection(route[i + 1], cell, side));
            (tile.index, tile.type, tile.roller_index) = (cell, (int)EBoardType.CARPET_TILE, roller.index);
            tiles.Add(tile);
        }
        return tiles;
    }

    static CarpetTileBoardData Between(CarpetDirection back, CarpetDirection ahead)
    {
        if (int.IsEvenInteger((int)back + (int)ahead))
            return Straight(CarpetType.LINE, back);
        var (rotation, x, y) = _corners.GetValueOrDefault((back, ahead), (0, 1, 1));
        return new()
        {
            carpet_type = (int)CarpetType.CORNER,
            rotation = rotation,
            scale_x = x,
            scale_y = y,
        };
    }

    static CarpetTileBoardData Straight(CarpetType piece, CarpetDirection back)
    {
        var rotation = back switch
        {
            DOWN => 270,
            LEFT => 180,
            UP => 90,
            _ => 0,
        };
        return new()
        {
            carpet_type = (int)piece,
            rotation = rotation,
            scale_x = 1,
            scale_y = 1,
        };
    }
}
