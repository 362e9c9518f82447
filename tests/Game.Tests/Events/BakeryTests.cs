/*
 * Plays the bakery event from the map: clearing stages for materials, buying baskets, baking,
 * hurrying, collecting and receiving the reward for the rank. Most tests start on the map, open
 * the kitchen by its banner and move the clock by setting Now, often followed by a restart so that
 * the client loads its state anew. Helpers such as Buy, Bake and Admire check what their popups
 * show as they go, so they are assertions as much as steps. Where the screen doesn't matter, a
 * test calls the event machine or the server directly.
 */
using KZMGameEventMachine;
using Zemvora2.ClientDatas;

namespace Zemvora2.Tests;

/// <summary>The bakery through its own buttons, with the real content and server.</summary>
public sealed class BakeryTests : GameTest
{
    /// <summary>
    /// The ids of the five materials follow one another from the egg on, which Stock relies on.
    /// </summary>
    const int Egg = (int)EEventGoodType.EGG,
        Cookie = 1;

    /// <summary>
    /// Looked up at each use, because a restart may put another machine in its place. It is null
    /// while no bakery event is loaded.
    /// </summary>
    static GameEventMachine_BAKERY Bakery => GameEventMachine_BAKERY.Current!;
    static PopupBakeryEventMain Kitchen => Opened<PopupBakeryEventMain>();
    static long Rubies => Me.Instance.GetMoney(EItemType.RUBY);
    static int Stock => Enumerable.Range(Egg, 5).Sum(good => Bakery.GetMaterialCount(good));
    static int[] Recipes => [.. Statics.Instance.bakery_cook_data.Values.Select(static recipe => recipe.id)];
    static int Desserts => Model.bakery_info.complete_count.ToInt();

    /// <summary>
    /// One long story, in which every part builds on the goods, desserts and scores of the part
    /// before.
    /// </summary>
    [Fact]
    public void A_baker_gathers_bakes_comes_back_hurries_fills_the_collection_and_learns_the_rank()
    {
        StartOnMap(stage: 12, events: [EGameEventId.BAKERY]);
        Assert.Equal(8, Stock);
        Clear(12);
        // The stage just cleared brought one strawberry.
        Assert.Equal(1, Bakery.GetMaterialCount((int)EEventGoodType.STRAWBERRY));
        Until(() => SceneManager.FindFirst<PopupBakeryEventClearStageReward>() is { isOpend: true });
        SkipToRest();
        OpenKitchen();
        var rubies = Rubies;
        Buy(Kitchen.BTN_BuyMaterialForFree);
        Buy(Kitchen.BTN_BuyMaterial);
        // Two baskets were taken, but only the second was paid for.
        Assert.Equal(rubies - 10, Rubies);

        Bake(0);
        Assert.NotNull(Bakery.ReadyAt);
        // Nine hours pass while the game is closed, so the first oven is done on return.
        Now += TimeSpan.FromHours(9);
        StartToWorlds();
        EnterMap();
        Press(SkipTo<PopupBakeryEventMain>()._ovens[0].BTN_GetDessert);
        Admire();
        SkipToRest();
        Clear(1);
        SkipToRest();
        OpenKitchen();
        Bake(2);
        // The price depends on the time left, so it has to be read before the press empties the
        // oven.
        var price = Bakery.PriceToSkip(Bakery.GetOven(2)!.EndAt - TimeManager.GetUtcNow());
        // Read again, since stages cleared in between may have changed the balance.
        rubies = Rubies;
        Press(Kitchen._ovens[2].BTN_FinishCookingNow);
        AnswerAlert();
        Admire();
        // The two desserts are the one fetched after the break and the one just hurried.
        Assert.Equal((rubies - price, 2), (Rubies, Desserts));

        // Find returns 0 when no recipe is left with a count of "0", and the pattern then ends the
        // loop. Until then each round gathers for one missing recipe, bakes it in the second oven
        // and waits one second longer than it takes.
        while (Array.Find(Recipes, static recipe => Bakery.GetCookHistory(recipe)!.count == "0") is > 0 and var lacking)
        {
            Gather(lacking);
            Bake(1, lacking);
            Now += TimeSpan.FromSeconds(Bakery.GetCookData(lacking)!.cook_duration + 1);
            Press(Kitchen._ovens[1].BTN_GetDessert);
            Admire();
        }
        Press(Kitchen.BTN_DessertCollection);
        var score = Model.bakery_history_set.Values.Sum(baked => baked.score.ToInt());
        var collection = Opened<PopupBakeryCollection>();
        Assert.Equal($"{score}", collection.TXT_Score.Text);
        var lines = Autopilot.Shown<BakeryEvent_CollectListItemView>(collection.Object).ToList();
        Assert.NotEmpty(lines);
        // A dash would stand for a recipe not baked yet, and the loop above has baked them all.
        Assert.DoesNotContain(lines, static line => line.TXT_Count.Text == "-");
        var best = Model.bakery_history_set.Values.Max(static baked => baked.score.ToInt());
        // The largest Y is the topmost line, so this proves that the highest score is listed
        // first.
        var first = lines.MaxBy(static line => line.Object.WorldPosition2.Y)!;
        Assert.Equal($"{best}", first.TXT_CumulativeCount.Text);

        Now = Event!.RewardAt;
        Restart();
        // The first request for the reward loses its answer: a message must appear in place of the
        // reward. Pressing the banner again then has to bring the reward after all.
        Network.LoseAnswerOnce("contest/reward");
        PressBanner();
        Until(() => SceneManager.FindFirst<SimplePopup>() is not null);
        Assert.Null(SceneManager.FindFirst<PopupBakeryEventReward>());
        SkipToRest();
        PressBanner();
        Press(Opened<PopupBakeryEventReward>().BTN_Ok);
        Assert.True(Bakery.RewardComponent.IsRewarded);
        // After the reward the kitchen can still be looked at, but no longer used.
        Assert.False(Kitchen._ovens[0].BTN_TryCook.IsInteractable);
    }

    [Fact]
    public void Who_lacks_materials_and_has_cleared_the_island_is_led_to_space()
    {
        // With only 20 stages in the tables, clearing stage 20 finishes the island. The tables
        // have to be written before the game starts and reads them.
        WriteStageTables(20);
        StartOnMap(stage: 20, events: [EGameEventId.BAKERY]);
        Clear(20);
        SkipToRest();
        OpenKitchen();
        Press(Kitchen._ovens[0].BTN_TryCook);
        var oven = Opened<PopupBakeryEventOven>();
        Press(
            Autopilot
                .Shown<BakeryEvent_CookListItemView>(oven.Object)
                .First(cell => cell.AIMG_Icon.Image.IsGrey)
                .BTN_Self
        );

        Press(oven.BTN_GotoStage);
        Assert.Contains("BAKERY_CONFIRM_GOTO_SPACE".Locale(), AnswerAlert());

        Until(() => WorldMap.WorldMapSceneMain.WorldType == EWorldType.SPACE);
        Pass(1);
        // The move to space must not leave the kitchen open behind it.
        Assert.Null(SceneManager.FindFirst<PopupBakeryEventMain>());
        SkipToRest();
    }

    [Fact]
    public void The_best_recipe_that_can_be_baked_in_time_comes_first_and_of_those_that_cannot_be_baked_the_most_modest()
    {
        (int Id, int Eggs, int Score, int Days)[] recipes =
        [
            (1, 1, 100, 1),
            (2, 1, 300, 1),
            (3, 99, 400, 1),
            (4, 99, 200, 1),
            (5, 1, 500, 9),
        ];
        // The doubled braces belong to the interpolation, so single ones stay plain JSON. Days are
        // turned into seconds: 9 days give 777,600, too long for the event.
        var rows = recipes.Select(static recipe =>
            $$"""{"id": {{recipe.Id}}, "group_id": 1, "material": "15:101:{{recipe.Eggs}}", "reward_hat": {{recipe.Score}}, "cook_duration": {{recipe.Days * 86_400}}}"""
        );
        WriteTable("bakery_cook_data", $"[{string.Join(',', rows)}]");
        StartOnMap(events: [EGameEventId.BAKERY]);
        OpenKitchen();
        Press(Kitchen._ovens[0].BTN_TryCook);
        var oven = Opened<PopupBakeryEventOven>();
        // Sorted as one reads, by row and then from left to right. Y is cut to a whole number so
        // that tiny differences within a row don't break it up.
        var cells = Autopilot
            .Shown<BakeryEvent_CookListItemView>(oven.Object)
            .OrderByDescending(static cell => (int)cell.Object.WorldPosition2.Y)
            .ThenBy(static cell => cell.Object.WorldPosition2.X)
            .ToList();
        // The last character of the sprite's name is the recipe's id. Recipes 2 and 1 can be
        // baked, with scores of 300 before 100. Recipe 5 has its eggs but takes too long, and 4
        // and 3 lack eggs, with 200 before 400.
        Assert.Equal(["2", "1", "5", "4", "3"], cells.Select(static cell => cell.AIMG_Icon.Image.Sprite!.Name[^1..]));

        // The fourth cell is recipe 4, which lacks eggs, so the button leads to a stage.
        Press(cells[3].BTN_Self);
        Press(oven.BTN_GotoStage);
        Opened<PopupStageReady>();
    }

    [Fact]
    public void The_first_lesson_closes_only_from_its_second_page()
    {
        BeginEvents(EGameEventId.BAKERY);
        StartToWorlds();
        EnterMap();
        var lesson = SkipTo<PopupBakeryEventTuto>();
        List<string> pages = [lesson.TXT_Page.Text];
        Assert.False(lesson.BTN_Close.IsActiveAndEnabled);
        // Next, back and the two tabs are tried in turn, so each has to change the page.
        foreach (var button in (Button[])[lesson.BTN_btnNext, lesson.BTN_btnPrev, lesson.BTN_Cook, lesson.BTN_Material])
        {
            Press(button);
            pages.Add(lesson.TXT_Page.Text);
        }
        var (materials, baking) = ("BAKERY_TUTO_MATERIAL_DESC".Locale(), "BAKERY_TUTO_COOK_DESC".Locale());
        Assert.Equal([materials, baking, materials, baking, materials], pages);
        // The first page is showing again, but the second has been seen, and so the button now
        // works.
        Press(lesson.BTN_Close);
        Until(() => lesson.isClosed);
    }

    [Fact]
    public void Who_has_cleared_all_of_space_earns_the_fine_box_in_its_last_episode()
    {
        WriteStageTables(20);
        StartOnMap(stage: 20, world: EWorldType.SPACE, events: [EGameEventId.BAKERY]);
        // The last stage is cleared twice, and each time brings one strawberry although nothing
        // new is left to reach.
        for (var clear = 0; clear < 2; clear++)
        {
            Clear(20, world: EWorldType.SPACE);
            SkipToRest();
        }
        Assert.Equal(2, Bakery.GetMaterialCount((int)EEventGoodType.STRAWBERRY));
    }

    [Fact]
    public void The_server_refuses_what_is_not_earned_and_the_free_set_returns_with_the_day()
    {
        StartOnMap(events: [EGameEventId.BAKERY]);
        var server = Server.Instance;
        // These calls go past the buttons straight to the server, which has to refuse by itself: a
        // recipe out of reach, an oven out of reach, and an empty oven to be finished.
        Assert.False(Ask(done => server.bakery_cook_start(done, oven_id: 0, cook_id: 8)));
        Assert.False(Ask(done => server.bakery_cook_start(done, oven_id: 3, Cookie)));
        Assert.False(Ask(done => server.bakery_cook_complete(done, oven_id: 0, is_instant: true)));
        Assert.True(Ask(done => Bakery.TryCook(0, Cookie, done)));
        // The cookie has only just gone in, so taking it out without paying is refused.
        Assert.False(Ask(done => server.bakery_cook_complete(done, oven_id: 0, is_instant: false)));
        Assert.True(Ask(Bakery.TryBuyMaterials));
        // The free basket was taken one line above, so a second one on the same day is refused.
        Assert.False(Ask(done => server.bakery_material_buy(done, is_free: true)));
        // Fractions of a second are dropped: 1800.9 seconds cost as much as 1800, while 1801 cost
        // one ruby more.
        Assert.Equal(2, Bakery.PriceToSkip(TimeSpan.FromSeconds(1800.9)));
        Assert.Equal(3, Bakery.PriceToSkip(TimeSpan.FromSeconds(1801)));

        // Exactly 24 hours after the start of the event counts as the next day.
        Now = Event!.Start + TimeSpan.FromHours(24);
        Restart();
        Assert.True(Bakery.IsMaterialFreeToBuy);
        Assert.True(Ask(Bakery.TryBuyMaterials));
    }

    [Fact]
    public void The_end_of_play_closes_the_recipes_and_pays_the_rank_once()
    {
        LetRivalsRest();
        BeginEvents(EGameEventId.BAKERY);
        Now = Event!.RewardAt - TimeSpan.FromHours(2);
        Restart();
        for (var dessert = 0; dessert < 8; dessert++)
        {
            // The first basket is free and later ones are paid, until the stock is enough for one
            // more cookie.
            while (!Bakery.HasAllMaterials(Bakery.GetCookData(Cookie)))
                Assert.True(Ask(Bakery.TryBuyMaterials));
            Assert.True(Ask(done => Bakery.TryCook(0, Cookie, done)));
            Assert.True(Ask(done => Bakery.TryCompleteCookImmediately(0, done)));
        }
        // Forty seconds are left, too few for a recipe, and so the popup says that it's too late.
        Now = Event.RewardAt - TimeSpan.FromSeconds(40);
        Restart();
        OpenKitchen();
        Press(Kitchen._ovens[0].BTN_TryCook);
        Assert.Equal("BAKERY_OVEN_TOO_LATE".Locale(), Opened<PopupBakeryEventOven>().TXT_LastDay.Text);
        SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", "E_NETWORK_ERROR"); // the result waits until it is read
        // The 45 seconds carry the clock past the end while the alert is still open, so the reward
        // must wait until the alert is answered.
        Pass(45);
        AnswerAlert();

        var reward = Opened<PopupBakeryEventReward>();
        Assert.True(reward.TXT_RewardToMessageBox.IsActiveAndEnabled);
        Press(reward.BTN_Ok);
        Assert.False(Kitchen.BTN_BuyMaterial.IsInteractable);
        // However the reward popup came up, the server was asked for the reward once only.
        Assert.Single(Network.Asked, call => call.Contains("contest/reward"));

        SkipToRest();
        Finish(GameEventPopupController.Instance!.ShowAllRewardPopups()); // the kitchen doesn't open once more
    }

    [Fact]
    public void Who_comes_back_after_the_end_sees_the_reward_when_the_title_lies_behind_them()
    {
        LetRivalsRest();
        StartOnMap(events: [EGameEventId.BAKERY]);
        Assert.True(Ask(done => Bakery.TryCook(0, Cookie, done)));
        Assert.True(Ask(done => Bakery.TryCompleteCookImmediately(0, done)));
        OpenKitchen();
        // The end of the event falls into the time the app is in the background. On return the
        // player is sent to the title, and the reward shows after entering the map again.
        App.SetAway(true);
        Now = Event!.RewardAt;
        App.SetAway(false);
        Assert.Contains("ALERT_GO_TO_TITLE".Locale(), AnswerAlert());
        StartToWorlds();
        EnterMap();
        SkipTo<PopupBakeryEventReward>();
    }

    [Fact]
    public void A_stage_that_brought_nothing_shows_no_box()
    {
        StartOnMap(events: [EGameEventId.BAKERY]);
        // Called with no stage cleared since the start, so there is nothing to show.
        Bakery.ShowIndicator();
        Pass(0.5);
        Assert.Null(SceneManager.FindFirst<PopupBakeryEventClearStageReward>());
        Rest();
    }

    [Fact]
    public void A_paid_basket_whose_answer_was_lost_is_paid_and_given_once()
    {
        StartOnMap(events: [EGameEventId.BAKERY]);
        OpenKitchen();
        Buy(Kitchen.BTN_BuyMaterialForFree);
        var rubies = Rubies;
        // The server takes the rubies and gives the basket, but the client hears only of a
        // failure.
        Network.LoseAnswerOnce("bakery/material/buy");
        Assert.False(Ask(Bakery.TryBuyMaterials));
        SkipTo<PopupBakeryEventMain>();
        Buy(Kitchen.BTN_BuyMaterial);
        // Measured over both tries: the second press delivers the basket that was already paid
        // for, at no further cost.
        Assert.Equal(rubies - 10, Rubies);
    }

    static void PressBanner() => Press(SceneManager.FindFirst<WorldMapBanner_BAKERY>()!.BTN_Button);

    static void OpenKitchen()
    {
        PressBanner();
        Pass(1);
        // Popups that come up before the kitchen are passed over.
        SkipTo<PopupBakeryEventMain>();
    }

    static void Buy(Button button)
    {
        var before = Stock;
        Press(button);
        AnswerAlert();
        var delivery = Opened<PopupBakeryPurchase>();
        // The counts in the delivery must add up to the growth of the stock, so it's noted before
        // the press.
        Assert.Equal(Stock - before, delivery._materials.Sum(slot => slot.TXT_Count.Text.ToInt()));
        Press(delivery.BTN_Ok);
    }

    /// <summary>Clears new stages until the recipe can be baked, and comes back to the kitchen.</summary>
    static void Gather(int recipe)
    {
        // The kitchen has to be left first, as stages are played from the map.
        SkipToRest();
        while (!Bakery.HasAllMaterials(Bakery.GetCookData(recipe)))
        {
            // Clearing the current stage moves it on by one, so each round plays a new stage,
            // which brings new materials.
            Clear(Island.CurrentStageId);
            SkipToRest();
        }
        OpenKitchen();
    }

    /// <summary>Without a recipe, the one that the oven offers first.</summary>
    static void Bake(int ovenId, int? recipe = null)
    {
        Press(Kitchen._ovens[ovenId].BTN_TryCook);
        var oven = Opened<PopupBakeryEventOven>();
        if (recipe is not null)
        {
            // A cell is recognised by its picture, and the press selects the recipe before baking
            // starts.
            var icon = Assets.Sprite($"bakery_cook_small_{recipe}");
            var cells = Autopilot.Shown<BakeryEvent_CookListItemView>(oven.Object);
            Press(cells.First(cell => cell.AIMG_Icon.Image.Sprite == icon).BTN_Self);
        }
        Press(oven.BTN_TryCook);
        Opened<PopupBakeryEventMotion>();
        // The button to hurry shows only on an oven that bakes, so it proves that the server
        // accepted the order.
        Assert.True(Kitchen._ovens[ovenId].BTN_FinishCookingNow.IsActiveAndEnabled);
    }

    static void Admire()
    {
        var result = Opened<PopupBakeryEventResult>();
        // The machine already holds the new total, while the popup starts from the old one and
        // counts up. With a total of 300 and 100 for this dessert, it shows 200 first and 300 at
        // the end.
        var before = Bakery.ScoreComponent.MyScore - Model.bakery_cook_result.score.ToInt();
        Assert.Equal($"{before}", result.TXT_CurScore.Text);
        Assert.Equal(bool.Parse(Model.bakery_cook_result.is_perfect), result.IMG_Bonus.Object.ActiveSelf);
        // Long enough for the counter to reach the new total.
        Pass(3.5);
        Assert.Equal($"{Bakery.ScoreComponent.MyScore}", result.TXT_CurScore.Text);
        Press(result.BTN_Ok);
    }
}
