using Zemvora2.ClientDatas;
using Zemvora2.Enums;
using Zemvora2.Managers;

namespace Zemvora2.WorldMap;

// The steps. Each sees for itself whether there is something to do.
sealed partial class Arrival
{
    static IEnumerator Co_Pause(double seconds)
    {
        yield return Wait.Seconds(seconds);
    }

    // --- what an earlier run of the program could not deliver --------------------------

    /// <summary>What doesn't arrive stays for the next start.</summary>
    IEnumerator ProcessSyncCachedStageClearInfo()
    {
        if (InGameSyncHelper.LoadStageClearInfo() is not { } report)
            yield break;
        var reply = new Reply();
        Server.Instance.batch(reply.Take, report);
        yield return reply;
        if (!reply.IsSuccess)
            yield break;
        InGameSyncHelper.ClearStageClearInfo();
        _isNeedToShowStageUpdated = true;
    }

    static IEnumerator ProcessSyncCachedActiveItemInfo()
    {
        if (InGameSyncHelper.LoadActiveItemInfo() is not { } uses)
            yield break;
        var reply = new Reply();
        Server.Instance.batch(
            isSuccess => reply.Take(isSuccess || ServerModel.Instance.error is { IsRefusal: true }),
            uses
        );
        yield return reply;
        if (reply.IsSuccess)
            InGameSyncHelper.ClearActiveItemInfo(uses);
    }

    // --- the map --------------------------------------------------------------------------

    IEnumerator Co_UpdateFriends()
    {
        var reply = new Reply();
        if (AppFriendManager.Instance.HasStarLevelCache)
            StageFriendManager.Instance.Update(from.WorldType, reply.Take);
        else
            StageFriendManager.Instance.UpdateAllWorlds(reply.Take);
        yield return reply;
    }

    IEnumerator Co_DecideUnlocks()
    {
        if (ClearType == EStageClearType.Out)
            PlayMusic(); // no result's own music comes before it
        _showUnlockStage =
            IsFromStage && ClearType == EStageClearType.Clear_First && _season.CurrentStageId == _stage.StageId + 1;
        _showUnlockEpisode =
            _showUnlockStage && _stage.StageId == Math.Min(_stage.Episode!.EndStageId, _season.MaxStageId);

        // The player has come as far as an episode that was not there yet: it opens now.
        var isReached =
            IsFromTitle
            && _stage.EpisodeId == _season.CurrentEpisodeId + 1
            && _season.CurrentEpisodeId < _season.MaxEpisodeId;
        if (
            !isReached || _season.GetStage(_season.GetEpisode(_season.CurrentEpisodeId)!.EndStageId) is not { } oldStage
        )
            yield break;
        var (told, opened) = (new Reply(), new Reply());
        Server.Instance.stageExt_info_set(
            told.Take,
            _season.SeasonId,
            _season.CurrentStageId,
            _stage.EpisodeId,
            force: false
        );
        yield return told;
        Server.Instance.episodeext_unlock(opened.Take, _season.SeasonId, _stage.EpisodeId, "time");
        yield return opened;
        _showUnlockStage = _showUnlockEpisode = true;
        _stage = oldStage;
    }

    IEnumerator Co_DrawMap()
    {
        map.ScrollView.SetView(from.WorldType, _stage.StageId, _showUnlockEpisode, _showUnlockStage);
        map.BottomUI.SetView(from.WorldType);
        map.RewardBox.Show();
        yield return null;
    }

    static IEnumerator Co_LiftCurtain()
    {
        SimpleLoading.Reveal(FadeSeconds);
        yield break;
    }

    void PlayMusic() =>
        SoundManager.Instance.Play(
            _season.WorldType == EWorldType.SPACE ? "bgm_worldmap_space" : "bgm_worldmap_island",
            ESoundGroup.BGM
        );

    // --- the stage's result ------------------------------------------------------------------

    IEnumerator Co_ShowResult()
    {
        if (IsFromStage && !_gameResult.Get(GameResult.EKey.IsExit, false))
        {
            yield return Wait.Seconds(PauseSeconds);
            var isClear = ClearType is not (EStageClearType.Defeat or EStageClearType.Out);
            if (isClear)
                AppControllers.Instance.ClearGame(ClearType == EStageClearType.Clear_First);
            else
                AppControllers.Instance.FailedGame();

            var param = KZMCommon.Hash(
                PopupStageClear.PARAM_KEY_GAMERESULT,
                _gameResult,
                PopupStageClear.PARAM_KEY_GEICD,
                from.GameEventItemChangeDetector
            )!;
            if (isClear)
                yield return PopupManager.Instance.ShowUntilClosed<PopupStageClear>(param: param);
            else if (ClearType == EStageClearType.Defeat)
                yield return PopupManager.Instance.ShowUntilClosed<PopupStageFail>(param: param);
            else
                ShowSpinIndicator();
            _resultPopupCloseResult = (EPopupStageResult_CloseResult)
                param.CheckAsInteger(PopupStageClear.PARAM_KEY_CLOSE_RESULT);
        }
        if (ClearType != EStageClearType.Out)
            PlayMusic();
    }

    IEnumerator Co_ShowNextPopup()
    {
        if (_resultPopupCloseResult == EPopupStageResult_CloseResult.NextStage)
            map.ShowStageReadyPopup(_season.GetStage(_stage.StageId + 1));
        else if (_resultPopupCloseResult == EPopupStageResult_CloseResult.Retry)
            map.ShowStageReadyPopup(_stage);
        yield break;
    }

    // --- the way into space ----------------------------------------------------------------

    /// <summary>A player who starts on the island is shown the way into space, and greeted after the first stage there.</summary>
    IEnumerator ProcessWorldMapTutorial()
    {
        const string Key = "WORLDMAP_SPACE_TUTORIAL";
        var status = (WorldMapTutorial.EStatus)PlayerPrefsHelper.GetInt(Key);
        var isOnIsland = from.WorldType == EWorldType.ISLAND;
        if (status == WorldMapTutorial.EStatus.DONE || (isOnIsland && from.PreSceneType == ESceneType.WorldMapScene))
            yield break;
        if (status == WorldMapTutorial.EStatus.NOT_YET && !(isOnIsland && IsFromTitle))
            yield break;
        if (!isOnIsland && status == WorldMapTutorial.EStatus.NONE)
        {
            Keep(WorldMapTutorial.EStatus.NOT_YET);
            yield break;
        }

        var isRunning = status == WorldMapTutorial.EStatus.RUNNING;
        var isInSpace = StageManager.Instance.GetSeason(EWorldType.SPACE).CurrentStageId > 1;
        if (isInSpace != isRunning)
        {
            Keep(isInSpace ? WorldMapTutorial.EStatus.DONE : WorldMapTutorial.EStatus.NONE);
            yield break;
        }
        if (!WorldMapTutorial.IsAvailable)
            yield break;

        if (!isRunning)
            yield return PopupManager.Instance.ShowUntilClosed<PopupSpaceTutorial>();
        status = isRunning ? WorldMapTutorial.EStatus.DONE : WorldMapTutorial.EStatus.RUNNING;
        Keep(status);
        var tutorial = Layout.Create<WorldMapTutorial>(map.Object);
        yield return tutorial.Co_Play(status);
        _isWorldMapTutorialComplete = isRunning;
        yield return PopupManager.Instance.ShowUntilClosed<PopupSpaceReward>();

        static void Keep(WorldMapTutorial.EStatus status) => PlayerPrefsHelper.SetInt(Key, (int)status);
    }

    // --- rewards and notices ------------------------------------------------------------------

    /// <summary>The last stage of the island was cleared: more hearts, among other things.</summary>
    IEnumerator ProcessIslandAllClear()
    {
        if (
            from.PreSceneType != ESceneType.InGameScene
            || from.WorldType != EWorldType.ISLAND
            || ClearType != EStageClearType.Clear_First
            || _stage.StageId != _season.MaxStageId
            || !IslandStageAllClearAssistant.IsAllClear
        )
            yield break;
        ServerModel.Instance.ResetHeartSimulator();
        yield return PopupManager.Instance.ShowUntilClosed<PopupAllClearIsland>();
    }

    /// <summary>Results of an earlier run have arrived.</summary>
    IEnumerator ShowStageUpdated()
    {
        if (_isNeedToShowStageUpdated)
            yield return PopupManager.Instance.ShowUntilClosed<PopupGuide>(static popup =>
                popup.SetInfo(PopupGuide.EGuideType.UPDATE_SCORE_SUCCESS)
            );
    }

    /// <summary>Once for each new number of episodes in space.</summary>
    IEnumerator ProcessNewEpisodeOpen()
    {
        if (from.WorldType == EWorldType.SPACE && PopupEpisodeOpen.IsNew)
            yield return PopupManager.Instance.ShowUntilClosed<PopupEpisodeOpen>();
    }

    // Features that are still to come keep their place in the order.
    static IEnumerator ProcessStarLevelUp()
    {
        yield break;
    }

    static IEnumerator ProcessReview()
    {
        yield break;
    }
}
