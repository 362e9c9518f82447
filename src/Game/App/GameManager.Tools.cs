namespace Zemvora2;

// For developers: the scene opened without a chosen stage, and the map tool's scene.
partial class GameManager
{
    // The stage of a start without a chosen one.
    public int testStageNum { get; set; } = 1;
    public EWorldType worldType { get; set; } = EWorldType.ISLAND;

    /// <summary>A stage that the player's worlds don't know is played with qep blocks.</summary>
    public bool enableQepMode { get; set; }

    public static bool HasOpenParam => s_openParam is not null;

    public void ChangeMode() => GameInfo.TEST_MODE = !GameInfo.TEST_MODE;

    public bool OnActivateItem(int inId) => false;

    /// <summary>Plays the test stage; <see cref="GuestStart"/> has brought up what a stage needs.</summary>
    public void StartDirectly()
    {
        s_openParam = new()
        {
            WorldType = worldType,
            StageId = testStageNum,
            SeasonId = (int)worldType,
        };
        if (!StageDataManager.it.LoadStageData(testStageNum, worldType))
            return; // the log says why
        SetCamera(Camera.Main);
        EnterIngame();
    }

    /// <summary>Plays the chosen stage from those that the map tool has loaded.</summary>
    public void InitGameByIGMT()
    {
        StageDataManager.it.SelectStage(s_openParam!.StageId);
        SetCamera(IGCamera);
        gameEngine.SetGame(s_openParam);
        InitInGameUI();
        InitInGameBG();
        InitLastBliv();
        Run(gameEngine.StartGame());
    }

    public void RefreshByMapTool()
    {
        DestroyBars();
        InitInGameUI();
        InitInGameBG();
    }
}
