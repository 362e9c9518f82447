using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>
/// Holds the stage that is played: it loads and selects it, keeps working copies of its floor and obstacles that play may change,
/// and answers what the board asks about it.
/// </summary>
public sealed class StageDataManager
{
    public static StageDataManager it { get; } = new();

    LocalStageData? _targetStageData;
    readonly Dictionary<int, List<BoardData>> _board_dic = [];
    readonly Dictionary<int, List<ObstacleData>> _obstacle_multiInfo = [];
    readonly HashSet<int> _endPointList = [];

    /// <summary>The player's record of the stage; its mission, turns and scores go before those of the file.</summary>
    public Stage? LocalStage { get; private set; }

    // --- loading ------------------------------------------------------------

    /// <summary>Loads a stage and selects it. False when there is none that can be played: the log names it and says why, and the stage before stays.</summary>
    public bool LoadStageData(int stageId, EWorldType world)
    {
        try
        {
            LoadStageText(MapDataManager.Instance.GetMapData(world, stageId), stageId, world);
            return true;
        }
        catch (Exception error) when (error is FormatException or IOException or KeyNotFoundException)
        {
            Log.Exception(error, $"Stage {stageId} of world {world} can't be loaded");
            return false;
        }
    }

    /// <summary>Reads a stage from its text and selects it; throws a <see cref="FormatException"/> that says what is wrong with it, and then changes nothing.</summary>
    public void LoadStageText(string text, int stageId, EWorldType world)
    {
        var record = JsonNode.Parse(text)["stages"]["stage"];
        if (!record.IsObject)
            throw new FormatException("The text holds no stage");
        var stage = LocalStageData.Read(record);
        if (stage.worldType != world)
            throw new FormatException($"It belongs to world {stage.worldType}");
        if (stage.index != stageId)
            throw new FormatException($"It is stage {stage.index}");
        GeneralDataManager.it.currentWorldMapType = (int)world;
        SelectStage(stage);
    }

    void SelectStage(LocalStageData stage)
    {
        _targetStageData = stage;
        LocalStage = GetLocalStageInfo(stage.index);
        SetStageInfo(stage);
    }

    public Stage? GetLocalStageInfo(int stageNumber) =>
        StageManager.Instance.GetStage(GeneralDataManager.it.currentWorldMapType, stageNumber);

    void SetStageInfo(LocalStageData stage)
    {
        EConfig.Screen.SetBoardSize(stage.boardSize_h, stage.boardSize_v);

        _obstacle_multiInfo.Clear();
        foreach (var (cell, obstacles) in stage.obstacle_Dic)
            _obstacle_multiInfo[cell] = [.. obstacles.Select(obstacle => obstacle.Clone<ObstacleData>()!)];
        _board_dic.Clear();
        foreach (var tile in stage.boardList)
            BoardDatasOf(tile.index).Add(tile.Clone<BoardData>()!);
        _endPointList.Clear();
        foreach (var trigger in stage.trigger_Dic.Values.SelectMany(here => here))
            if (trigger.Kind == ETriggerType.END_POINT_ENERGY)
                _endPointList.Add(trigger.index);

        GameInfo.BLOCK_KIND.Clear();
        GameInfo.BLOCK_KIND.AddRange(stage.blockKind);
        GameInfo.INDEX_TOTAL_TURN = GameInfo.INDEX_REMAIN_TURN = LocalStage is { Turn: > 0 } player
            ? player.Turn
            : stage.turnLimit;
        GameInfo.ResetForStage();
    }

    // --- the stage -----------------------------------------------------------

    public LocalStageData? GetStage() => _targetStageData;

    public int GetStageIndex() => _targetStageData?.index ?? 0;

    public EMainGoalType GetMissionType() => _targetStageData?.goalInfo.MainGoal ?? EMainGoalType.GOAL_NONE;

    public IReadOnlyList<List<int>> GetWaterwayPathLists() => _targetStageData?.WaterwayMovePaths ?? [];

    public IReadOnlyList<IceCreatorData> IceCreatorData => _targetStageData?.IceCreatorDatas ?? [];

    /// <summary>The goal, with what the player's record says of it.</summary>
    public GoalPatternInfo? GetGoalInfo()
    {
        if (_targetStageData?.goalInfo is not { } goal)
            return null;
        if (LocalStage is not { } player)
            return goal;

        if (player.MissionId > 0)
            (goal.gMainType, goal.gGoalCount) = (player.MissionId, player.MissionCount);
        Override(player.SubMissionIds, ref goal.gSubMission1, ref goal.gSubMission2, ref goal.gSubMission3);
        Override(player.SubMissionCounts, ref goal.gSubCount1, ref goal.gSubCount2, ref goal.gSubCount3);
        Override(player.StarScores, ref goal.gScore_Star1, ref goal.gScore_Star2, ref goal.gScore_Star3);
        return goal;
    }

    static void Override(string text, ref int first, ref int second, ref int third)
    {
        if (ExtensionMethod.IsNullOrEmpty(text))
            return;
        var parts = text.Split(',');
        first = parts[0].ToInt();
        if (parts.Length > 1)
            second = parts[1].ToInt();
        if (parts.Length > 2)
            third = parts[2].ToInt();
    }

    /// <summary>The stars that a score earns.</summary>
    public int GetStartCount(int score) => GetGoalInfo()?.GetStarCount(score) ?? 0;

    // --- cells -----------------------------------------------------------------

    /// <summary>Whether a cell belongs to the playing field; one outside the board answers checkOutside.</summary>
    public bool IsStageExist(int index, bool checkOutside)
    {
        if (!BlockBoard.IsVaildArea(index))
            return checkOutside;
        if (!_board_dic.TryGetValue(index, out var tiles))
            return true;
        foreach (var tile in tiles)
            if (tile.Kind == EBoardType.NOT_EXIST)
                return false;
        return true;
    }

    public List<BoardData>? GetBoardDatas(int index) => _board_dic.GetValueOrDefault(index);

    public List<ObstacleData>? GetObstacleData(int index) => _obstacle_multiInfo.GetValueOrDefault(index);

    public IEnumerable<T> GetObstacleData<T>()
        where T : ObstacleData => _obstacle_multiInfo.Values.SelectMany(here => here).OfType<T>();

    /// <summary>The cells that steam covers from the start; none when the stage has no steam machine.</summary>
    public List<int> GetSteamIndexList() =>
        [
            .. GetObstacleData<InGame.Data.Obstacles.SteamMachineData>()
                .SelectMany(static machine => machine.SteamIndexList),
        ];

    public List<TriggerData>? GetTriggerData(int index) => _targetStageData?.trigger_Dic.GetValueOrDefault(index);

    /// <summary>Goal blocks leave the board here.</summary>
    public bool IsEndPoint(int index) => _endPointList.Contains(index);

    /// <summary>Lays a new tile on a cell.</summary>
    public T CreateData<T>(int index, EBoardType type)
        where T : BoardData, new()
    {
        var tile = new T { index = index, type = (int)type };
        BoardDatasOf(index).Add(tile);
        return tile;
    }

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
}
