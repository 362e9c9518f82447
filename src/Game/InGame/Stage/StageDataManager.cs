using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>Loads stages into a catalogue for each world, selects the one to be played, and answers what the board asks about it.</summary>
public sealed partial class StageDataManager
{
    public static StageDataManager it => SingletonController.Get<StageDataManager>();

    Dictionary<int, LocalStageData> _stageDic_s1 = [],
        _stageDic_s2 = [];
    LocalStageData? _targetStageData;

    /// <summary>The player's record of the stage; its mission, turns and scores go before those of the file.</summary>
    public Stage? LocalStage { get; private set; }

    // --- the catalogues ------------------------------------------------------

    public Dictionary<int, LocalStageData> currentStageDic
    {
        get => GetCurrentStageDic();
        set
        {
            if (GetWorldType() == EWorldType.SPACE)
                _stageDic_s2 = value;
            else
                _stageDic_s1 = value;
        }
    }

    public Dictionary<int, LocalStageData> GetCurrentStageDic() => GetStageDic(GetWorldType());

    public Dictionary<int, LocalStageData> GetStageDic(EWorldType world) =>
        world == EWorldType.SPACE ? _stageDic_s2 : _stageDic_s1;

    public EWorldType GetWorldType() =>
        (EWorldType)GeneralDataManager.it.currentWorldMapType switch
        {
            EWorldType.ISLAND => EWorldType.ISLAND,
            EWorldType.SPACE => EWorldType.SPACE,
            _ => EWorldType.UNKNOWN,
        };

    /// <summary>Empties both catalogues, and every stage in them.</summary>
    public void Clear()
    {
        foreach (var stage in _stageDic_s1.Values.Concat(_stageDic_s2.Values))
            stage.ClearData();
        _stageDic_s1.Clear();
        _stageDic_s2.Clear();
    }

    void AddStage(LocalStageData stage, EWorldType world)
    {
        if (!GetStageDic(world).TryAdd(stage.index, stage))
            KzmDebug.Log($"({world} {stage.index}) stage already in _stageDic");
    }

    // --- loading -------------------------------------------------------------

    /// <summary>Loads a stage and selects it. False when there is none that can be played: the log names it and says why, and the stage before stays.</summary>
    public bool LoadStageData(int stageId, EWorldType world)
    {
        var worldBefore = GeneralDataManager.it.currentWorldMapType;
        try
        {
            GeneralDataManager.it.currentWorldMapType = (int)world;
            LoadZemvora2LegacyData(stageId, world);
            SelectStage(stageId);
            return true;
        }
        catch (Exception error) when (error is FormatException or IOException or KeyNotFoundException)
        {
            GeneralDataManager.it.currentWorldMapType = worldBefore;
            Log.Exception(error, $"Stage {stageId} of world {world} can't be loaded");
            return false;
        }
    }

    public void LoadZemvora2LegacyData(int stageIndex, EWorldType world)
    {
        var text = MapDataManager.Instance.GetMapData(world, stageIndex);
        if (ExtensionMethod.IsNullOrEmpty(text))
        {
            Log.Error($"[StageDataManager] invalid map data!!! world : {world}, stage : {stageIndex}");
            return;
        }
        if (ReadStage(text, isCompressed: false, world) is not { } stage)
            return;
        if (stage.index != stageIndex)
            throw new FormatException($"Its place in the file holds stage {stage.index}");
        KeepStage(stage, world);
    }

    /// <summary>
    /// Reads the text of a stage into its world's catalogue and gives its number; -1 when it belongs to the other world.
    /// A <see cref="FormatException"/> says what is wrong with a text, and then nothing has changed.
    /// </summary>
    public int ParseZemvora2LegacyData(string text, bool isCompressed, EWorldType world)
    {
        if (ReadStage(text, isCompressed, world) is not { } stage)
            return -1;
        KeepStage(stage, world);
        return stage.index;
    }

    static LocalStageData? ReadStage(string text, bool isCompressed, EWorldType world)
    {
        var stage = new LocalStageData();
        stage.BindZemvora2LecacyData(ReadDocument(text, isCompressed)["stages"]["stage"]);
        if (stage.worldType == world)
            return stage;
        Log.Error("invalid world type.");
        return null;
    }

    /// <summary>Only the test scene gathers stages; elsewhere the catalogues hold the last one.</summary>
    void KeepStage(LocalStageData stage, EWorldType world)
    {
        if (!ExtensionMethod.IsIGMTScene())
            Clear();
        AddStage(stage, world);
    }

    // --- selection -----------------------------------------------------------

    /// <summary>Selects a stage of the current world's catalogue.</summary>
    public void SelectStage(int stageIndex)
    {
        if (!currentStageDic.TryGetValue(stageIndex, out var stage))
            throw new KeyNotFoundException($"Stage {stageIndex} of world {GetWorldType()} is not loaded");
        _targetStageData = stage;
        if (!ExtensionMethod.IsIGMTScene())
            LocalStage = GetLocalStageInfo(stageIndex);
        SetStageInfo();
    }

    public Stage? GetLocalStageInfo(int stageNumber) =>
        StageManager.Instance.GetStage(GeneralDataManager.it.currentWorldMapType, stageNumber);

    /// <summary>Makes the selected stage ready for play.</summary>
    public void SetStageInfo()
    {
        var stage = _targetStageData ?? throw new InvalidOperationException("No stage is selected");
        EConfig.Screen.SetBoardSize(stage.boardSize_h, stage.boardSize_v);
        CopyCells(stage);

        GameInfo.BLOCK_KIND.Clear();
        GameInfo.BLOCK_KIND.AddRange(
            Enumerable.Range(1, stage.blockKind.Count).Select(static kind => (ECharacterType)kind)
        );
        var turns = LocalStage is { Turn: > 0 } player ? player.Turn : stage.turnLimit;
        GameInfo.INDEX_TOTAL_TURN = GameInfo.INDEX_REMAIN_TURN = turns;
        GameInfo.ResetForStage();
    }

    // --- the stage -----------------------------------------------------------

    public LocalStageData? GetStage() => _targetStageData;

    public int GetStageIndex() => _targetStageData?.index ?? 0;

    public EMainGoalType GetMissionType() => _targetStageData?.goalInfo.MainGoal ?? EMainGoalType.GOAL_NONE;

    public List<List<int>> GetWaterwayPathLists() => _targetStageData?.GetWaterwayMovePaths() ?? [];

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
        var parts = text.Split(',', ':');
        first = parts[0].ToInt();
        if (parts.Length > 1)
            second = parts[1].ToInt();
        if (parts.Length > 2)
            third = parts[2].ToInt();
    }

    /// <summary>The stars that a score earns.</summary>
    public int GetStartCount(int score) => GetGoalInfo()?.GetStarCount(score) ?? 0;
}
