namespace Zemvora2;

/// <summary>One stage as its file describes it. Play changes only copies of it.</summary>
public sealed partial class LocalStageData
{
    public EWorldType worldType { get; private set; }
    public int index { get; private set; }
    public int boardSize_h { get; private set; }
    public int boardSize_v { get; private set; }
    public int turnLimit { get; private set; }

    /// <summary>The colours in play.</summary>
    public List<ECharacterType> blockKind { get; } = [];

    public GoalPatternInfo goalInfo { get; } = new();
    public BlockCreationInfo blockCreationInfo { get; } = new();
    public BlackHoleInfo blackHoleInfo { get; } = new();
    public WarpGroupInfo warpGroupInfo { get; } = new();
    public HiddenCarrotInfo hiddenCarrotInfo { get; } = new();

    public Dictionary<int, BlockData> block_Dic { get; } = [];

    /// <summary>One record for each cell in order, then those that obstacles bring with them.</summary>
    public List<BoardData> boardList { get; } = [];

    /// <summary>The code of the tile hidden under each cell; 0 for none.</summary>
    public List<int> layer_hidden_board { get; private set; } = [];
    public Dictionary<int, List<ObstacleData>> obstacle_Dic { get; } = [];
    public Dictionary<int, List<TriggerData>> trigger_Dic { get; } = [];

    /// <summary>The cells of each waterway, in the order in which it flows.</summary>
    public List<List<int>> WaterwayMovePaths { get; } = [];
    public List<IceCreatorData> IceCreatorDatas { get; } = [];

    /// <summary>After how many turns capsules come, and how many.</summary>
    public (int term, int count)? KidnapCapsuleData { get; private set; }
}
