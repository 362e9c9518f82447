/*
 * Follows the player from the ready popup with its boosters and hearts, through the start and its
 * payments, to the result popup. Most steps go through OpenReady and presses on cells and buttons,
 * and tests that enter play wait until the game scene is up and loading has ended before they
 * compare hearts or items. Some states are set directly instead: item counts come from server
 * answers written by hand and given to Model, failures from the Network switches, and passing time
 * from a moved Now.
 */
using KZMAds;
using Zemvora2.ClientDatas;
using Zemvora2.Popup.StageReady;
using static Zemvora2.EStageClearType;

namespace Zemvora2.Tests;

public sealed class StageStartTests : GameTest
{
    const int Moves = (int)EItemSubType.ADD_3TURNS;

    static PopupStageReady OpenReady(int stage, EWorldType world = EWorldType.ISLAND)
    {
        Popups.Show<PopupStageReady>(param: KZMCommon.Hash("p1", world, "p2", stage));
        return Opened<PopupStageReady>();
    }

    /// <summary>
    /// Expects a player who began with 5 hearts and 3 boosters of three moves, and started with one
    /// of them chosen. One payment leaves 4 and 2; a second booster payment would leave 1. The item
    /// call before the comparison brings the counts from the server, so a wrong local count cannot
    /// hide a double payment.
    /// </summary>
    static void AssertPlaysWithOnePayment()
    {
        Until(static () => Scene == ESceneType.InGameScene && !SimpleLoading.IsActive());
        // Must be read before the booster adds its moves. Read later, the wait for three more
        // would not end.
        var turns = GameInfo.INDEX_REMAIN_TURN;
        Until(() => GameInfo.INDEX_REMAIN_TURN == turns + 3);
        Assert.True(Ask(static done => Server.Instance.item(done)));
        Assert.Equal((4, 2), (Me.Instance.HeartCount, Model.GetItemCount(Moves)));
    }

    [Theory]
    [InlineData(5)]
    [InlineData(0)]
    public void A_start_in_a_time_of_free_hearts_costs_and_needs_none(int hearts)
    {
        StartOnMap(events: [EGameEventId.HOTTIME_HEART]);
        if (hearts < 5)
            Assert.True(Ask(done => Server.Instance.userAttr_heart_decr(done, 5 - hearts, change_heart_last: true)));
        Press(OpenReady(1).BTN_Start);
        Until(static () => Scene == ESceneType.InGameScene && !SimpleLoading.IsActive());
        Assert.Equal(hearts, Me.Instance.HeartCount);
        // The clock passes the end of the free time while the stage is still open. The exit popup
        // therefore has to go by what this start cost, not by whether hearts are free now.
        Now += TimeSpan.FromDays(14);
        Assert.Equal(TimeSpan.Zero, FreeHearts.RemainingTime); // yet nothing was spent
        Popups.Show<PopupGameExit>(static popup => popup.SetInfo(PopupGameExit.EState.EXIT, new GameManager()));
        Assert.DoesNotContain("POPUP_GAME_EXIT_HEART".Locale(), TextOf(Opened<PopupGameExit>()));
    }

    [Theory]
    [InlineData(EWorldType.ISLAND, 10, "heart_use stage_start bgm_ingame_island mission_notice stage_ready stage_go")]
    [InlineData(
        EWorldType.SPACE,
        10,
        "heart_use_space stage_start_space bgm_ingame_space mission_notice_space stage_ready stage_go"
    )]
    [InlineData(EWorldType.ISLAND, 14, "heart_use qep_stage_start bgm_ingame_qep mission_notice stage_ready stage_go")]
    public void The_way_into_play_sounds_as_its_stage(EWorldType world, int stage, string sounds)
    {
        StartOnMap(stage, world);
        var ready = OpenReady(stage, world);
        List<string> heard = [];
        SoundsOf(ready.BTN_Start.Click);
        Until(() =>
        {
            var clips = SoundManager
                .Instance.Object.AllInChildren<SoundChannel>()
                .Select(static channel => channel.Clip);
            // Only names not yet in the list are added, so it keeps the order of first appearance,
            // and a clip that plays through many passes counts once.
            heard.AddRange(clips.Select(static clip => clip?.Name).OfType<string>().Except(heard).ToList());
            return SceneManager.FindFirst<GameEngine>() is { IS_TOUCHABLE: true };
        });
        Assert.Equal(sounds, string.Join(' ', heard.Except(["button", "popup"])));
    }

    [Theory] // hearts that are missing since ten minutes ago, and the seconds to the next one after a start
    [InlineData(0, 900)]
    [InlineData(1, 300)]
    public void The_wait_for_a_heart_begins_with_the_first_that_is_missing(int missing, int seconds)
    {
        StartOnMap(stage: 12);
        if (missing > 0)
            Assert.True(Ask(done => Server.Instance.userAttr_heart_decr(done, missing, true)));
        Now += TimeSpan.FromMinutes(10);
        Press(OpenReady(12).BTN_Start);
        Until(static () => Scene == ESceneType.InGameScene && !SimpleLoading.IsActive());
        Assert.Equal(4 - missing, Me.Instance.HeartCount);
        // A heart takes 900 seconds. With none missing, the wait begins with the start itself;
        // with one missing for ten minutes, 600 seconds have gone and 300 are left. The range lets
        // up to 60 seconds run off while the stage loads.
        Assert.InRange(Model.HeartSimulator.NextHeartRemainSeconds, seconds - 60, seconds);
    }

    [Fact]
    public void The_cell_of_a_booster_tells_how_to_get_it()
    {
        // A booster, how many the player has, what its cell says, and what a press does.
        (EItemSubType Booster, int Owned, string Says, string Then)[] cells =
        [
            (EItemSubType.ADD_3TURNS, 3, "3", "2, chosen"),
            (EItemSubType.RANDOM_BLIV, 0, "+", nameof(PopupBuyItem)),
            (EItemSubType.CALLING_SUPPORT_GROUP, 0, "?", nameof(PopupHowToGetEventItem)),
            (EItemSubType.FIRECRACKER_BLIV, 3, "3", "3"), // the stage has none
        ];
        StartOnMap(stage: 23);
        // All counts are in the model before the first popup opens, so the cells do not depend on
        // the order of the rows.
        foreach (var (booster, owned, _, _) in cells)
            Model.ParseServerResponse(
                0,
                $$$"""{"data": {"item_set": {"{{{(int)booster}}}": {"item_id": "{{{(int)booster}}}", "count": {{{owned}}}} } } }"""
            );
        foreach (var (booster, owned, says, then) in cells)
        {
            var cell = OpenReady(23)._items.Single(cell => cell.ItemId == (int)booster);
            // The booster stands on both sides only so that a failure names the row it came from.
            Assert.Equal((booster, says), (booster, TextOf(cell)));
            cell.BTN_Self.Click();
            Pass(0.5);
            // If the ready popup is still on top, the press acted on the cell, whose text is the
            // answer: choosing one of 3 leaves "2, chosen". Otherwise the answer is the popup that
            // the press opened.
            var answer =
                TopPopup is PopupStageReady
                    ? TextOf(cell) + (cell.Selected ? ", chosen" : "")
                    : TopPopup!.GetType().Name;
            Assert.Equal((booster, then), (booster, answer));
            SkipToRest();
        }
    }

    [Fact]
    public void Boosters_stay_chosen_from_stage_to_stage_until_they_are_put_back()
    {
        StartOnMap(stage: 10);
        Press(OpenReady(10)._items[0].BTN_Self);
        Press(Opened<PopupStageReady>()._items[3].BTN_Self); // the player has none
        Press(Opened<PopupBuyItem>().CLS_TryBuyItem_LIST[0].BTN_TryBuy);
        Press("BTN_yes");
        Press("BTN_ok");
        // The booster just bought is chosen at once: one is owned and one is set aside, so its
        // cell shows 0. Putting it back later makes that 1.
        Assert.Equal("2, chosen | 0, chosen", AtNextLook());

        Press(Opened<PopupStageReady>()._items[0].BTN_Self);
        Assert.Equal("3 | 0, chosen", AtNextLook());
        Press(Opened<PopupStageReady>()._items[3].BTN_Self);
        Assert.Equal("3 | 1", AtNextLook());

        // Describes both cells, closes the popup and opens it for another stage, where they must
        // read the same. It leaves that popup open, and the next presses rely on it.
        static string AtNextLook()
        {
            var before = Describe(Opened<PopupStageReady>());
            Press(Opened<PopupStageReady>().BTN_Close);
            Rest();
            Assert.Equal(before, Describe(OpenReady(9)));
            return before;
        }
        static string Describe(PopupStageReady ready) =>
            string.Join(
                " | ",
                new[] { ready._items[0], ready._items[3] }.Select(static cell =>
                    cell.TXT_Count.Text + (cell.Selected ? ", chosen" : "")
                )
            );
    }

    [Fact]
    public void What_the_random_box_brought_comes_along_by_itself()
    {
        const int Drawn = (int)EItemSubType.RANDOMBOX_CIRCLE_BLIV;
        StartOnMap(stage: 20);
        Assert.False(BoxOf(OpenReady(20)).Selected);
        // The popup is closed and opened anew, so that the box is built with the drawn item
        // already in the model. It must then be chosen and carry the id of that item instead of
        // waiting for a press.
        Press(Opened<PopupStageReady>().BTN_Close);
        Rest();
        Model.ParseServerResponse(
            0,
            $$$"""{"data": {"item_set": {"{{{Drawn}}}": {"item_id": "{{{Drawn}}}", "count": 1} } } }"""
        );
        var box = BoxOf(OpenReady(20));
        Assert.Equal((true, Drawn), (box.Selected, box.ItemId));

        static StageReadyItem BoxOf(PopupStageReady ready) => ready._items.Single(static item => item.IsRandomBox);
    }

    [Fact]
    public void No_press_during_a_start_changes_what_was_paid_for()
    {
        StartOnMap(stage: 10);
        var ready = OpenReady(10);
        Press(ready._items[0].BTN_Self);

        Press(ready.BTN_Start);
        // Until calls this again and again while the start is under way, so every round presses
        // each button and the back button once more. It ends when the popup is gone, which must be
        // asked first, as its buttons can no longer be used then.
        Until(() =>
        {
            if (!ready.IsAlive)
                return true;
            // Works on a copy of the list, so a click that changes the popup's children cannot
            // disturb the loop.
            foreach (var button in ready.Object.AllInChildren<Button>().ToList())
                button.Click();
            Assert.False(ready.OnCloseBackButton());
            Assert.Same(ready, TopPopup);
            return false;
        });

        AssertPlaysWithOnePayment();
    }

    /// <summary>
    /// With isServed true the server acts and only its answer is lost; with false the call does not
    /// get through. In all four rows the booster is already paid when the start fails, even where
    /// the heart call is the one that failed. The next popup must therefore show it as prepaid,
    /// also after a restart of the game.
    /// </summary>
    [Theory]
    [InlineData("item/use", true, false)]
    [InlineData("item/use", true, true)]
    [InlineData("heart", true, false)]
    [InlineData("heart", false, true)]
    public void A_booster_of_a_failed_start_comes_along_and_is_paid_once(string call, bool isServed, bool restarts)
    {
        StartOnMap(stage: 10);
        var ready = OpenReady(10);
        Press(ready._items[0].BTN_Self);
        bool IsFailing(string asked) => asked.Contains(call);
        Network.IsAnswerLost = asked => isServed && IsFailing(asked);
        Network.IsAway = asked => !isServed && IsFailing(asked);
        Press(ready.BTN_Start);
        Opened<SimplePopup>();
        // Both switches go off before the second try, which has to succeed.
        Network.IsAnswerLost = Network.IsAway = static _ => false;
        Press(SkipTo<PopupStageReady>().BTN_Close);
        Rest();
        if (restarts)
            Restart();

        ready = OpenReady(9);
        Assert.True(ready._items[0].IMG_Prepaid.IsActiveAndEnabled);
        // A press on a prepaid cell does not put the booster back but shows a notice. The start
        // below still brings its three moves.
        Press(ready._items[0].BTN_Self);
        Assert.Equal("READY_PREPAID".Locale(), TopIndicatorManager.Instance.TXT_txtContent.Text);
        Press(ready.BTN_Start);

        AssertPlaysWithOnePayment();
        // The prepaid mark must be used up by the start that it served, or the same payment would
        // count again for a later one.
        Assert.Empty(StageFare.PrepaidItemIds);
    }

    [Fact]
    public void The_card_recommends_a_booster_until_one_is_chosen_and_then_sells_more()
    {
        // Prices are fixed before the start, because the text "900" is compared below.
        FixPrices();
        StartOnMap(stage: 20);
        var ready = OpenReady(19);
        Assert.True(ready.CLS_RemainingItemDetail.OBJ_self.IsActive);

        Press(ready._items[0].BTN_Self);
        Assert.Equal("900", ready.CLS_ItemDetail.TXT_Price.Text);
        Press(ready.CLS_ItemDetail.BTN_TryBuy);
        Opened<PopupBuyItem>().Exit();

        // Pressing the chosen cell again puts the booster back, and with none chosen the
        // recommendation returns.
        Press(Opened<PopupStageReady>()._items[0].BTN_Self);
        Assert.True(ready.CLS_RemainingItemDetail.OBJ_self.IsActive);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(0)]
    public void A_timed_booster_costs_none_until_its_time_is_over(int owned)
    {
        const int LongSeconds = 2 * 60 * 60;
        StartOnMap(stage: 10);
        // expire_at is given in milliseconds since the Unix epoch, as text.
        var end = Now.AddSeconds(LongSeconds).ToUnixTimeMilliseconds();
        var timed = ServerStatics.Item.ToInfiniteSubType((int)EItemSubType.RANDOM_BLIV);
        Model.ParseServerResponse(
            0,
            $$"""
            {"data": {"item_set": {
                "{{(int)EItemSubType.RANDOM_BLIV}}": {"count": {{owned}} },
                "{{timed}}": {"count": 1, "expire_at": "{{end}}"} } } }
            """
        );
        var booster = OpenReady(10)._items[1];
        Press(booster.BTN_Self);
        // Two hours are 120 minutes, more than the two digits can show, hence 99.
        Assert.Equal("99", booster.TXT_FreeRemainingTime.Text); // minutes at most
        // Leaves 30 seconds, of which the next line uses about one, so the cell must now count in
        // seconds, from 00:20 to 00:29.
        Now = Now.AddSeconds(LongSeconds - 30);
        Pass(1);
        Assert.Matches("^00:2[0-9]$", booster.TXT_FreeRemainingTime.Text);
        // The count still equals what was owned, even 0: a timed booster can be chosen without
        // taking one from the stock.
        Assert.Equal((true, true, $"{owned}"), (booster.Selected, booster.IsFree, booster.TXT_Count.Text));

        // With the second already passed this makes 32, beyond the 30 that were left. The booster
        // must then drop out of the choice by itself, and not go on as a counted one where 3 are
        // owned.
        Pass(31);
        Assert.Equal((false, false, $"{owned}"), (booster.Selected, booster.IsFree, booster.TXT_Count.Text));
        Assert.False(booster.IMG_Free.IsActiveAndEnabled);
    }

    /// <summary>
    /// The first two rows bring the same package, yet stage 14 explains its mandus: they go before
    /// the booster that was chosen.
    /// </summary>
    [Theory] // the stage, the package of boosters that come along, and what is explained on the way
    [InlineData(14, 113, "QEP")]
    [InlineData(30, 113, "LIGHTNING")]
    [InlineData(30, 110, "FIRECRACKER")]
    public void The_way_into_a_stage_explains_its_mandus_or_a_booster(int stage, int package, string tip)
    {
        StartOnMap(stage);
        Assert.True(Ask(done => PackageBuying.Pay(package, "", done.Invoke)));
        var bought = Statics.Instance.item_package[package].Items[0].item_subId;
        Press(OpenReady(stage)._items.Single(cell => cell.ItemId == bought).BTN_Self);
        Press(Opened<PopupStageReady>().BTN_Start);
        // The tip is read while the loading screen shows it, not after play has begun.
        Until(static () => SimpleLoading.IsShownTip);
        Assert.Equal($"LOADING_TIP_{tip}".Locale(), SimpleLoading.Initialize().TXT_tip.Text);
    }

    [Fact]
    public void A_film_before_the_stage_brings_a_booster()
    {
        StartOnMap(stage: 30);
        Until(static () => AdsManager.Instance.IsRewardVideoLoaded());
        var ready = OpenReady(30);

        Press(ready.BTN_Ads);

        Opened<PopupAdsReward>();
        // Three at the beginning and one for the film.
        Assert.Equal("4", ready._items[0].TXT_Count.Text);
    }

    [Fact]
    public void A_film_after_a_first_clear_pays_coins_once()
    {
        StartOnMap();
        Until(static () => AdsManager.Instance.IsRewardVideoLoaded());
        Clear(1);
        var result = SkipTo<PopupStageClear>();
        // Both values are taken before the film, so that the rise in the player's coins can be
        // compared with the rise in the number on the result. The button must be gone afterwards,
        // which keeps the film from paying twice.
        var (coins, bonus) = (Model.user_attr.coin, int.Parse(result.TXT_BonusCoin.Text));
        Press(result.BTN_Ads);
        Opened<PopupAdsReward>().Exit();
        Opened<PopupStageClear>();
        var paid = Model.user_attr.coin - coins;
        Assert.True(paid > 0);
        Assert.Equal(($"{bonus + paid}", false), (result.TXT_BonusCoin.Text, result.BTN_Ads.IsActiveAndEnabled));
    }

    [Fact]
    public void Only_a_better_result_gives_the_heart_back()
    {
        StartOnMap(stage: 14);
        // In order: a first clear, the same stars again, and one star more. The rounds build on
        // each other, so their order matters.
        foreach (var (stars, heartsBack) in new[] { (1, 1), (1, 0), (2, 1) })
        {
            Assert.True(Ask(static done => Server.Instance.userAttr_heart_decr(done, 1, true)));
            // Read after a heart has been spent and before the clear, so heartsBack is the plain
            // difference.
            var hearts = Me.Instance.HeartCount;

            Clear(14, stars);
            var result = SkipTo<PopupStageClear>();

            Assert.Equal(hearts + heartsBack, Me.Instance.HeartCount);
            Assert.True(result.SDB_Clear_Qep.Object.IsActive); // it is a stage of mandus
            SkipToRest();
        }
    }

    [Fact]
    public void The_result_says_when_the_heart_comes_back_and_leads_on_after_a_first_clear()
    {
        StartOnMap();
        // A real clear with two stars comes first. The results below are then handed to the map
        // scene as if play had just ended, which lets each type be shown for the same stage and
        // stars.
        Clear(1, stars: 2);
        SkipToRest();
        List<(EStageClearType Type, bool GivesHeart, string LargeButton)> results = [];
        foreach (var type in (EStageClearType[])[Clear_SameStars, Clear_PlusStars, Clear_First])
        {
            WorldMap.WorldMapSceneMain.SetOpenParam(
                new()
                {
                    PreSceneType = ESceneType.InGameScene,
                    WorldType = EWorldType.ISLAND,
                    StageId = 1,
                    GameResult = new(1, 1, (int)type, score: 300, starCount: 2),
                }
            );
            Load(ESceneType.WorldMapScene);
            var result = SkipTo<PopupStageClear>();
            var heard = SoundsOf(static () => Pass(2));
            Assert.Equal(["star1", "star2"], heard.Where(static sound => sound.StartsWith("star")).Order());
            var ways = (Button[])[result.BTN_NextStage, result.BTN_GotoWorldMap, result.BTN_ShowDailyStage];
            // Single fails when none or more than one of the three buttons is active, so this also
            // checks that exactly one way on is offered.
            var way = ways.Single(static button => button.Object.IsActive);
            results.Add((type, result.SDB_StageClearBonus.Object.IsActive, way.Name));
            SkipToRest();
        }
        // Compared together at the end, so a failure shows all three types side by side.
        Assert.Equal(
            [
                (Clear_SameStars, false, "BTN_GotoWorldMap"),
                (Clear_PlusStars, true, "BTN_GotoWorldMap"),
                (Clear_First, true, "BTN_NextStage"),
            ],
            results
        );
    }
}
