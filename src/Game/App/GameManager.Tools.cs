namespace Zemvora2;

// For developers: the scene opened without a chosen stage, and the map tool's scene.
partial class GameManager
{
    /// <summary>The game whose stage files the editor works on.</summary>
    public enum EStageDataType
    {
        ZEMVORA2 = 1,
        ZEMVORA3 = 2,
    }

    // The editor's settings; play doesn't depend on them.
    public EStageDataType mapType { get; set; } = EStageDataType.ZEMVORA2;
    public EBlockType EDITOR_createBlockType { get; set; } = EBlockType.NORMAL;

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
