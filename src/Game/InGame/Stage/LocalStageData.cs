namespace Zemvora2;

/// <summary>One stage as its file describes it. Play changes only copies of it.</summary>
public sealed partial class LocalStageData
{
    const int UsualSide = 9,
        UsualTurns = 45;

    public EWorldType worldType { get; private set; }
    public int index { get; set; }
    public int boardSize_h { get; private set; } = UsualSide;
    public int boardSize_v { get; private set; } = UsualSide;
    public int turnLimit { get; private set; } = UsualTurns;

    /// <summary>The colours in play.</summary>
    public List<ECharacterType> blockKind { get; } = [];

    /// <summary>For tools. Stage files leave it at 0: <see cref="goalInfo"/> has the further goals themselves.</summary>
    public int subMissionCount { get; set; }
    public GoalPatternInfo goalInfo { get; } = new();
    public BlockCreationInfo blockCreationInfo { get; } = new();
    public BlackHoleInfo blackHoleInfo { get; } = new();
    public WarpGroupInfo warpGroupInfo { get; } = new();
    public HiddenCarrotInfo hiddenCarrotInfo { get; } = new();

    /// <summary>For tools, like <see cref="layer_obstacle"/>. Stage files fill <see cref="boardList"/> and <see cref="obstacle_Dic"/> instead.</summary>
    public List<int> layer_board { get; } = [];

    /// <summary>The code of the tile hidden under each cell; 0 for none.</summary>
    public List<int> layer_hidden_board { get; } = [];
    public List<int> layer_obstacle { get; } = [];

    /// <summary>One record for each cell in order, then the tiles of carpets.</summary>
    public List<BoardData> boardList { get; } = [];
    public Dictionary<int, BlockData> block_Dic { get; } = [];
    public Dictionary<int, List<ObstacleData>> obstacle_Dic { get; } = [];
    public Dictionary<int, List<TriggerData>> trigger_Dic { get; } = [];

    /// <summary>The cells of each ring of water or belts, with commas, in the order in which it runs.</summary>
    public List<string> waterwayMovePathList { get; } = [];
    public List<IceCreatorData> IceCreatorDatas { get; set; } = [];

    /// <summary>The rule for new kidnap capsules.</summary>
    public (int term, int count)? KidnapCapsuleData { get; private set; }

    public List<int> GetWaterwayMovePath(int number)
    {
        List<int> cells = [];
        foreach (var part in waterwayMovePathList[number].Split(','))
        {
            if (int.TryParse(part, out var cell))
                cells.Add(cell);
            else
                KzmDebug.Log($"{part} is not number!!!!!!!!!!!!!!!!!!!!!");
        }
        return cells;
    }

    public List<List<int>> GetWaterwayMovePaths() =>
        [.. Enumerable.Range(0, waterwayMovePathList.Count).Select(GetWaterwayMovePath)];

    /// <summary>Forgets the board; goal, rules and paths stay.</summary>
    public void ClearData()
    {
        blockKind.Clear();
        obstacle_Dic.Clear();
        trigger_Dic.Clear();
        boardList.Clear();
        block_Dic.Clear();
        index = subMissionCount = 0;
        boardSize_h = boardSize_v = UsualSide;
        turnLimit = UsualTurns;
    }

    static void AddTo<T>(Dictionary<int, List<T>> cells, T record)
        where T : BaseData
    {
        if (!cells.TryGetValue(record.index, out var here))
            cells[record.index] = here = [];
        here.Add(record);
    }
}
