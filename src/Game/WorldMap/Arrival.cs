using Zemvora2.ClientDatas;
using Zemvora2.Enums;
using Zemvora2.Managers;

namespace Zemvora2.WorldMap;

/// <summary>
/// What happens when the player comes to the map, in one fixed order: results that are still unsent go out, the map is drawn, the stage's
/// result is shown, new stages open, and then come rewards, notices and the popup that the player has asked for.
/// A step that fails is logged, and the next one follows: whatever goes wrong, the player gets the map.
/// </summary>
sealed partial class Arrival(WorldMapSceneMain map, WorldMapSceneMain.OpenParam from)
{
    const float FadeSeconds = 0.2f,
        PauseSeconds = 0.25f,
        AfterUnlockSeconds = 0.5f;

    readonly Season _season = StageManager.Instance.GetSeason(from.WorldType);

    /// <summary>Where the map is centred.</summary>
    Stage _stage = null!;
    GameResult _gameResult = null!;
    bool _showUnlockStage,
        _showUnlockEpisode,
        _isNeedToShowStageUpdated,
        _isWorldMapTutorialComplete;
    EPopupStageResult_CloseResult _resultPopupCloseResult;

    EStageClearType ClearType => (EStageClearType)_gameResult.Get(GameResult.EKey.ClearType, 0);
    bool IsFromTitle => from.PreSceneType == ESceneType.TitleScene;

    /// <summary>The player has just played.</summary>
    bool IsFromStage => WorldMapSceneMain.IsIngameSceneType(from.PreSceneType);

    public IEnumerator Co_Init()
    {
        map.ShowWorld(from.WorldType);
        Zemvora2Analytics.CreateRetentionLog(KzmVYQAnalytics.EventName.RTAPPWRD).SendLog();
        map.ScrollView.LockedTouch = true;
        map.TopUI.UpdateAllMoneys(withDirecting: false);
        map.TopUI.SetCashNewBadge();
        from.StageId = Math.Min(from.StageId, _season.MaxStageId);
        if (_season.GetStage(from.StageId) is not { } stage)
        {
            Log.Warning($"[WorldMapSceneMain.Co_Init] Do not found season data. worldType:{from.WorldType}");
            SimpleLoading.Reveal(FadeSeconds);
            SimplePopup.Alert<SystemPopupManager>(
                "TITLE_ALARM",
                "E_UNKNOWN_GOTO_TITLE",
                inCenterButtonClick: static () => AppManager.GotoTitleScene(isLogout: false)
            );
            yield break;
        }
        _stage = stage;
        _gameResult =
            from.GameResult
            ?? new(_season.SeasonId, stage.StageId, (int)EStageClearType.Defeat, score: 0, starCount: 0);

        foreach (var step in Steps().OfType<IEnumerator>())
        {
            var running = map.Run(step);
            try
            {
                yield return running.Settled;
            }
            finally
            {
                running.Stop();
            }
        }
        map.ScrollView.isMovingNextStage = map.ScrollView.LockedTouch = false;
    }

    /// <summary>Each begins when the one before it has ended.</summary>
    IEnumerable<IEnumerator?> Steps()
    {
        if (IsFromTitle)
        {
            yield return ProcessSyncCachedStageClearInfo();
            yield return ProcessSyncCachedActiveItemInfo();
        }
        yield return Co_UpdateFriends();
        yield return Co_DecideUnlocks();
        yield return Co_DrawMap();
        SimpleLoading.Reveal(FadeSeconds);
        yield return Co_ShowResult();
        yield return TryShowGachaFirstRewardPopup();
        yield return TryShowCandyFactoryMakePopup();
        yield return ShowGameEventMessageForStageAllCleared();
        yield return Co_Pause(PauseSeconds);
        yield return ProcessWorldMapTutorial();
        yield return Co_ShowUnlocks();
        yield return ProcessIslandAllClear();
        yield return ProcessAllStagesClear();
        yield return ProcessStarLevelUp();
        yield return ProcessReview();
        if (_stage.EpisodeId != _season.MaxEpisodeId)
            yield return ProcessRubyMine();
        if (!IsFromTitle || _isWorldMapTutorialComplete)
            yield return EventPopups?.ShowAllEmphasisPopup();
        yield return ShowStageUpdated();
        yield return EventPopups?.ShowAllEtcPopup();
        yield return EventPopups?.ShowAllRewardPopups();
        yield return ProcessNewUserReward();
        yield return ProcessSleepUserReward();
        yield return ProcessWeeklyPlanner();
        yield return ProcessRubyCard();
        yield return ProcessNewEpisodeOpen();
        yield return EventPopups?.ShowAllAttandancePopup();
        yield return EventPopups?.ShowAllStartPopups();
        yield return Co_ShowNextPopup();
    }
}
