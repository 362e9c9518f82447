namespace Zemvora2;

/// <summary>The root of the in-game scene: takes over the stage that was chosen, builds the session with all that is around it, and knows the ways out.</summary>
public sealed class GameManager : Behaviour
{
    /// <summary>Which stage to play, and how; whoever opens the in-game scene sets it.</summary>
    public sealed class OpenParam
    {
        public ESceneType PreSceneType { get; init; }
        public EWorldType WorldType { get; init; } = EWorldType.SPACE;

        /// <summary>1 for the island, 2 for space.</summary>
        public int SeasonId { get; init; } = 1;
        public int StageId { get; init; } = 1;

        /// <summary>The boosters chosen before the stage.</summary>
        public IReadOnlyList<UsingItemInfo> ItemInfos { get; init; } = [];
    }

    /// <summary>Half the height that the camera shows at least.</summary>
    const float LeastHalfHeight = 480;

    /// <summary>Half the width that it shows at least.</summary>
    const float LeastHalfWidth = 288;

    const float BackgroundDepth = 100;
    const float CurtainSeconds = 0.2f;

    static OpenParam? s_openParam;

    static GameManager() => App.Resetting += static () => s_openParam = null;

    public GameEngine gameEngine { get; private set; } = null!;
    public Camera? IGCamera { get; private set; }
    public InGameSupportFriend? inGameSupportFriend { get; private set; }
    public InGameTutorial? inGameTutorial { get; private set; }
    public InGameLastBliv? inGameLastBliv { get; private set; }

    // The bars are there when a camera shows them.
    public InGameTopUI? inGameTopUI { get; private set; }
    public InGameBottomUI? inGameBottomUI { get; private set; }
    public InGameExtraItemUI? inGameExtraItemUI { get; private set; }

    public static void SetOpenParam(OpenParam? openParam) => s_openParam = openParam;

    public static EWorldType GetCurrWorldType() => s_openParam?.WorldType ?? EWorldType.UNKNOWN;

    public static int GetCurrStage() => s_openParam?.StageId ?? 0;

    /// <summary>A popup is open, so touches are not for the board.</summary>
    public bool IsPopupShown => PopupManager.Instance.IsShowing() || SystemPopupManager.Instance.IsShowing();

    protected override void OnCreate()
    {
        gameEngine = new SceneObject("GameEngine", Object).Add<GameEngine>();
        gameEngine.gameManager = this;
        if (s_openParam is null)
            return;
        GeneralDataManager.it.currentWorldMapType = (int)s_openParam.WorldType;
        GeneralDataManager.it.lastPlayedStageIdx = s_openParam.StageId;
        Zemvora2Analytics.CreateRetentionLog(KzmVYQAnalytics.EventName.RTAPPPLY).SendLog();
        SimpleLoading.Reveal(CurtainSeconds);
        SetCamera(Camera.Main);
        EnterIngame();
    }

    public void SetCamera(Camera? camera)
    {
        IGCamera = camera;
        if (camera is not null)
            camera.HalfHeight = Math.Max(LeastHalfHeight, LeastHalfWidth * Camera.Frame.Y / Camera.Frame.X);
    }

    /// <summary>From the pointer's place in the frame to the board's world.</summary>
    public Vector2 ToWorld(Vector2 frame) => IGCamera?.ToWorld(frame) ?? frame;

    void EnterIngame()
    {
        gameEngine.SetGame(s_openParam!);
        if (IGCamera is not null)
            InitInGameUI();
        InitInGameBG();
        inGameLastBliv = new SceneObject("InGameLastBliv", Object)
        {
            Position2 = EConfig.Screen.CENTER_POS,
        }.Add<InGameLastBliv>();
        inGameLastBliv.GameEngine = gameEngine;
        Run(gameEngine.StartGame());
    }

    void InitInGameUI()
    {
        var hud = Layout.Create<InGameHudUI>(Object);
        hud.Get<Canvas>()!.Camera = IGCamera;
        (inGameTopUI, inGameBottomUI, inGameExtraItemUI) = (hud.topUI, hud.bottomUI, hud.extraItemUI);
        inGameTopUI.Init(this);
        inGameBottomUI.Init(this);
        inGameExtraItemUI.Init(this);
        gameEngine.gameEffector.Targets = inGameTopUI;
    }

    void InitInGameBG()
    {
        if (Assets.Find<SpriteSet>("stage_background") is not { } pictures)
            return;
        var hasBlackHole = gameEngine.StageData.GetStage()!.blackHoleInfo.isBlackHoleWorking;
        var frame =
            GetCurrWorldType() == EWorldType.SPACE
                ? GameInfo.IsQepEnable()
                    ? 4
                    : hasBlackHole
                        ? 3
                        : 2
                : GameInfo.IsQepEnable()
                    ? 1
                    : 0;
        new SceneObject("Background", Object) { Position = new(EConfig.Screen.CENTER_POS, BackgroundDepth) }.Add(
            new SpriteView { Sprite = pictures.Sprites[frame] }
        );
    }

    public void RefreshItemCount()
    {
        inGameBottomUI?.RefreshItemCount();
        inGameExtraItemUI?.RefreshItemCount();
    }

    /// <summary>Tells the goal and counts the player in.</summary>
    public IEnumerator Co_ShowGoal()
    {
        if (IGCamera is null)
            yield break;
        yield return Co_Show<PopupMissionNotice>(isAnimated: true);
        yield return Co_Show<PopupReadyGo>(isAnimated: false);
        inGameExtraItemUI?.DisplayShuffleButton();
    }

    /// <summary>Shows a popup until it has closed.</summary>
    static IEnumerator Co_Show<T>(bool isAnimated)
        where T : KzmPopup
    {
        var closed = new WaitForSignal();
        PopupManager.Instance.Show<T>(closedCallback: _ => closed.Signal(), inIsEnableOpenAnimation: isAnimated);
        yield return closed.Wait();
    }

    /// <summary>Starts the stage's tutorial; false when it has none.</summary>
    public bool StartTutorial() => false;

    /// <summary>Says that the board is shuffled because no move is left.</summary>
    public void TellShuffle()
    {
        if (IGCamera is not null)
            PopupManager.Instance.Show<PopupUseShuffleItem>(
                param: new() { [PopupUseShuffleItem.INSTANT] = true },
                inIsEnableOpenAnimation: false
            );
    }

    /// <summary>Says that no shuffle gives a move any more.</summary>
    public void ShowStageFailNotice()
    {
        if (IGCamera is not null)
            PopupManager.Instance.Show<PopupStageFailInGame>(static popup => popup.SetInfo(GetCurrStage()));
    }

    /// <summary>Ends the stage. isCheckException: nothing happens when it has already ended.</summary>
    public void ExitGame(GameResult? gameResult, bool isClear, bool isUpdate, bool isCheckException)
    {
        if (isCheckException && (GameEngine.IS_CLEARED || !gameEngine.IsEnabled))
            return;
        gameResult ??= gameEngine.MakeGameResult(isClear);
        if (!isClear && !isUpdate)
            gameResult.Set(GameResult.EKey.ClearType, (int)EStageClearType.Out);
        gameEngine.IsEnabled = false;
        IngameExitHelper.Exit(this, gameResult, isClear, isUpdate);
    }

    /// <summary>The stage can't go on. The player hears of it and leaves; the log says what it was.</summary>
    public void BreakOff()
    {
        SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", "ALERT_STAGE_BROKEN");
        ExitGame(null, isClear: false, isUpdate: false, isCheckException: true);
    }

    public void ClearGame()
    {
        gameEngine.Clear();
        inGameTopUI?.Object.Parent!.Destroy();
        (inGameTopUI, inGameBottomUI, inGameExtraItemUI) = (null, null, null);
    }

    /// <summary>Leads back to the choice of boosters. Whoever closes that leaves the stage for good.</summary>
    public void RestartGame()
    {
        var result = gameEngine.MakeGameResult(false);
        ClearGame();
        PopupManager.Instance.Clear();
        if (StartOptions.Current.Stage.Length > 0)
            InGameScene.Open(GetCurrStage());
        else
            PopupManager.Instance.Show<PopupStageReady>(
                closedCallback: _ => ExitGame(result, isClear: false, isUpdate: false, isCheckException: false),
                param: KZMCommon.Hash(
                    PopupStageReady.PARAM_KEY_SEASON,
                    s_openParam!.SeasonId,
                    PopupStageReady.PARAM_KEY_STAGE_ID,
                    GetCurrStage()
                )
            );
    }
}
