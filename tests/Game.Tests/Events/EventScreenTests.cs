/*
 * Opens the events' screens from the map and checks where their buttons lead, what their rankings
 * and prize boxes show, and how an event is announced. Popups and buttons are named as text in the
 * test data: IsOnTop compares such a name with the type of the top popup, so renaming a popup
 * class means changing the data too. OpenScreen presses the map's only banner, which is why the
 * tests that use it start with a single event. Scores are written straight into Model by SetScores
 * before a screen opens, and the screen is closed again before the next score is set.
 */
using Zemvora2.Common;
using Zemvora2.WorldMap;

namespace Zemvora2.Tests;

/// <summary>The small buttons of the events' screens, which lead to rules, prizes and lists.</summary>
public sealed class EventScreenTests : GameTest
{
    public EventScreenTests() => FixPrices();

    /// <param name="ways">Each is a button, the popup that it opens, and the button that leads back.</param>
    [Theory]
    [InlineData(
        EGameEventId.GACHA,
        "PopupGachaEventMain BTN_btnX",
        "BTN_btnMachineInfo PopupGachaEventMachineInfo BTN_btnClose",
        "BTN_btnRewardInfo PopupGachaEventRewardInfo BTN_btnOK",
        "BTN_btnInfo PopupGachaEventInfo BTN_btnClose"
    )]
    [InlineData(
        EGameEventId.RUNNING_END,
        "PopupRunningMain BTN_btnClose",
        "BTN_btnDetail PopupRunningDetail BTN_btnClose",
        "BTN_btnRewardInfo PopupRunningRewardInfo BTN_btnClose"
    )]
    [InlineData(
        EGameEventId.BLIVBLIV_FESTIVAL,
        "PopupBlivBlivMain BTN_Close",
        "BTN_ShowDetailPopup PopupBlivBlivDetail BTN_btnClose",
        "BTN_ShowRewardPopup PopupBlivBlivRewardInfo BTN_Close"
    )]
    [InlineData(
        EGameEventId.BAKERY,
        "PopupBakeryEventMain BTN_Close",
        "BTN_btnInfo PopupBakeryEventInfo BTN_btnClose",
        "BTN_Help PopupBakeryEventTuto BTN_Close",
        "BTN_DessertCollection PopupBakeryCollection BTN_Close"
    )]
    [InlineData(
        EGameEventId.FISHING_KING,
        "PopupFishingEventMain BTN_btnClose",
        "BTN_ShowDetailPopup PopupFishingEventDetail BTN_btnClose"
    )]
    [InlineData(
        EGameEventId.CANDY_FACTORY,
        "PopupCandyFactoryMain BTN_close",
        "BTN_detail PopupCandyFactoryDetail BTN_btnClose",
        "BTN_candyBox PopupCandyFactoryBox BTN_close",
        "BTN_mission PopupCandyFactoryMission BTN_close"
    )]
    [InlineData(
        EGameEventId.WONDER,
        "PopupWonderlandMain BTN_btnClose",
        "BTN_btnDetail PopupWonderlandDetail BTN_btnClose",
        "BTN_btnGift PopupWonderlandGift BTN_btnClose"
    )]
    public void Each_small_button_of_an_events_screen_leads_there_and_back(
        EGameEventId kind,
        string screen,
        params string[] ways
    )
    {
        StartOnMap(events: [kind]);
        // The text has to be exactly two words, the popup and its closing button. Anything else
        // leaves both names null.
        var (main, close) = screen.Split(' ') is [var name, var cross] ? (name, cross) : default;
        OpenScreen(main);

        foreach (var way in ways)
        {
            // Button, popup and way back, in this order; with fewer than three words the indexing
            // below throws.
            var parts = way.Split(' ');
            Press(parts[0]);
            Until(() => IsOnTop(parts[1]));
            Press(parts[2]);
            // The next way starts from the main screen, so that screen must take input again
            // before another button is pressed.
            Until(() => IsOnTop(main));
        }
        Press(close);
        Rest();
    }

    /// <summary>
    /// The expected lines come from two openings of the same screen, joined into one list. The
    /// rivals have 4000, 3000, 2000 and then 0 points. With 3500 the player is second and the view
    /// shows ranks 1 to 3; with 1000 they are fourth and it shows ranks 3 to 5. So the third rank
    /// appears twice, once with 3,000 and once with 2,000. The candy factory shows ten times the
    /// stored score, such as 35,000 for 3500. The last line has no points and so no prize.
    /// </summary>
    [Theory]
    [InlineData(
        EGameEventId.BAKERY,
        "PopupBakeryEventMain",
        "6",
        "first 4,000 40 2 3000",
        "second 3,500 25 2 2000",
        "third 3,000 15 1 1500",
        "third 2,000 15 1 1500",
        "4 1,000 1 1000",
        "5 0 -"
    )]
    [InlineData(
        EGameEventId.CANDY_FACTORY,
        "PopupCandyFactoryMain",
        "8",
        "ra1 40,000 30 3",
        "ra2 35,000 20 2",
        "ra3 30,000 10 2",
        "ra3 20,000 10 2",
        "ra4 4 10,000 1 1000",
        "ra4 5 0 -"
    )]
    [InlineData(
        EGameEventId.WONDER,
        "PopupWonderlandMain",
        "7",
        "first 4,000 40 2",
        "second 3,500 25 2",
        "third 3,000 15 2",
        "third 2,000 15 2",
        "4 1,000 1 1000",
        "5 0 -"
    )]
    [InlineData(
        EGameEventId.FISHING_KING,
        "PopupFishingEventMain",
        "4",
        "first fishing_chest_gold 4,000 kg",
        "second fishing_chest_silver 3,500 kg",
        "third fishing_chest_bronze 3,000 kg",
        "third fishing_chest_bronze 2,000 kg",
        "fishing_chest_plain 4 1,000 kg",
        "5 0 kg"
    )]
    public void A_ranking_opens_at_the_players_line_and_promises_its_prizes_to_whoever_has_points(
        EGameEventId kind,
        string screen,
        string contest,
        params string[] expected
    )
    {
        StartOnMap(events: [kind]);
        List<string> lines = [];
        foreach (var score in (int[])[3500, 1000])
        {
            SetScores(contest, score, static place => place < 3 ? 4000 - place * 1000 : 0);
            OpenScreen(screen);
            // Sorted by height on the screen, topmost first, so the result does not hang on the
            // order in which the cells are found.
            lines.AddRange(
                Autopilot
                    .Shown<KZMVerticalTableViewCell>(TopPopup!.Object)
                    .OrderByDescending(static line => line.Object.WorldPosition2.Y)
                    .Select(Describe)
            );
            // Closes the screen, so that the next round opens it anew with the new score.
            SkipToRest();
        }
        Assert.Equal(expected, lines);

        // Its numbers, and the pictures that tell of rank and prize.
        static string Describe(KZMVerticalTableViewCell line)
        {
            // Keeps the words that begin with a digit, and the dash that stands for no prize.
            // Names and other labels fall away, so the result is free of the language.
            var words = TextOf(line).Split(" | ").Where(static word => word == "-" || char.IsDigit(word[0]));
            // Profile pictures are left out; the search text lacks its first letter so that both
            // spellings, with a capital or without, match. Of a sprite's name only the part after
            // the last double colon and before "_000" is kept, so "a::first_000" gives "first".
            var pictures = Autopilot
                .Shown<AbcSprites>(line.Object)
                .Where(static part => part.Name.StartsWith("ABC_") && !part.Name.Contains("rofile"))
                .Select(static part => part.CurrentImage.Sprite!.Name.Split("::")[^1].Split("_000")[0]);
            // Pictures come before words, whatever their places in the line. That is why the
            // fishing chest stands before the rank number 4 in the expected text.
            return string.Join(' ', pictures.Concat(words));
        }
    }

    /// <summary>
    /// The five expected boxes belong to ranks 1 to 5. The rivals have 4000, 3000, 2000 and 1000
    /// points, falling by 1000 with each place, and the player's score lies 500 above or below:
    /// 2500 has two rivals ahead and is third, 500 has four ahead and is fifth. In the first
    /// contest ranks 4 and 5 share the box r4 and differ only in the goods.
    /// </summary>
    [Theory]
    [InlineData(
        EGameEventId.RUNNING_END,
        "3",
        typeof(PopupRunningRewardSecond),
        "r1 x30 x2 x3000",
        "r2 x20 x2 x2000",
        "r3 x10 x1 x1500",
        "r4 x1 x1000",
        "r4 x1000"
    )]
    [InlineData(
        EGameEventId.BLIVBLIV_FESTIVAL,
        "2",
        typeof(PopupBlivBlivRewardSecond),
        "r1 x30 x2 x3000",
        "r2 x20 x1 x2000",
        "r3 x10 x1 x1500",
        "r4 x1 x1000",
        "r5 x1000"
    )]
    public void A_final_rank_opens_its_own_box(EGameEventId kind, string contest, Type prize, params string[] expected)
    {
        StartOnMap(events: [kind]);
        List<string> boxes = [];
        foreach (var score in (int[])[4500, 3500, 2500, 1500, 500])
        {
            SetScores(contest, score, static place => 4000 - place * 1000);
            Popups.Show(prize);
            Until(() => IsOnTop(prize.Name));
            // The box tells its rank by the animation it played last, so that name is put before
            // the amounts.
            var box = TopPopup!.Object.AllInChildren<SimpleDragonBones>().Single(static one => one.Name == "SDB_Box");
            var goods = Autopilot
                .Shown<CommonRewardCell>(TopPopup.Object)
                .Select(static cell => cell.TXT_Amount.Text.Trim());
            boxes.Add(string.Join(' ', goods.Prepend(box.LastAnimationName)));
            SkipToRest();
        }
        Assert.Equal(expected, boxes);
    }

    /// <summary>The rivals' scores go by their places in the group.</summary>
    static void SetScores(string contest, int mine, Func<int, int> rivals)
    {
        // Works on the live members of the group, and the group must already contain the player.
        // Places count the rivals alone, from 0, in the order in which the set lists them. Only
        // the scores inside the entries change, not the set itself, so writing during the loop is
        // allowed.
        var members = Model.contest_member_set_set[contest];
        foreach (var (place, rival) in members.Where(static one => one.Key != $"{Model.user_id}").Index())
            rival.Value.score = $"{rivals(place)}";
        members[$"{Model.user_id}"].score = $"{mine}";
    }

    /// <summary>
    /// Each case names the event, its announcement, the button on it and the screen that this
    /// button opens.
    /// </summary>
    [Theory]
    [InlineData(EGameEventId.BAKERY, "PopupGameEventStart_BAKERY", "BTN_Ok", "PopupBakeryEventMain")]
    [InlineData(EGameEventId.CANDY_FACTORY, "PopupCandyFactoryStart", "BTN_start", "PopupCandyFactoryMain")]
    [InlineData(EGameEventId.SPIN, "PopupGameEventStart_SPIN", "BTN_Start", "PopupSpinBoardMain")]
    [InlineData(EGameEventId.WONDER, "PopupWonderlandStart", "BTN_btnStart", "PopupWonderlandMain")]
    public void An_event_is_announced_once_and_leads_to_its_screen(
        EGameEventId kind,
        string news,
        string button,
        string screen
    )
    {
        BeginEvents(kind);
        StartToWorlds();
        EnterMap();
        SkipPopupsUntil(() => IsOnTop(news));
        Press(button);
        Until(() => IsOnTop(screen));
        SkipToRest();

        // A second start with the same player. The wait ends either at rest or with the
        // announcement on top, and only the check for no popup tells the two apart.
        StartToWorlds();
        EnterMap();
        SkipPopupsUntil(() => IsAtRest || IsOnTop(news));
        Assert.Null(TopPopup);
    }

    [Theory]
    [InlineData(EGameEventId.FISHING_KING, EEventGoodType.LURE, "PopupFishingEventMain", "BTN_RubyFishing")]
    [InlineData(EGameEventId.CANDY_FACTORY, EEventGoodType.JUICE, "PopupCandyFactoryMain", "BTN_make")]
    [InlineData(EGameEventId.WONDER, EEventGoodType.DICE, "PopupWonderlandMain", "BTN_Roll")]
    public void Who_has_neither_goods_nor_rubies_left_is_led_to_the_shop(
        EGameEventId kind,
        EEventGoodType goods,
        string screen,
        string button
    )
    {
        StartOnMap(events: [kind]);
        // Both are emptied before the screen opens, so neither the goods nor the rubies can pay
        // for the button.
        Model.contest_item_set[$"{(int)goods}"].count = "0";
        Model.user_attr.cash = 0;
        OpenScreen(screen);

        // The click goes to the button's place on the screen. It must be the only one in front
        // with that name and must have a place, otherwise Single or Value throws.
        var pressed = Autopilot.InFront<Button>().Single(one => one.Object.Name == button);
        Input.Click(Autopilot.PlaceOf(pressed)!.Value);
        Assert.Contains("POPUP_LACK_RUBY_GO_SHOP".Locale(), AnswerAlert());
        Opened<PopupCashShop>();
    }

    [Fact]
    public void The_notice_of_stronger_boosters_leads_through_them_and_goes_with_the_event()
    {
        // Written before the game starts, so that the start finds the table. Both rows list the
        // same boosters, yet the notice must name 2, 3 and 4 just once.
        WriteTable("item_power_up_event", """[{"id": 1, "item_ids": "2,3,4"}, {"id": 2, "item_ids": "2,3,4"}]""");
        StartOnMap(stage: 12, events: [EGameEventId.ITEM_POWER_UP]);
        Map.ShowCurrentStageReadyPopup();
        var notice = Opened<PopupStageReady>()._powerUp;
        Press(notice.BTN_ItemPowerUpHelp);
        var detail = Opened<PopupItemPowerUpDetail>();

        Assert.Equal([2, 3, 4], notice.ItemIds);
        List<string> texts = [detail.TXT_Name.Text + detail.TXT_Desc.Text];
        // From 2, three steps forward give 3, 4 and 2 again, and one step back gives 4. The round
        // is thus crossed at its end in both directions.
        foreach (var arrow in (Button[])[detail.BTN_Next, detail.BTN_Next, detail.BTN_Next, detail.BTN_Prev])
        {
            Press(arrow);
            texts.Add(detail.TXT_Name.Text + detail.TXT_Desc.Text);
        }
        int[] shown = [2, 3, 4, 2, 4]; // the first follows the last
        Assert.Equal(
            shown.Select(id =>
                ItemIdsData.NameKey((int)EItemType.ITEM, id).Locale() + $"ITEM_POWERUP_DESC_{id}".Locale()
            ),
            texts
        );
        Press(detail.BTN_Close);
        Opened<PopupStageReady>();

        // The stage popup stays open while the event runs out; the notice in it has to go by
        // itself.
        Now = Event!.End + TimeSpan.FromSeconds(1);
        Until(() => !notice.Object.ActiveSelf);
    }

    /// <summary>
    /// Needs exactly one banner on the map, as Single throws otherwise. The second wait clears away
    /// what may have come up over the screen during that one second.
    /// </summary>
    static void OpenScreen(string popup)
    {
        Press(Map.BannerUI.Banners.Single().GetInChildren<Button>()!);
        SkipPopupsUntil(() => IsOnTop(popup));
        Pass(1); // a lesson may follow
        SkipPopupsUntil(() => IsOnTop(popup));
    }

    /// <summary>
    /// A popup that is still opening or is covered does not count, so a wait on this ends only when
    /// the screen can be used. The type's own name must match; a base class does not.
    /// </summary>
    static bool IsOnTop(string popup) => TopPopup is { TakesInput: true } top && top.GetType().Name == popup;
}
