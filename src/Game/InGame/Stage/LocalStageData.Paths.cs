using Zemvora2.InGame.Data.Board;
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

// Ways that lead over the board: water, belts, carpets, and where turtles walk.
partial class LocalStageData
{
    /// <summary>Cells written with commas; what lies off the board is reported and left out.</summary>
    public List<int> CellsOf(string text)
    {
        var cells = StageText.ValidInts(text);
        if (cells.RemoveAll(cell => cell < 0 || cell >= boardSize_h * boardSize_v) > 0)
            Log.Warning($"Stage {worldType} {index}: some of the cells {text} lie outside the board");
        return cells;
    }

    /// <summary>Lays new tiles along a way.</summary>
    public void LayPath(IReadOnlyList<int> path, Func<int, PathTileBoardData?> make)
    {
        PathTileBoardData.Link(
            path,
            isRing: false,
            cell =>
            {
                if (make(cell) is not { } tile)
                    return null;
                tile.index = cell;
                boardList.Add(tile);
                return tile;
            }
        );
    }

    /// <summary>Water and belts lie on the board already.</summary>
    void LinkPaths()
    {
        PathTileBoardData? TileAt(int cell) => boardList[cell] as PathTileBoardData;
        foreach (var ring in WaterwayMovePaths)
            PathTileBoardData.Link(ring, isRing: true, TileAt);
        foreach (
            var way in obstacle_Dic
                .Values.SelectMany(static here => here)
                .OfType<WaterwayGateData>()
                .SelectMany(static gate => gate.path)
        )
            PathTileBoardData.Link(CellsOf(way), isRing: false, TileAt);
    }
}
