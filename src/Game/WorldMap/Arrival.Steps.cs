/*
 * Holds the steps that Steps() runs one after another, from sending saved results to the popup the
 * player chose. They pass their findings on through fields: Co_DecideUnlocks settles the unlock
 * flags and perhaps another _stage, which Co_DrawMap and Co_ShowUnlocks then use, and
 * Co_ShowResult leaves the choice that Co_ShowNextPopup acts on. Server calls are awaited through
 * a Reply, popups until they are closed. A step with nothing to do ends early.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Enums;
using Zemvora2.Managers;

namespace Zemvora2.WorldMap;

// The steps. Each sees for itself whether there is something to do.
sealed partial class Arrival
{
    /// <summary>
    /// Wraps a wait as an IEnumerator, the only kind of step that Steps() can return.
    /// </summary>
    static IEnumerator Co_Pause(double seconds)
    {
        yield return Wait.Seconds(seconds);
    }

    // --- what an earlier run of the program could not deliver --------------------------

    /// <summary>What doesn't arrive stays for the next start.</summary>
    IEnumerator ProcessSyncCachedStageClearInfo()
    {
        // The |= keeps the flag once any result is confirmed, whatever the later ones bring;
        // ShowStageUpdated reads it near the end.
        yield return WaitingResults.Co_Send(
            WaitingResults.Load(),
            sent => _isNeedToShowStageUpdated |= sent.IsConfirmed
        );
    }

    static IEnumerator ProcessSyncCachedActiveItemInfo()
    {
        if (InGameSyncHelper.Instance.LoadActiveItemInfo() is not { } uses)
            yield break;
        var reply = new Reply();
        // A refusal counts as delivered, since the server has answered: the saved uses are then
        // removed. After any other error they stay, to be sent again.
        Server.Instance.batch(
            isSuccess => reply.Take(isSuccess || ServerModel.Instance.error is { IsRefusal: true }),
            uses
        );
        yield return reply;
        if (reply.IsSuccess)
            InGameSyncHelper.Instance.RemoveActiveItemInfo(uses.Items);
    }

    // --- the map --------------------------------------------------------------------------

    IEnumerator Co_UpdateFriends()
    {
        // With cached star levels only the world being entered is updated, otherwise all of them.
        // The outcome isn't checked, so the map is drawn even when this fails.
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
            map.PlayMusic(); // no result's own music comes before it
        // A first clear of stage 12 opens a stage only if the season now stands at 13.
        _showUnlockStage =
            IsFromStage && ClearType == EStageClearType.Clear_First && _season.CurrentStageId == _stage.StageId + 1;
        _showUnlockEpisode = _showUnlockStage && map.IsLastStageInEpisode(_season);
        if (map.IsOpenNewEpisodeOrHasEpisodeReward(_season, _stage))
            yield return Co_UnlockEpisodeOnEntry();
    }

    /// <summary>The map begins at the end of the episode before, and the new one opens as after a clear.</summary>
    IEnumerator Co_UnlockEpisodeOnEntry()
    {
        if (_season.GetStage(_season.CurrentEpisodeId * Stage.StageCountByEpisode) is not { } oldStage)
            yield break;
        // Both requests need the episode of the stage the player came with, so _stage may change
        // only after them. The second is sent once the first is answered.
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
        // Later steps read _stage and from.StageId, so the two have to change together.
        _stage = oldStage;
        from.StageId = oldStage.StageId;
    }

    IEnumerator Co_DrawMap()
    {
        WorldMapGameEventHelper.Instance.Init();
        map.BottomUI.SetView(from.WorldType);
        map.RewardBox.Show();
        // After what lies over it, so that it knows where to rest.
        map.ScrollView.SetView(from.WorldType, _stage.StageId, _showUnlockEpisode, _showUnlockStage);
        // One more frame passes before the step ends, and only then does Steps() reveal the map.
        yield return null;
    }

    IEnumerator Co_ShowUnlocks()
    {
        // The episode opens before its stage. The scroll view was given the same two flags in
        // Co_DrawMap, so they must not change in between.
        if (_showUnlockEpisode)
        {
            var shown = new Reply();
            map.ScrollView.ShowUnlockEpisodeDirecting(shown.Take);
            yield return shown;
        }
        if (_showUnlockStage)
        {
            var shown = new Reply();
            map.ScrollView.ShowUnlockStageDirecting(shown.Take);
            yield return shown;
            yield return Wait.Seconds(AfterUnlockSeconds);
        }
        yield return null;
    }

    // --- the stage's result ------------------------------------------------------------------

    IEnumerator Co_ShowResult()
    {
        // Skipped when the player didn't come from a stage or the result is marked IsExit; the
        // choice for the next popup then keeps its initial value.
        if (IsFromStage && !_gameResult.Get(GameResult.EKey.IsExit, false))
        {
            yield return Wait.Seconds(PauseSeconds);
            // The question whether to quit may still be open from the stage; the result would be hidden below it.
            yield return Wait.For(static () => !SystemPopupManager.Instance.IsShowing());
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
            // The same table that went into the popup is read again after it has closed, for the
            // player's choice. Text that names no choice leaves the enum's zero value.
            Enum.TryParse($"{param[PopupStageClear.PARAM_KEY_CLOSE_RESULT]}", out _resultPopupCloseResult);
        }
        map.PlayMusic();
    }

    IEnumerator Co_ShowNextPopup()
    {
        if (_resultPopupCloseResult == EPopupStageResult_CloseResult.DailyStage)
            map.ShowDailyStageChallenge();
        else if (_resultPopupCloseResult == EPopupStageResult_CloseResult.NextStage)
            map.ShowStageReadyPopup(_season.GetStage(_stage.StageId + 1));
        else if (_resultPopupCloseResult == EPopupStageResult_CloseResult.Retry)
            map.ShowStageReadyPopup(_stage);
        // Nothing above is awaited, so this line is what makes the method an iterator. The step
        // ends with the popup still open, and Co_Init then unlocks the map's touch.
        yield break;
    }

    // --- rewards and notices ------------------------------------------------------------------

    /// <summary>The last stage of the island was cleared: more hearts, among other things.</summary>
    IEnumerator ProcessIslandAllClear()
    {
        var isEndOfIsland = from.WorldType == EWorldType.ISLAND && _stage.StageId == _season.MaxStageId;
        // Narrower than IsFromStage: only InGameScene itself counts here.
        var isFirstRealClear = from.PreSceneType == ESceneType.InGameScene && ClearType == EStageClearType.Clear_First;
        if (!isEndOfIsland || !isFirstRealClear || !IslandStageAllClearAssistant.IsAllClear())
            yield break;
        ServerModel.Instance.ResetHeartSimulator();
        yield return PopupManager.Instance.ShowUntilClosed<PopupAllClearIsland>();
    }

    /// <summary>Whichever world was the last one, the end of both is celebrated.</summary>
    static IEnumerator ProcessAllStagesClear()
    {
        var rewards = RewardManager.Instance;
        if (!rewards.GetRewards(RewardReason.ALL_STAGES_CLEAR, out var gift))
            yield break;
        // Removed before the popup opens, so a popup that fails or is cut short doesn't bring the
        // same gift again.
        rewards.RemoveRewards(RewardReason.ALL_STAGES_CLEAR);
        yield return PopupManager.Instance.ShowUntilClosed<PopupAllStagesClear>(popup => popup.SetInfo(gift));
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

    IEnumerator ProcessStarLevelUp()
    {
        // On arrival from the title the flag stays set, so the level-up can still be shown on a
        // later arrival. It is cleared only once the popup has closed.
        if (IsFromTitle || !StarLevelHelper.IsLevelUp)
            yield break;
        yield return PopupManager.Instance.ShowUntilClosed<PopupAchievementLevelUp>(static popup => popup.SetInfo());
        StarLevelHelper.IsLevelUp = false;
    }

    /// <summary>Asks for a review at most once for each value of "review_season".</summary>
    IEnumerator ProcessReview()
    {
        const string Flag = "REVIEW";
        var systems = Statics.Instance.systems;
        // Case doesn't matter, but spaces do: the entries are split at commas and not trimmed.
        var markets = systems.Get("review_platforms", "google").ToLowerInvariant().Split(',');
        var round = systems.Get("review_season", 1);
        var isAfterStage = from.PreSceneType is not (ESceneType.TitleScene or ESceneType.WorldMapScene);
        var isWanted =
            markets.Contains(KZMCommon.market.ToLowerInvariant())
            && _season.CurrentStageId >= systems.Get("review_start_stage", 13);
        // The flag holds the last round asked: 1 stored with round 2 asks again, 2 doesn't.
        // Without a flag the comparison with null is false, so the player counts as not asked.
        var wasAsked = ServerModel.Instance.GetUserFlag(Flag)?.ToInt() >= round;
        if (!isAfterStage || !isWanted || wasAsked)
            yield break;

        using (SimpleLoading.Wait())
        {
            var noted = new Reply();
            // The round is noted before the popup opens, so it counts as asked whatever the player
            // does there.
            Server.Instance.userflag_update(noted.Take, Flag, $"{round}");
            yield return noted;
        }
        yield return PopupManager.Instance.ShowUntilClosed<PopupReview>();
    }
}
