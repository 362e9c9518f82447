using static Zemvora2.GameResult;

namespace Zemvora2;

// A met mission ends with the bonus, a lost one with the offer to go on. Both lead to the result.
public sealed partial class GameEngine
{
    const float MapToolBonusSpeed = 10;

    /// <summary>The player skipped the bonus.</summary>
    bool _isForceEnd;

    public bool IsLastBlivRunning => gameManager?.inGameLastBliv?.IsLastBlivRunning == true;

    /// <summary>The goal is met; what follows is the bonus.</summary>
    public bool IsWon => gameFlowController?.isMissionComplete == true;

    /// <summary>The board waits for a move, and neither a lesson nor the end bonus leads.</summary>
    public bool AcceptsBarButtons =>
        !IS_CLEARED && IS_TOUCHABLE && !IS_RUNNING && !IsTutorialRunning() && !IsLastBlivRunning;

    /// <summary>Unlike <see cref="StageDataManager.GetStartCount"/>, it gives no star before those below it are earned.</summary>
    public int GetCurrStarCount()
    {
        var score = GameInfo.INDEX_SCORE;
        if (StageData.GetGoalInfo() is not { } goal || score < goal.gScore_Star1)
            return 0;
        if (score < goal.gScore_Star2)
            return 1;
        return score < goal.gScore_Star3 ? 2 : 3;
    }

    public GameResult MakeGameResult(bool forceSuccess)
    {
        var stars = GetCurrStarCount();
        var isClear = IsWon || forceSuccess;
        var clearType = isClear ? CompareWithBest(_oldScore, _oldStarCount, stars) : EStageClearType.Defeat;
        return new GameResult(_openParam.SeasonId, _openParam.StageId, (int)clearType, GameInfo.INDEX_SCORE, stars)
            .Set(EKey.IsFirstGameToday, false)
            .Set(EKey.RandomBlivCount, GetSpecialBlockMadeCount(EBlockType.SPECIAL_BLIV_RANDOM))
            .Set(
                EKey.StraightBlivCount,
                GetSpecialBlockMadeCount(EBlockType.SPECIAL_BLIV_STRIPE_H)
                    + GetSpecialBlockMadeCount(EBlockType.SPECIAL_BLIV_STRIPE_V)
            )
            .Set(EKey.CircleBlivCount, GetSpecialBlockMadeCount(EBlockType.SPECIAL_BLIV_CIRCLE))
            .Set(EKey.SpaceShipCount, GetSpecialBlockMadeCount(EBlockType.MATCHABLE_SPACESHIP))
            .Set(EKey.RemainingTurn, Math.Max(GameInfo.INDEX_REMAIN_TURN, GameInfo.INDEX_REMAIN_TURN_AT_CLEAR));
    }

    /// <summary>From here on the stage counts as won, with what a skipped bonus pays, even if the program ends during the bonus.</summary>
    void KeepWin()
    {
        if (gameManager is null || ExtensionMethod.IsIGMTScene() || StageData.GetGoalInfo() is not { } goal)
            return;
        var bonus = ReadSkipExtras() is { } extras ? ScoreOfSkippedBonus(extras, GameInfo.INDEX_REMAIN_TURN) : 0;
        var score = Math.Max(GameInfo.INDEX_SCORE, goal.gScore_Star1) + bonus;
        score += ScoreOnTop(score);
        var stars = goal.GetStarCount(score);
        var result = MakeGameResult(true)
            .Set(EKey.ClearType, (int)CompareWithBest(_oldScore, _oldStarCount, stars))
            .Set(EKey.Score, score)
            .Set(EKey.StarCount, stars);
        IngameExitHelper.Instance.KeepWin(result, _openParam.SeasonId, _openParam.StageId);
    }

    internal void FLOW_LAST_BLIV_STEP1()
    {
        if (_isForceEnd)
            return;
        if (SceneManager.Current.Name == nameof(GeneralDataManager.ESceneName.MapTool) && Time.Scale == 1)
            Time.Scale = MapToolBonusSpeed;
        OthersLayer.DisplayDestroyAnimation();
        gameManager!.inGameLastBliv!.StartLastBlivStep1();
    }

    internal void FLOW_END()
    {
        if (IS_CLEARED || !IsEnabled || gameManager is null)
            return;
        var result = MakeGameResult(_isForceEnd);
        if (IsWon || _isForceEnd)
            gameManager.ExitGame(result, isClear: true, isUpdate: true, isCheckException: true);
        else if (GameEventPopupController.Instance is not { } eventPopups)
            ShowContinuePopup();
        else
            eventPopups.ShowContinuePopup(
                result,
                (shown, goesOn) =>
                {
                    if (!shown || goesOn)
                        ShowContinuePopup();
                    else
                        Lose(result);
                }
            );
    }

    public void ShowContinuePopup() =>
        _gameContinueController.ShowPopup(goesOn =>
        {
            if (goesOn)
                gameFlowController?.AddFlow(EGameFlow.FLOW_CHECK_SHUFFLE);
            else
                Lose(null);
        });

    void Lose(GameResult? result)
    {
        if (MissionController?.IsKingMinionMission() == true)
            SoundManager.Instance.Play("laugh_king_bliv", Sounds);
        gameManager?.ExitGame(result, isClear: false, isUpdate: true, isCheckException: true);
    }

    /// <summary>Ends the bonus at once; what it would still have earned is added as one sum.</summary>
    public void SkipLastBliv()
    {
        _isForceEnd = true;
        if (ReadSkipExtras() is not { } extras)
        {
            KzmDebug.LogError("[ GameEngine ] SkipLastBliv() parsing error");
            FLOW_END();
            return;
        }
        var score = ScoreOfSkippedBonus(extras, GameInfo.LAST_BLIV_BUBBLE);
        KzmDebug.Log($"[ GameEngine ] SkipLastBliv() additional score : {score}");
        GameInfo.AddScore(score);
        var paid = gameManager?.inGameLastBliv?.PaidOnTop ?? 0;
        GameInfo.AddScore(ScoreOnTop(GameInfo.INDEX_SCORE - paid) - paid);
        StopBonus();
        Run(EndAfterFrame());

        IEnumerator EndAfterFrame()
        {
            yield return null;
            FLOW_END();
        }
    }

    /// <summary>What those get who have cleared the whole island.</summary>
    static int ScoreOnTop(int score) =>
        (int)((double)IslandStageAllClearAssistant.GetBonusScorePercent() * score / 100);

    /// <summary>It has been paid as a sum, so what is under way must not pay again.</summary>
    void StopBonus()
    {
        StopSteps();
        animController.StopSteps();
        gameManager?.inGameLastBliv?.Stop();
    }

    /// <summary>None when the setting is damaged.</summary>
    static JsonNode? ReadSkipExtras()
    {
        var setting = Statics.Instance.systems.Get("last_bliv_skip_additional_score", "{}");
        return JsonNode.TryParse(setting, out var extras) && extras.IsObject ? extras : null;
    }

    /// <summary>The setting names what counts, each with an extra for the one who skips.</summary>
    int ScoreOfSkippedBonus(JsonNode extras, int turnsLeft)
    {
        var board = blockBoard!;
        int Score(string key, int count, int each) =>
            extras.TryGet(key, out var extra) ? count * (each + extra.Value.ToInt()) : 0;
        return Score("remain_turn", turnsLeft, (int)EScoreType.LAST_BLIV)
            + Score(
                "stripe_bliv",
                board.GetBlockCount(EBlockType.SPECIAL_BLIV_STRIPE_H)
                    + board.GetBlockCount(EBlockType.SPECIAL_BLIV_STRIPE_V),
                (int)EScoreType.EXPLODE_SINGLE_STRIPE
            )
            + Score(
                "circle_bliv",
                board.GetBlockCount(EBlockType.SPECIAL_BLIV_CIRCLE),
                (int)EScoreType.EXPLODE_SINGLE_CIRCLE
            )
            + Score(
                "random_bliv",
                board.GetBlockCount(EBlockType.SPECIAL_BLIV_RANDOM),
                (int)EScoreType.EXPLODE_SINGLE_RANDOM
            );
    }
}
