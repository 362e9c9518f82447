namespace Zemvora2.InGame.Data.Board;

/// <summary>A tile of something that leads over the board. It knows from which side it comes and to which it goes on; nowhere at its ends.</summary>
public class PathTileBoardData : BoardData
{
    public EDirection back = EDirection.NONE,
        ahead = EDirection.NONE;

    /// <summary>Links the tiles of a way in the order in which it runs.</summary>
    public static void Link(IReadOnlyList<int> path, bool isRing, Func<int, PathTileBoardData?> tileAt)
    {
        for (var i = 0; i < path.Count; i++)
        {
            if (tileAt(path[i]) is not { } tile)
                continue;
            tile.back = i > 0 || isRing ? SideOf(path[i], path[(i + path.Count - 1) % path.Count]) : EDirection.NONE;
            tile.ahead = i < path.Count - 1 || isRing ? SideOf(path[i], path[(i + 1) % path.Count]) : EDirection.NONE;
        }
    }

    static EDirection SideOf(int cell, int neighbour) =>
        (neighbour - cell) switch
        {
            1 => EDirection.RIGHT,
            -1 => EDirection.LEFT,
            > 0 => EDirection.BOTTOM,
            _ => EDirection.TOP,
        };
}

public class WaterwayBoardData : PathTileBoardData;

public sealed class ConveyorBeltBoardData : WaterwayBoardData;

public sealed class ConveyorBeltCircularBoardData : WaterwayBoardData;

/// <summary>A piece of the carpet that a roller has laid out.</summary>
public sealed class CarpetTileBoardData : PathTileBoardData
{
    /// <summary>The roller's cell.</summary>
    public int roller_index;
}
