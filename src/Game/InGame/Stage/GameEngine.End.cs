using static Zemvora2.GameResult;

namespace Zemvora2;

// A met mission ends with the bonus, a lost one with the offer to go on. Both lead to the result.
public sealed partial class GameEngine
{
    /// <summary>The player skipped the bonus.</summary>
    bool _isForceEnd;

    public bool IsLastBlivRunning => gameManager?.inGameLastBliv?.IsLastBlivRunning == true;

    public int GetCurrStarCount() => StageData.GetStartCount(GameInfo.INDEX_SCORE);

    public GameResult MakeGameResult(bool forceSuccess)
    {
        var stars = GetCurrStarCount();
        var isClear = gameFlowController?.isMissionComplete == true || forceSuccess;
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

    internal void FLOW_LAST_BLIV_STEP1()
    {
        OthersLayer.DisplayDestroyAnimation();
        gameManager!.inGameLastBliv!.StartLastBlivStep1();
    }

    internal void FLOW_END()
    {
        if (IS_CLEARED || !IsEnabled || gameManager is null)
            return;
        var result = MakeGameResult(_isForceEnd);
        if (gameFlowController!.isMissionComplete || _isForceEnd)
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

    void ShowContinuePopup() =>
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
        GameInfo.AddScore(ScoreOfSkippedBonus());
        GameInfo.AddScore((int)(IslandStageAllClearAssistant.GetBonusScorePercent() * 0.01f * GameInfo.INDEX_SCORE));
        Run(EndAfterFrame());

        IEnumerator EndAfterFrame()
        {
            yield return null;
            FLOW_END();
        }
    }

    /// <summary>The setting names what counts, each with an extra for the one who skips.</summary>
    int ScoreOfSkippedBonus()
    {
        if (!JsonNode.TryParse(Statics.Instance.systems.Get("last_bliv_skip_additional_score", "{}"), out var extras))
        {
            Log.Error("[ GameEngine ] SkipLastBliv() parsing error");
            return 0;
        }
        var board = blockBoard!;
        int Score(string key, int count, int each) =>
            extras.TryGet(key, out var extra) ? count * (each + extra.Value.ToInt()) : 0;
        return Score("remain_turn", GameInfo.LAST_BLIV_BUBBLE, 3000)
            + Score(
                "stripe_bliv",
                board.GetBlockCount(EBlockType.SPECIAL_BLIV_STRIPE_H)
                    + board.GetBlockCount(EBlockType.SPECIAL_BLIV_STRIPE_V),
                1000
            )
            + Score("circle_bliv", board.GetBlockCount(EBlockType.SPECIAL_BLIV_CIRCLE), 2500)
            + Score("random_bliv", board.GetBlockCount(EBlockType.SPECIAL_BLIV_RANDOM), 5000);
    }
}
