using Zemvora2.InGame.Data.Board;

namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>A carpet with its roller at the beginning.</summary>
public sealed class CarpetRollerData : ObstacleData
{
    /// <summary>The cells that the carpet covers, from the roller on.</summary>
    public string carpetRoute = "";

    /// <summary>What is still laid out of it.</summary>
    public List<int> CarpetTileRoute = [];

    public override void BindCustomData() => CarpetTileRoute = StageText.ValidInts(carpetRoute);

    /// <summary>The roller brings its carpet with it.</summary>
    public override bool IsStoredIn(LocalStageData stage)
    {
        var outside = CarpetTileRoute.RemoveAll(cell => cell < 0 || cell >= stage.boardSize_h * stage.boardSize_v);
        if (outside > 0) Log.Warning($"The carpet of cell {index} leaves the board {outside} times");
        int[] way = [index, .. CarpetTileRoute];
        for (var i = 1; i < way.Length; i++)
            stage.boardList.Add(new CarpetTileBoardData
            {
                index = way[i], type = (int)EBoardType.CARPET_TILE, roller_index = index,
                toRoller = Way(way[i], way[i - 1]), onwards = i + 1 < way.Length ? Way(way[i], way[i + 1]) : EDirection.NONE,
            });
        return true;

        EDirection Way(int from, int to) => (to - from) switch
        {
            1 => EDirection.RIGHT,
            -1 => EDirection.LEFT,
            var rows => rows > 0 ? EDirection.BOTTOM : EDirection.TOP,
        };
    }
}
