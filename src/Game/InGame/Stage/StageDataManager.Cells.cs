/*
 * Keeps the floor tiles, obstacles and end points of the selected stage by cell, so that play can
 * change them without touching the LocalStageData they came from. CopyCells has to run before the
 * queries; it empties all three collections first, so nothing of the last stage remains. Floor
 * tiles can then come and go through CreateData and RemoveBoardData, while the methods here only
 * read the obstacles and end points. Triggers are not copied: GetTriggerData reads them from the
 * selected stage itself.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

// The working copies of the selected stage's floor and obstacles, which play may change.
partial class StageDataManager
{
    /// <summary>
    /// A cell without tiles has no entry: BoardDatasOf makes a list only when a tile is about to be
    /// added, and RemoveBoardData drops a list that becomes empty.
    /// </summary>
    readonly Dictionary<int, List<BoardData>> _board_dic = [];
    readonly Dictionary<int, List<ObstacleData>> _obstacle_multiInfo = [];
    readonly HashSet<int> _endPointList = [];

    /// <summary>
    /// Each record is cloned and each list built anew, since sharing either would carry changes
    /// made in play into the catalogue's stage and its next start.
    /// </summary>
    void CopyCells(LocalStageData stage)
    {
        _obstacle_multiInfo.Clear();
        foreach (var (cell, obstacles) in stage.obstacle_Dic)
            _obstacle_multiInfo[cell] = obstacles.ConvertAll(static obstacle => obstacle.Clone<ObstacleData>()!);
        _board_dic.Clear();
        foreach (var tile in stage.boardList)
            BoardDatasOf(tile.index).Add(tile.Clone<BoardData>()!);
        _endPointList.Clear();
        foreach (var trigger in stage.trigger_Dic.Values.SelectMany(static here => here))
            if (trigger.Kind == ETriggerType.END_POINT_ENERGY)
                _endPointList.Add(trigger.index);
    }

    // --- floor -----------------------------------------------------------------

    /// <summary>Whether a cell belongs to the playing field; one outside the board answers checkOutside.</summary>
    public bool IsStageExist(int index, bool checkOutside) =>
        BlockBoard.IsVaildArea(index) ? !HaveSomethingTile(index, EBoardType.NOT_EXIST) : checkOutside;

    /// <summary>
    /// Hands out the working list itself, not a copy. Take tiles out through RemoveBoardData, so
    /// that no empty list stays behind.
    /// </summary>
    public List<BoardData>? GetBoardDatas(int index) => _board_dic.GetValueOrDefault(index);

    /// <summary>
    /// False also for a cell without tiles, which is why IsStageExist counts such a cell on the
    /// board as part of the field.
    /// </summary>
    public bool HaveSomethingTile(int index, EBoardType type)
    {
        if (!BlockBoard.IsVaildArea(index) || !_board_dic.TryGetValue(index, out var tiles))
            return false;
        foreach (var tile in tiles)
            if (tile.Kind == type)
                return true;
        return false;
    }

    /// <summary>
    /// A cell on the board without tiles passes, as TrueForAll is true for an empty list; one
    /// outside the board does not.
    /// </summary>
    public bool IsPossibleNormalSliding(int index) =>
        BlockBoard.IsVaildArea(index)
        && (GetBoardDatas(index) ?? []).TrueForAll(static tile => Board.IsNonGroundWaterTile(tile.Kind));

    /// <summary>A limit other than 0 ends the count there.</summary>
    public int GetBoardTotalCount(EBoardType type, int limitCount = 0) =>
        _board_dic
            .Values.SelectMany(static here => here)
            .Where(tile => tile.Kind == type)
            .Take(limitCount > 0 ? limitCount : int.MaxValue)
            .Count();

    /// <summary>Lays a new tile on a cell.</summary>
    public T CreateData<T>(int index, EBoardType type)
        where T : BoardData, new()
    {
        // The tile joins those already there instead of replacing them. The caller gets the stored
        // instance, so fields it sets afterwards take effect on the board's copy.
        var tile = new T { index = index, type = (int)type };
        BoardDatasOf(index).Add(tile);
        return tile;
    }

    /// <summary>
    /// The index must be the cell under which the tile is stored; with another one the tile stays
    /// where it is.
    /// </summary>
    public void RemoveBoardData(int index, BoardData tile)
    {
        if (!_board_dic.TryGetValue(index, out var tiles))
            return;
        tiles.Remove(tile);
        if (tiles.Count == 0)
            _board_dic.Remove(index);
    }

    List<BoardData> BoardDatasOf(int index)
    {
        if (!_board_dic.TryGetValue(index, out var tiles))
            _board_dic[index] = tiles = [];
        return tiles;
    }

    // --- obstacles, by the cells on which they began ---------------------------------

    public bool IsObstacleExist(int index) => BlockBoard.IsVaildArea(index) && _obstacle_multiInfo.ContainsKey(index);

    public List<ObstacleData>? GetObstacleData(int index) => _obstacle_multiInfo.GetValueOrDefault(index);

    /// <summary>
    /// The list is new but holds the working records themselves: changing a record changes the
    /// stage in play, changing the list does not.
    /// </summary>
    public List<T> GetObstacleData<T>()
        where T : ObstacleData => [.. _obstacle_multiInfo.Values.SelectMany(static here => here).OfType<T>()];

    public int GetTotalObstacleCount(EObstacleType type) =>
        GetObstacleData<ObstacleData>().Count(obstacle => obstacle.Kind == type);

    /// <summary>
    /// MINION_START and MINION_END only mark the range and are not counted themselves.
    /// </summary>
    public int GetTotalMinionCount() =>
        GetObstacleData<ObstacleData>()
            .Count(static obstacle => obstacle.Kind is > EObstacleType.MINION_START and < EObstacleType.MINION_END);

    /// <summary>The cells that steam covers from the start; none when the stage has no steam machine.</summary>
    public List<int>? GetSteamIndexList()
    {
        // Cells are joined machine by machine without removing repeats, so a cell listed by two
        // machines appears twice.
        var machines = GetObstacleData<SteamMachineData>();
        return machines.Count == 0 ? null : [.. machines.SelectMany(static machine => machine.SteamIndexList)];
    }

    // --- triggers --------------------------------------------------------------

    public List<TriggerData>? GetTriggerData(int index) => _targetStageData?.trigger_Dic.GetValueOrDefault(index);

    /// <summary>Goal blocks leave the board here.</summary>
    public bool IsEndPoint(int index) => _endPointList.Contains(index);
}
