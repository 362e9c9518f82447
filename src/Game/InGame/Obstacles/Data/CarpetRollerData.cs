using Zemvora2.InGame.Data.Board;

namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>A carpet with its roller at the beginning.</summary>
public sealed class CarpetRollerData : ObstacleData
{
    /// <summary>The cells that the carpet covers, from the roller on.</summary>
    public string carpetRoute = "";

    /// <summary>What is still laid out of it.</summary>
    public List<int> CarpetTileRoute = [];

    /// <summary>The roller brings its carpet with it.</summary>
    public override bool IsStoredIn(LocalStageData stage)
    {
        CarpetTileRoute = stage.CellsOf(carpetRoute);
        stage.LayPath(
            [index, .. CarpetTileRoute],
            cell =>
                cell == index
                    ? null
                    : new CarpetTileBoardData { type = (int)EBoardType.CARPET_TILE, roller_index = index }
        );
        return true;
    }
}
