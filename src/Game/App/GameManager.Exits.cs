namespace Zemvora2;

// The ways out of a stage.
partial class GameManager
{
    const double DarkSeconds = 0.25;

    Step? _gotoWorldMapCo;

    /// <summary>Ends the stage. isCheckException: nothing happens when it has already ended.</summary>
    public void ExitGame(GameResult? gameResult, bool isClear, bool isUpdate, bool isCheckException)
    {
        if (isCheckException && (GameEngine.IS_CLEARED || !gameEngine.IsEnabled))
            return;
        gameResult ??= gameEngine.MakeGameResult(isClear);
        if (ExtensionMethod.IsIGMTScene())
            return;
        if (!isClear && !isUpdate)
            gameResult.Set(GameResult.EKey.ClearType, (int)EStageClearType.Out);
        gameEngine.IsEnabled = false;
        IngameExitHelper.Instance.Exit(this, gameResult, s_openParam!.SeasonId, s_openParam.StageId, isClear, isUpdate);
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
        inGameTutorial?.Object.Destroy();
        inGameTutorial = null;
        DestroyBars();
    }

    void DestroyBars()
    {
        _bars?.Object.Destroy();
        _bars = null;
        (inGameTopUI, inGameBottomUI, inGameExtraItemUI) = (null, null, null);
    }

    /// <summary>Leads back to the choice of boosters. Whoever closes that leaves the stage for good.</summary>
    public void RestartGame()
    {
        if (StartOptions.Current.Stage.Length > 0)
        {
            gameEngine.IsEnabled = false;
            InGameScene.Open(GetCurrStage());
            return;
        }
        var result = gameEngine.MakeGameResult(false);
        ClearGame();
        PopupManager.Instance.Clear();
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

    /// <summary>Takes the stage down and leads to the map, without a word to the server.</summary>
    public void GotoWorldMap()
    {
        if (_gotoWorldMapCo is null)
            _gotoWorldMapCo = Run(Co_GotoWorldMap());
    }

    IEnumerator Co_GotoWorldMap()
    {
        SimpleLoading.Depart(CurtainSeconds);
        yield return Wait.Seconds(DarkSeconds);
        ClearGame();
        yield return KzmSceneManager.Instance.LoadSceneAsync(ESceneType.WorldMapScene);
    }

    public void ResumeGame()
    {
        if (gameEngine.IsEnabled)
            return;
        gameEngine.IsEnabled = true;
        gameEngine.ResetBlockScale();
    }

    protected override void OnDestroy() => IngameExitHelper.IS_TRYING_GOTO_WORLDMAP = false;
}
