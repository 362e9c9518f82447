using Zemvora2.InGame;
using Zemvora2.InGame.Layer;

namespace Zemvora2;

/// <summary>
/// One played stage: it builds the board and its layers, opens play, drives the turn and the touch each frame, and takes everything down.
/// The board, the handlers, the effects and the items reach each other through it.
/// </summary>
public sealed partial class GameEngine : Behaviour
{
    // The layers lie one before the other, the blocks between floor and obstacles.
    const float BlockDepth = -20,
        ObstacleDepth = -30,
        EffectDepth = -60;

    /// <summary>Sequences whose failure would leave the turn waiting for ever.</summary>
    readonly List<Step> _turnSteps = [];
    GameManager.OpenParam _openParam = new();
    int _oldScore,
        _oldStarCount;
    GameContinueController _gameContinueController = null!;

    /// <summary>The stage has been cleared away; effects that are still on their way end without a word.</summary>
    public static bool IS_CLEARED { get; private set; } = true;

    /// <summary>Two random blocks were swapped and their sequence plays.</summary>
    public static bool IS_RANDOM_RANDOM { get; set; }

    /// <summary>A map tool is building the board.</summary>
    public static bool isMapSetting { get; set; }

    public GameManager? gameManager { get; set; }
    public GameEffectController gameEffector { get; private set; } = null!;
    public InGameAnimationController animController { get; private set; } = null!;
    public BoardLayer boardLayer { get; private set; } = null!;
    public ObstacleLayer obstacleLayer { get; private set; } = null!;
    public TriggerLayer triggerLayer { get; private set; } = null!;
    public OthersLayer OthersLayer { get; private set; } = null!;

    /// <summary>Holds the blocks.</summary>
    public SceneObject blockLayer { get; private set; } = null!;

    /// <summary>Holds the blocks that wait to be used again.</summary>
    public SceneObject blockObjectPool { get; private set; } = null!;

    // These live from SetGame to Clear.
    public BlockBoard? blockBoard { get; private set; }
    public GameFlowController? gameFlowController { get; private set; }
    public InGameScoreController? inGameScoreController { get; private set; }
    public ObjectCreationHelper? objectCreationHelper { get; private set; }
    public MissionController? MissionController { get; private set; }
    public PassiveItemController? PassiveItemController { get; private set; }
    public ActiveItemController? ActiveItemController { get; private set; }
    public StageDataManager StageData => StageDataManager.it;

    /// <summary>Play has opened.</summary>
    public bool IS_TOUCHABLE { get; set; }

    /// <summary>A turn or an item is being played out; touches on the board are ignored.</summary>
    public bool IS_RUNNING { get; set; }
    public bool IS_SWAPING { get; private set; }

    protected override void OnCreate()
    {
        GameInfo.BACK_BUTTON_ENABLE = false;
        boardLayer = AddLayer<BoardLayer>("BoardLayer", 0);
        blockLayer = new("BlockLayer", Object) { Depth = BlockDepth };
        blockObjectPool = new("BlockObjectPool", Object);
        obstacleLayer = AddLayer<ObstacleLayer>("ObstacleLayer", ObstacleDepth);
        triggerLayer = AddLayer<TriggerLayer>("TriggerLayer", ObstacleDepth);
        OthersLayer = AddLayer<OthersLayer>("OthersLayer", ObstacleDepth);
        gameEffector = AddLayer<GameEffectController>("GameEffectController", EffectDepth);
        gameEffector.gameEngine = this;
        animController = AddLayer<InGameAnimationController>("InGameAnimationController", 0);
    }

    T AddLayer<T>(string name, float depth)
        where T : Behaviour, new() => new SceneObject(name, Object) { Depth = depth }.Add<T>();

    /// <summary>Builds the selected stage. Without one no board is made, and play never opens.</summary>
    public void SetGame(GameManager.OpenParam openParam)
    {
        IS_CLEARED = IS_RANDOM_RANDOM = false;
        _openParam = openParam;
        GeneralDataManager.it.gamePlayTime = 0;
        var best = ExtensionMethod.IsIGMTScene()
            ? null
            : StageManager.Instance.GetStage(openParam.SeasonId, openParam.StageId);
        (_oldScore, _oldStarCount) = (best?.Score ?? 0, best?.StarCount ?? 0);
        PassiveItemController = new() { GameEngine = this };
        PassiveItemController.SetRunningPassiveItems(openParam.ItemInfos);
        if (StageData.GetStage() is not { } stage)
        {
            Log.Error("No stage is selected");
            return;
        }

        gameFlowController = new(this);
        GameInfo.TEST_MODE = openParam.PreSceneType == ESceneType.None;
        ChooseQepMode();
        FindLesson();

        blockBoard = new(this);
        blockBoard.SetHintMode(HintFinder.EFindMode.ALL);
        blockBoard.SetBlockBoard();
        blockBoard.LightningHandler?.SetStaticPriority();
        boardLayer.Init(this);
        boardLayer.CreateBoards();
        obstacleLayer.Init(this);
        obstacleLayer.CreateObstacles();
        obstacleLayer.CreateObstacleHandlerForMission(StageData.GetGoalInfo()!);
        OthersLayer.Init(this);
        triggerLayer.Init(this);
        triggerLayer.CreateTriggers();
        blockBoard.SetWarpTriggerInfo();
        foreach (var block in blockBoard.blocksData)
            block?.SetBlockState(obstacleLayer.IsExist(block.Index) ? EBlockState.CATCH : EBlockState.NORMAL);
        blockBoard.SetBlockPriority();
        stage.blockCreationInfo.SetBlockBoard(blockBoard);

        IGResourceManager.it.LoadResources();
        animController.gameEngine = this;
        animController.Initialize();
        gameFlowController.RegistSubscriber(obstacleLayer);
        gameFlowController.RegistSubscriber(boardLayer);
        gameFlowController.RegistSubscriber(OthersLayer);

        ActiveItemController = new() { GameEngine = this };
        MissionController = new(this);
        _gameContinueController = new(this);
        objectCreationHelper = new(this);
        inGameScoreController = new(this);
        _madeSpecialBlockDic.Clear();
        gameEffector.PreloadResources();
    }

    void ChooseQepMode()
    {
        if (StageData.LocalStage is not { } stage)
        {
            GameInfo.QEP_BLOCK_TYPE = gameManager?.enableQepMode == true ? ECharacterType.VANU : ECharacterType.NONE;
            return;
        }
        gameManager?.enableQepMode = stage.IsQepStage;
        GameInfo.QEP_BLOCK_TYPE = stage.IsQepStage
            ? (ECharacterType)stage.GetQepReplaceBlockType()
            : ECharacterType.NONE;
    }

    protected override void OnFrame()
    {
        if (IS_CLEARED)
            return;
        GeneralDataManager.it.gamePlayTime += Time.Delta;
        if (_turnSteps.Exists(static step => step.Error is not null))
        {
            BreakOff();
            return;
        }
        _turnSteps.RemoveAll(static step => step.IsDone);
        if (!IS_TOUCHABLE)
            return;
        try
        {
            CheckGameFlow();
        }
        catch (Exception error)
        {
            Log.Exception(error, "A step of the turn failed");
            BreakOff();
            return;
        }
        if (!IS_RUNNING)
            CheckTouch();
    }

    /// <summary>Runs the turn's next step, if one waits.</summary>
    public void CheckGameFlow() => gameFlowController?.UpdateProcess();

    /// <summary>Runs a sequence on which the turn depends.</summary>
    public Step RunTurn(IEnumerator sequence, Behaviour? owner = null)
    {
        var step = (owner ?? this).Run(sequence);
        if (!step.IsDone || step.Error is not null)
            _turnSteps.Add(step);
        return step;
    }

    /// <summary>A failed turn would never end; the stage ends instead.</summary>
    void BreakOff()
    {
        _turnSteps.Clear();
        gameManager?.BreakOff();
    }

    public void ResetBlockScale()
    {
        foreach (var block in blockBoard?.blocksData ?? [])
            block?.Object.SetScale(1);
    }

    /// <summary>Frees the board, and puts it and its effects back in their place.</summary>
    public void SetGameEngineDefault()
    {
        IS_RUNNING = false;
        Object.Position2 = gameEffector.Object.Position2 = Vector2.Zero;
    }

    /// <summary>Takes the stage down. Whatever is still on its way finds nothing left to touch.</summary>
    public void Clear()
    {
        if (IS_CLEARED)
            return;
        IS_CLEARED = true;
        IS_TOUCHABLE = IS_RUNNING = IS_SWAPING = _isForceEnd = false;
        StopHintEffect();
        StopSteps();
        Tween.KillTree(Object);

        gameEffector.StopSteps();
        gameEffector.Clear();
        blockBoard?.Clear();
        boardLayer.StopSteps();
        boardLayer.Clear();
        obstacleLayer.StopSteps();
        obstacleLayer.Clear();
        triggerLayer.StopSteps();
        triggerLayer.Clear();
        OthersLayer.StopSteps();
        OthersLayer.Clear();
        animController.StopSteps();
        gameFlowController?.Clear();
        MissionController?.Clear();
        ActiveItemController?.Clear();
        PassiveItemController?.Clear();

        (blockBoard, gameFlowController, inGameScoreController, objectCreationHelper) = (null, null, null, null);
        (MissionController, ActiveItemController, PassiveItemController) = (null, null, null);
        _clickedBlockIndices.Clear();
        _turnSteps.Clear();
        ClearActionFlag();
        _srcIndex = _dstIndex = -1;
        ResetSelectedIndex();
    }

    protected override void OnDestroy() => Clear();
}
