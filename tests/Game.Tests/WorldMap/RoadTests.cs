/*
 * Plays the way from the map into a stage and back through the popups and scene changes a player
 * would meet, then checks hearts, money, stars and the look of the map. A test first arrives on
 * the map, or uses Reach and Clear to get further along the road. Play goes from a stage button to
 * the in-game scene, and End hands the running stage a ready-made result, so End needs a stage in
 * progress. What follows is read from the popup on top and, once the map is at rest, from the map
 * and the player's data.
 */
using Zemvora2.ClientDatas;
using Zemvora2.WorldMap.WorldMapScroll;

namespace Zemvora2.Tests;

/// <summary>The road of a player: from the map through a stage and back.</summary>
public sealed class RoadTests : MapTest
{
    /// <summary>
    /// Looked up anew at each use, since starting over replaces the GameManager and a kept
    /// reference would point to the one that is gone.
    /// </summary>
    static GameManager Stage => SceneManager.FindFirst<GameManager>()!;

    /// <summary>
    /// Needs the button of an open stage and enough hearts: otherwise no PopupStageReady comes, or
    /// its start button leads to the shop, and the wait for the in-game scene fails.
    /// </summary>
    static void Play(WorldMapStageView button)
    {
        button._btnSelf.Click();
        Opened<PopupStageReady>().BTN_Start.Click();
        Until(static () => KzmSceneManager.Instance.CurrSceneType == ESceneType.InGameScene);
    }

    /// <summary>Ends the stage as its board would.</summary>
    static void End(bool isClear)
    {
        // World and stage are taken from the running game, so the result belongs to whatever Play
        // started. A win counts as a first clear with 300 points and 3 stars, a defeat brings 0 of
        // both.
        var stage = GameManager.GetCurrStage();
        Stage.ExitGame(
            new(
                (int)GameManager.GetCurrWorldType(),
                stage,
                (int)(isClear ? EStageClearType.Clear_First : EStageClearType.Defeat),
                isClear ? 300 : 0,
                isClear ? 3 : 0
            ),
            isClear,
            isUpdate: true,
            isCheckException: false
        );
        // Waits for the change of scene only. The result popup may come later, so callers fetch it
        // with Opened.
        Until(static () => KzmSceneManager.Instance.CurrSceneType == ESceneType.WorldMapScene);
    }

    [Fact]
    public void From_the_first_stage_to_the_next()
    {
        Arrive(From(ESceneType.TitleScene));
        SkipToRest();
        Play(Map.ScrollView.GetStageView(1)!);
        // The heart is paid at the start, not at the end: one of five is gone while the stage
        // still runs.
        Assert.Equal(4, Me.Instance.HeartCount);
        End(isClear: true);

        var result = Opened<PopupStageClear>();
        Assert.Equal(("300", "400", "1"), (result.TXT_Score.Text, result.TXT_Bonus.Text, result.TXT_BonusCoin.Text));
        result.BTN_NextStage.Click();
        Assert.True(Map.ScrollView.isMovingNextStage);
        var next = Opened<PopupStageReady>();
        Assert.Equal("TITLE_STAGE".Locale(2), next.TXT_Title.Text);
        next.BTN_Close.Click();
        // The player's box is still on its way to stage 2 until the map rests; its place and the
        // flag below would be wrong if read earlier.
        Rest();
        Assert.Equal(
            (2, 3, 5401L),
            (Island.CurrentStageId, Island.GetStage(1)!.StarCount, Me.Instance.GetMoney(EItemType.COIN))
        );
        Assert.False(Map.ScrollView.isMovingNextStage);
        Assert.Equal(
            Map.ScrollView.PlaceOf(Island.GetStage(2)!).X,
            Map.ScrollView._playerBoxView.Object.Rect!.Anchored.X
        );
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_road_shows_what_is_done_what_is_next_and_what_is_closed()
    {
        // Clearing stage 1 gives all three looks side by side: 1 is done with two stars, 2 is next
        // and lit, 3 is closed.
        Clear(1, stars: 2);
        SkipToRest();
        Assert.Equal(
            ["map_button_island_clear map_stars_2", "map_button_island_current light", "map_button_island_locked"],
            Enumerable.Range(1, 3).Select(static stage => LookOf(Map.ScrollView.GetStageView(stage)!))
        );

        // Puts the icon's name first, then adds the stars and the light only if their objects are
        // active. A cleared stage with two stars reads "map_button_island_clear map_stars_2".
        static string LookOf(WorldMapStageView view) =>
            view.CLS_Icons.IMG_icon.Sprite!.Name
            + (view.IMG_star.Object.IsActive ? $" {view.IMG_star.Sprite!.Name}" : "")
            + (view.SDB_CurStageFx_Light.Object.IsActive ? " light" : "");
    }

    [Fact]
    public void A_locked_stage_only_shakes()
    {
        Arrive(From(ESceneType.TitleScene));
        SkipToRest();
        var locked = Map.ScrollView.GetStageView(2)!;
        // Taken before the first click. The second click falls into the running shake, and if that
        // took the shifted place for its home, the button would not come back to this one.
        var place = locked.Object.Position2;
        locked._btnSelf.Click();
        Pass(0.1);
        locked._btnSelf.Click();
        Pass(0.1);
        Assert.NotEqual(place, locked.Object.Position2);
        Pass(1);
        Assert.Equal(place, locked.Object.Position2);
        Assert.True(Popups.HasNoPopup);
    }

    [Fact]
    public void A_lost_stage_can_be_tried_again()
    {
        Arrive(From(ESceneType.TitleScene));
        Play(Map.ScrollView.GetStageView(1)!);
        End(isClear: false);
        Opened<PopupStageFail>().BTN_Retry.Click();
        Assert.Equal("TITLE_STAGE".Locale(1), Opened<PopupStageReady>().TXT_Title.Text);
        // Retry only opens the popup again, so just the heart of the lost try is gone and stage 1
        // is still the current one.
        Assert.Equal((1, 4L), (Island.CurrentStageId, Me.Instance.HeartCount));
    }

    [Fact]
    public void Leaving_a_stage_leads_back_without_a_word_and_starting_over_asks_again()
    {
        Arrive(From(ESceneType.TitleScene));
        Play(Map.ScrollView.GetStageView(1)!);
        var first = Stage;
        first.RestartGame();
        Opened<PopupStageReady>().BTN_Start.Click();
        // Both halves are needed: the old GameManager may linger after the click, and for a while
        // there may be none at all.
        Until(() => !first.Exists() && Stage is not null);
        // Starting over costs a heart like any start: 5, then 4 after Play, then 3.
        Assert.Equal(3, Me.Instance.HeartCount);
        Stage.RestartGame();
        Opened<PopupStageReady>().BTN_Close.Click();
        Until(static () => KzmSceneManager.Instance.CurrSceneType == ESceneType.WorldMapScene);
        Until(static () =>
        {
            // Asserted on every pass of the wait, so a popup that comes and goes before the map
            // rests fails the test too.
            Assert.True(Popups.HasNoPopup);
            return IsAtRest;
        });
        Assert.Equal((1, 0), (Island.CurrentStageId, Island.GetStage(1)!.PlayTime));
    }

    [Fact]
    public void Without_hearts_the_shop_opens_instead_of_the_stage()
    {
        // Takes all five hearts before the map is loaded, so that the start button has none to
        // spend.
        Assert.True(Ask(static done => Server.Instance.userAttr_heart_decr(done, 5, change_heart_last: true)));
        Arrive(From(ESceneType.TitleScene));
        Map.ScrollView.GetStageView(1)!._btnSelf.Click();
        Opened<PopupStageReady>().BTN_Start.Click();
        Opened<PopupAdsLackHeart>().BTN_btnClose.Click(); // no video, thank you
        Assert.True(Opened<PopupCashShop>().OBJ_shopHeart.ActiveSelf);
        Popups.topPopup!.Exit();

        Time.Clock.Simulate(Time.Clock.GetUtcNow().AddMinutes(16)); // one has come back
        // With the shop closed, the same PopupStageReady is on top again, and its start works as
        // soon as the heart is counted.
        Until(static () => Me.Instance.HeartCount == 1 && Popups.topPopup is PopupStageReady);
        ((PopupStageReady)Popups.topPopup!).BTN_Start.Click();
        Until(static () => KzmSceneManager.Instance.CurrSceneType == ESceneType.InGameScene);
    }

    [Fact]
    public void A_start_that_the_server_refuses_keeps_its_booster_for_the_next()
    {
        Assert.True(Ask(static done => Server.Instance.userAttr_heart_decr(done, 5, change_heart_last: true)));
        Arrive(From(ESceneType.TitleScene));
        Map.ScrollView.GetStageView(1)!._btnSelf.Click();
        var ready = Opened<PopupStageReady>();
        ready._items[0].BTN_Self.Click();
        Assert.Equal("2", ready._items[0].TXT_Count.Text);
        // Sets only the count held in ServerModel, after all five hearts were taken. With 1 there,
        // the start gets past the check that would open PopupAdsLackHeart, and the refusal has to
        // come from the server.
        ServerModel.Instance.user_attr.heart = 1; // the server knows better

        ready.BTN_Start.Click();
        Until(static () => Popups.topPopup is SimplePopup { TakesInput: true });
        // Closes an alert on each pass. The "&& false" keeps the wait going after a close, so it
        // ends only when the popup on top is no alert, even if several come in a row.
        Until(static () => Popups.topPopup is not SimplePopup popup || (popup.OnCloseBackButton() && false));
        Assert.True(ready.TakesInput && ready.isBackButtonUsable);
        // The booster was taken before the start failed, so it has to stay chosen and marked as
        // prepaid.
        Assert.True(ready._items[0] is { Selected: true, IMG_Prepaid.IsActiveAndEnabled: true });
    }

    [Fact]
    public void The_last_stage_of_an_episode_opens_the_next_with_its_gate()
    {
        Reach(20);
        Clear(20);
        var result = Opened<PopupStageClear>();
        // Episodes have 20 stages here, so the gate of episode 2 stands before stage 21. It is
        // still shut while the result shows, and the same object is checked again after the way
        // through the reward.
        var gate = Map.ScrollView._curWorldMapSeason.HurdleOf(2);
        Assert.True(gate._blinds.IsActive);
        result.BTN_NextStage.Click();
        Assert.Equal("POPUP_EPISODEREWARD_EPISODE".Locale(1), Opened<PopupUnlockReward>().TXT_EpisodeId.Text);
        Popups.topPopup!.Exit();
        Assert.Equal("TITLE_STAGE".Locale(21), Opened<PopupStageReady>().TXT_Title.Text);
        Popups.topPopup!.Exit();
        Rest();
        Assert.False(gate._blinds.IsActive);
        Assert.Equal(
            (21, 2, 105L),
            (Island.CurrentStageId, Island.CurrentEpisodeId, Me.Instance.GetMoney(EItemType.RUBY))
        );

        // A replay with one star must neither move the current stage from 21 nor lower the three
        // stars already won.
        Clear(20, stars: 1); // once more opens nothing
        Opened<PopupStageClear>().BTN_GotoWorldMap.Click();
        Rest();
        Assert.Equal((21, 3), (Island.CurrentStageId, Island.GetStage(20)!.StarCount));
    }
}
