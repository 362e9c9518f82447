/*
 * Follows the steps that run when the map is entered, after a stage, from the title or after a
 * change of worlds, and disturbs them on the way. Most tests prepare the saved state or the server
 * first, then call Arrive or Clear, and answer the popups in the order they come. Rest and
 * SkipToRest wait until no step is left, which is what shows that the chain did not get stuck.
 * What the player has seen of the space guide and of new episodes is kept in PlayerPrefsHelper, so
 * tests set or delete those keys before they arrive.
 */
using KZMGameEventMachine;
using Zemvora2.ClientDatas;
using Zemvora2.WorldMap;
using Zemvora2.WorldMap.WorldMapScroll;
using EStatus = Zemvora2.WorldMapTutorial.EStatus;

namespace Zemvora2.Tests;

/// <summary>Whatever happens on the way to the map, the player gets it.</summary>
public sealed class ArrivalTests : MapTest
{
    /// <summary>An event that fails whenever it is asked.</summary>
    [GameEventKind(EGameEventId.SPIN, Attendance = typeof(PopupReward))]
    sealed class BrokenEvent : BaseGameEventMachine
    {
        /// <summary>
        /// The exception is thrown when the delegate is called, not here, so the event can be built
        /// and registered and fails only in the middle of the arrival.
        /// </summary>
        public BrokenEvent() =>
            AddEventComponent(new GameEventAttendanceComponent()).HasAttandanceReward = static () =>
                throw new InvalidOperationException("Nobody knows");
    }

    static GameResult Result(int stage, EStageClearType clearType) => new(1, stage, (int)clearType, 300, 3);

    /// <summary>
    /// The event popup is the only controller registered, so its failure is sure to come during
    /// this arrival. The error must be expected beforehand. Afterwards the popup for the lost stage
    /// still has to open, its retry has to work, and the map must not be left locked against
    /// touches.
    /// </summary>
    [Fact]
    public void A_step_that_fails_is_told_to_the_log_and_the_next_one_follows()
    {
        LoggedErrors.Expect("Nobody knows");
        using var broken = GameEventKinds.Substitute<BrokenEvent>();
        AppControllers.Instance.Clear();
        AppControllers.Instance.Register(new GameEventPopupController());
        Statics.Instance.Parse(
            JsonNode.Parse(
                """{"game_event": {"version": 99, "data": [{"id": 4, "event_id": 2005, "market": "all", "max_ver": "9.9.9", "start_at": "2025-01-01", "end_at": "2027-01-01"}]}}"""
            )
        );
        Arrive(From(ESceneType.InGameScene, result: Result(1, EStageClearType.Defeat)));
        Opened<PopupStageFail>().BTN_Retry.Click();
        Opened<PopupStageReady>();
        Assert.False(Map.ScrollView.LockedTouch);
    }

    /// <summary>
    /// Stage 999 does not exist, neither as the place to go nor as the stage that was won. The map
    /// must settle on its last stage instead.
    /// </summary>
    [Fact]
    public void A_result_of_no_stage_and_a_stage_beyond_the_last_lead_to_the_map()
    {
        Arrive(From(ESceneType.InGameScene, stage: 999, result: new(1, 999, (int)EStageClearType.Clear_First, 300, 3)));
        Rest();
        Assert.True(Map.ScrollView.GetStageView(Island.MaxStageId)!.IsActiveAndEnabled);
    }

    /// <summary>
    /// Leaves the island while its arrival after stage 20 is still running. The second press comes
    /// before the change is done and must not count, or the player would be taken back to the
    /// island. The steps left over from the island must end with it: after five more seconds the
    /// map is still at rest in space.
    /// </summary>
    [Fact]
    public void Changing_worlds_in_the_middle_leaves_one_arrival()
    {
        Reach(20);
        Clear(20);
        Opened<PopupStageClear>().Exit();
        Until(static () => Popups.HasNoPopup);
        Pass(1); // the friend at the gate wakes up
        Map.BottomUI.BTN_switch.Click();
        Map.BottomUI.BTN_switch.Click();
        Until(static () => WorldMapSceneMain.WorldType == EWorldType.SPACE);
        Rest();
        Assert.Equal((1, 21), (Space.CurrentStageId, Island.CurrentStageId));
        Pass(5); // nothing of the island comes after it
        Assert.True(IsAtRest);
        Assert.Equal(EWorldType.SPACE, WorldMapSceneMain.WorldType);

        Map.BottomUI.BTN_switch.Click();
        Until(static () => WorldMapSceneMain.WorldType == EWorldType.ISLAND);
        Rest();
        Assert.NotNull(Map.ScrollView.GetStageView(21));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// While the marker walks to stage 2, a press on the world switch has no effect, but the list
    /// of episodes opens.
    /// </summary>
    [Fact]
    public void The_marker_on_its_way_holds_the_world_but_not_the_list_of_episodes()
    {
        Clear(1);
        Opened<PopupStageClear>().BTN_NextStage.Click();
        Map.BottomUI.BTN_switch.Click();
        Until(static () => Popups.HasNoPopup);
        Assert.Equal(EWorldType.ISLAND, WorldMapSceneMain.WorldType);

        Map.BottomUI.BTN_ShowEpisodeNavi.Click();
        Until(static () => Map.NaviUI.CG_panel.IsInteractable);
        // The back button answers true when it had the list to close and false when nothing was
        // open, which leaves the press to others.
        Assert.True(Map.OnBackButton());
        Assert.False(Map.OnBackButton());
        Map.NaviUI.Show();
        Pass(0.5);
        Map.NaviUI.BTN_MyStage.Click();
        Pass(0.5);
        Rest();
        Assert.False(Map.NaviUI.IsShown || Map.ScrollView.isMovingNextStage);
        Assert.Equal(WorldMapStageView.State.Current, Map.ScrollView.GetStageView(2)!.StageState);
    }

    /// <summary>
    /// With isBatch the two server calls give back nodes that can be stored, here as the report of
    /// a stage whose sending failed. The arrival delivers them, so stage 1 has its 2 stars and
    /// stage 2 is current. The stored report must then be gone, or the next arrival would deliver
    /// it again.
    /// </summary>
    [Fact]
    public void A_result_that_did_not_arrive_is_delivered_and_told()
    {
        var report = new ServerDatas.Stage
        {
            season = "1",
            stage_num = "1",
            star_cnt = "2",
            score = "200",
            play_time = "1",
        };
        InGameSyncHelper.Instance.SaveStageUpdateInfo(
            JsonNode.Array([
                Server.Instance.stageExt_attr_set(null, 1, 1, report.EncodeAsJson(), isBatch: true),
                Server.Instance.stageExt_info_set(null, 1, 2, 1, force: false, isBatch: true),
            ])
        );
        Arrive(From(ESceneType.TitleScene));
        Assert.Equal("POPUP_GUIDE_UPDATE_SCORE_SUCCESS_TITLE".Locale(), Opened<PopupGuide>().TXT_txtTitle.Text);
        Popups.topPopup!.Exit();
        SkipToRest();
        Assert.Equal((2, 2), (Island.CurrentStageId, Island.GetStage(1)!.StarCount));
        Assert.Null(InGameSyncHelper.Instance.LoadStageClearInfo());
    }

    /// <summary>
    /// Each row gives the saved status, the world entered, the stage reached in space and the
    /// status expected afterwards. The second player left the guide during its stage, with space
    /// still at stage 1, and falls back to NONE. The third has already reached stage 2 in space
    /// without help, so the guide counts as done.
    /// </summary>
    [Theory]
    [InlineData(EStatus.NONE, EWorldType.SPACE, 1, EStatus.NOT_YET)] // began in space
    [InlineData(EStatus.RUNNING, EWorldType.SPACE, 1, EStatus.NONE)] // lost the guide's stage
    [InlineData(EStatus.NOT_YET, EWorldType.ISLAND, 2, EStatus.DONE)] // found the way alone
    public void The_guide_keeps_silent_for_who_goes_another_way(
        EStatus before,
        EWorldType world,
        int spaceStage,
        EStatus after
    )
    {
        Reach(spaceStage, EWorldType.SPACE);
        PlayerPrefsHelper.SetInt("WORLDMAP_SPACE_TUTORIAL", (int)before);
        Arrive(From(ESceneType.TitleScene, world));
        SkipToRest();
        Assert.Equal(after, (EStatus)PlayerPrefsHelper.GetInt("WORLDMAP_SPACE_TUTORIAL"));
    }

    /// <summary>
    /// The key ends in the number of the last episode, so each new episode is news again. Arriving
    /// on the island neither shows the news nor marks it as read; confirming it in space does.
    /// </summary>
    [Fact]
    public void New_episodes_in_space_are_told_of_once_and_there()
    {
        PlayerPrefsHelper.DeleteKey(PopupEpisodeOpen.CACHE_KEY + Space.MaxEpisodeId);
        Arrive(From(ESceneType.TitleScene));
        SkipToRest();
        Assert.True(PopupEpisodeOpen.IsNew);
        Arrive(From(ESceneType.TitleScene, EWorldType.SPACE));
        var popup = SkipTo<PopupEpisodeOpen>();
        Assert.Contains($"{Space.MaxStageId}", popup.TXT_stage.Text);
        Assert.False(popup.OBJ_update.IsActive);
        Press(popup.BTN_btnConfirm);
        Rest();
        Arrive(From(ESceneType.TitleScene, EWorldType.SPACE));
        Assert.True(IsAtRest);

        // If the market offers a higher version than the installed one, the popup has an update
        // button in place of the confirm button.
        Statics.Instance.systems["aos_market_version"] = new() { key = "aos_market_version", value = "999.0.0" };
        Popups.Show<PopupEpisodeOpen>();
        popup = Opened<PopupEpisodeOpen>();
        Assert.Equal((true, false), (popup.OBJ_update.IsActive, popup.BTN_btnConfirm.IsActiveAndEnabled));
        Assert.Equal("game", PageBehind("BTN_update"));
    }

    [Fact]
    public void The_guide_leads_into_space_and_greets_after_the_first_stage()
    {
        PlayerPrefsHelper.DeleteKey("WORLDMAP_SPACE_TUTORIAL");
        Arrive(From(ESceneType.TitleScene));
        Opened<PopupSpaceTutorial>().BTN_start.Click();
        // Looked up at each call, because the guide comes and goes with the map; null while there
        // is none.
        WorldMapTutorial Guide() => Map.GetInChildren<WorldMapTutorial>()!;
        Until(() => Guide() is not null);
        for (var line = 0; line < 2; line++)
            TouchWhenReady(static guide => guide.BTN_touch);
        TouchWhenReady(static guide => guide.BTN_switchWorld);
        Until(static () => KzmSceneManager.Instance.CurrSceneType == ESceneType.InGameScene);
        // The guide starts the first stage in space by itself, and that stage takes no heart: all
        // 5 are still there.
        Assert.Equal(
            (EWorldType.SPACE, 1, 5L, false),
            (
                GameManager.GetCurrWorldType(),
                GameManager.GetCurrStage(),
                Me.Instance.HeartCount,
                GameManager.HasCostHeart
            )
        );

        Clear(1, world: EWorldType.SPACE);
        Opened<PopupStageClear>().Exit();
        for (var line = 0; line < 2; line++)
            TouchWhenReady(static guide => guide.BTN_touch);
        Opened<PopupSpaceReward>().BTN_ok.Click();
        Rest();
        Assert.Equal((int)EStatus.DONE, PlayerPrefsHelper.GetInt("WORLDMAP_SPACE_TUTORIAL"));

        // Until the guide says something else, or has gone.
        void TouchWhenReady(Func<WorldMapTutorial, Button> button)
        {
            Until(() => Guide() is { } guide && button(guide).IsActiveAndEnabled);
            var text = Guide().TXT_desc.Text;
            // Clicks again on every try, so a click that came too early does no harm. The change
            // of text is the sign that a line is over, so two lines in a row must not read the
            // same.
            Until(() =>
            {
                // The scene is checked first, because the last press leaves the map and Guide()
                // would then look for a map that has gone.
                if (
                    SceneManager.Current.Name != nameof(ESceneType.WorldMapScene)
                    || Guide() is not { } guide
                    || guide.TXT_desc.Text != text
                )
                    return true;
                button(guide).Click();
                return false;
            });
        }
    }

    /// <summary>
    /// The server is told of stage 21 directly, so the player stands on it while episode 1 is still
    /// the current one. Only the arrival notices the gap, opens episode 2 and shows its reward.
    /// </summary>
    [Fact]
    public void An_episode_that_was_not_there_yet_opens_when_the_player_comes_back()
    {
        Assert.True(Ask(static done => Server.Instance.stageExt_info_set(done, 1, 21, 1, force: true)));
        Assert.Equal((21, 1), (Island.CurrentStageId, Island.CurrentEpisodeId));
        Arrive(From(ESceneType.TitleScene, stage: 21));
        SkipTo<PopupUnlockReward>();
        SkipToRest();
        Assert.Equal(2, Island.CurrentEpisodeId);
    }
}
