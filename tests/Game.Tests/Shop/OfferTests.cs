/*
 * Buys, cancels, misses and outlives the timed offers of the shop: packages, supermarkets, ruby
 * events, ruby and item cards, ruby mines and coupons. Tests choose the running events, go in
 * through a banner, the shop or a cleared stage, and pay either with the quick path or, after
 * UseStore, by answering the store's sheet themselves. Time moves only when a test sets Now, and
 * many then call Restart so that the game sees the new day. Popups show the player's side, while
 * direct calls to Server.Instance check that the server refuses by itself. A new player has 100
 * rubies, which the expected balances include.
 */
using KZMGameEventMachine;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static Zemvora2.EGameEventId;

namespace Zemvora2.Tests;

public sealed class OfferTests : ShopTest
{
    /// <summary>
    /// Expects the event to be running; a test that asks for the machine of an absent event fails
    /// at its first use.
    /// </summary>
    static T Machine<T>()
        where T : BaseGameEventMachine => GameEventScheduler.Instance.GetGameEventMachine<T>()!;

    /// <summary>
    /// Gives the first letter of that type in the mailbox, or null if there is none, which tests
    /// also use to show that a letter is gone.
    /// </summary>
    static ClientDatas.Message? Letter(EMessageType type)
    {
        MessageManager.Instance.GetMessages(out var messages);
        return messages.Find(message => message.MessageType == type);
    }

    /// <summary>Closes the alert that follows the refusal.</summary>
    static void AssertRefused(Action<Callback> call)
    {
        // Null means that no answer has come yet. The wait needs both the answer and a clear
        // screen, so a refusal alert does not stay open for the next step.
        bool? isSuccess = null;
        call(result => isSuccess = result);
        SkipPopupsUntil(() => isSuccess is not null && TopPopup is null);
        Assert.False(isSuccess);
    }

    /// <summary>
    /// Asks the server for a ticket without going through the shop, so the refusal cannot come from
    /// a button that is merely hidden.
    /// </summary>
    static void AssertNotOnSale(int paymentId) =>
        AssertRefused(done => Server.Instance.payment_cash_ticket(done, paymentId, ""));

    /// <summary>
    /// Gives the number of the mine on offer at that stage in space, or null when none can be
    /// bought there.
    /// </summary>
    static int? MineOfferAt(int stage) =>
        Machine<GameEventMachine_RUBY_MINE>().GetPurchasableOffer((int)EWorldType.SPACE, stage)?.Offer;

    /// <summary>
    /// A row holds the event, its buy button, the product, the balance afterwards and texts that
    /// the popup must show. The balance includes the first 100 rubies: the package with 340 brings
    /// 240, and the item card with 100 brings none at once.
    /// </summary>
    [Theory]
    [InlineData(SPECIAL_OFFER_PACKAGE, "BTN_btnOK", 101, 340, "₩9,900")]
    [InlineData(SPECIAL_OFFER_AFFORD_PACKAGE, "BTN_btnOK", 102, 160, "₩2,500")]
    [InlineData(SPECIAL_OFFER_ITEM_CARD, "BTN_btnOK", 103, 100, "₩2,500")]
    [InlineData(SUPERMARKET_VANU, "BTN_btnPurchase", 111, 160, "바누 마켓", "x60", "2종", "₩3,900")]
    [InlineData(SUPERMARKET_TIRPO, "BTN_btnPurchase", 112, 180, "티르포 마켓", "x80", "3종", "₩5,500")]
    [InlineData(SUPERMARKET_ZEM, "BTN_btnPurchase", 113, 300, "젬 마켓", "x200", "4종", "₩12,000")]
    public void A_bought_offer_leaves_the_map_until_its_next_season(
        EGameEventId kind,
        string buy,
        int product,
        int rubies,
        params string[] says
    )
    {
        StartOnMap(events: [kind]);
        Assert.Matches(@"\d", TextOf(BannerOf(kind)!)); // the time left
        // The offer is opened, closed and opened again, because closing it must not use it up.
        PressBanner(kind);
        Opened<OfferPopup>();
        Press("BTN_btnClose");
        Rest();
        PressBanner(kind);
        var text = TextOf(Opened<OfferPopup>());
        Assert.All(says, part => Assert.Contains(part, text));
        // The two families of popups reach the refund page by different buttons, and the buy
        // button tells which family this is.
        Assert.Equal("refunds", PageBehind(buy == "BTN_btnOK" ? "BTN_subscriptionWithdrawal" : "BTN_btnDetail"));
        PayWith(buy);
        SkipToRest();
        Assert.Equal(rubies, Rubies);
        // After the purchase the banner is gone and the server refuses the product as well.
        // Fourteen days later the next season brings the banner back.
        Assert.Null(BannerOf(kind));
        AssertNotOnSale(product);

        Now += TimeSpan.FromDays(14);
        Restart();
        Assert.NotNull(BannerOf(kind));
    }

    [Fact]
    public void A_cancelled_offer_stays_open()
    {
        StartOnMap(events: [SPECIAL_OFFER_PACKAGE]);
        UseStore();
        PressBanner(SPECIAL_OFFER_PACKAGE);
        Press("BTN_btnOK");
        // Cancelling in the sheet must leave the popup open, its back button working and the
        // balance at 100.
        Press(Sheet().BTN_storeCancel);
        Assert.Contains("PAYMENT_FAILED".Locale(), AnswerAlert());
        Assert.True(Opened<PopupSpecialOfferPackage>().isBackButtonUsable);
        Assert.Equal(100, Rubies);
    }

    [Fact]
    public void An_offer_that_is_paid_and_on_its_way_is_not_called_a_failure()
    {
        StartOnMap(events: [SPECIAL_OFFER_PACKAGE]);
        UseStore();
        PressBanner(SPECIAL_OFFER_PACKAGE);
        Press("BTN_btnOK");
        // The payment itself goes through, but the call that would deliver the goods fails. That
        // is the state in which the player must hear "pending".
        Network.IsAway = static call => call == "payment/cash/accept";
        Press(Sheet().BTN_storeBuy);
        List<string> told = [];
        // More than one alert may follow, so the loop collects the texts until no simple popup is
        // on top. Looking at the first alone could miss a wrong word of failure in a later one.
        do
        {
            told.Add(AnswerAlert(yes: false));
            Pass(1);
        } while (TopPopup is SimplePopup);
        Assert.Contains(told, static text => text.Contains("PAYMENT_PENDING".Locale()));
        Assert.DoesNotContain(told, static text => text.Contains("PAYMENT_FAILED".Locale()));
        Assert.True(TopPopup is PopupSpecialOfferPackage { isBackButtonUsable: true });

        Now = Event!.End + TimeSpan.FromSeconds(1);
        Press("BTN_btnOK");
        Rest(); // the offer closes, and no alert says that nothing was charged
    }

    [Fact]
    public void An_offer_that_ends_while_it_is_open_is_not_sold_and_leaves_the_map()
    {
        StartOnMap(events: [SPECIAL_OFFER_PACKAGE]);
        PressBanner(SPECIAL_OFFER_PACKAGE);
        Opened<PopupSpecialOfferPackage>();
        // The offer ends while its popup is open. The game has to notice this at the press, and
        // the last check shows that it never asked for a ticket.
        Now = Event!.End + TimeSpan.FromSeconds(1);
        Press("BTN_btnOK");
        Assert.Contains("OFFER_ENDED".Locale(), AnswerAlert());
        Rest();
        Until(static () => BannerOf(SPECIAL_OFFER_PACKAGE) is null);
        Assert.DoesNotContain("payment/cash/ticket", Network.Asked);
    }

    [Fact]
    public void The_first_payment_is_doubled_and_the_next_has_the_days_bonus()
    {
        StartOnMap(events: [RUBY_PLUS_30PERCENTS, RUBY_PLUS_FIRST_PAYMENT]);
        PressBanner(RUBY_PLUS_30PERCENTS);
        var shop = Opened<PopupCashShop>();
        // The cell normally brings 20 rubies. The first payment doubles them, so 100 becomes 140;
        // the next one has 30 percent more, 26, which makes 166. The tooltip for the first payment
        // must go away together with its band.
        foreach (var (band, rubies) in new[] { ("100%", 140), ("30%", 166) })
        {
            var cell = shop.GetInChildren<ShopRubyCell>()!;
            Assert.Equal(
                (band, band == "100%"),
                (cell.TXT_txtDiscountRate.Text, shop.IMG_firstPaymentTooltip.IsActiveAndEnabled)
            );
            Press(cell.BTN_btnBuy);
            AnswerAlert();
            AnswerAlert();
            Assert.Equal(rubies, Rubies);
        }
        // Two purchases leave just one letter of type 1010, so the day's bonus is not given on top
        // of the doubled payment.
        Assert.Single(Model.message_set.Values, letter => letter.m_type == 1010);
        AssertNotOnSale(11);
    }

    [Fact]
    public void The_bundle_as_a_first_payment_takes_the_doubled_rubies_off_the_page()
    {
        StartOnMap(events: [RUBY_PLUS_FIRST_PAYMENT]);
        var shop = OpenShop(EItemType.RUBY);
        Press("BTN_Buy");
        AnswerAlert();
        AnswerAlert();
        // The bundle used up the first payment, so the cell is back from the doubled number to its
        // plain 20 without the shop being reopened.
        Assert.Equal("20", shop.GetInChildren<ShopRubyCell>()!.TXT_rubyCount.Text);

        // Another page is not disturbed by it.
        SkipToRest();
        Press(OpenShop(EItemType.HEART).BTN_btnHeartBuy[0]);
        AnswerAlert();
        AnswerAlert();
    }

    /// <summary>
    /// The place is the position of the cell in the ruby shop: the two ruby events show on the
    /// first cell, the 99,000 won gift on the sixth.
    /// </summary>
    [Theory]
    [InlineData(RUBY_PLUS_30PERCENTS, 0)]
    [InlineData(RUBY_PLUS_FIRST_PAYMENT, 0)]
    [InlineData(PAYMENT_99000WON, 5)]
    public void An_open_shop_stops_promising_what_has_ended(EGameEventId kind, int place)
    {
        if (kind != PAYMENT_99000WON) // then the game asks the server for the product, and hears that it is gone
            LoggedErrors.Expect("루비 구매 실패!");
        StartOnMap(events: [kind]);
        var shop = OpenShop(EItemType.RUBY);
        Assert.True(IsSpecial());
        Press(Cell().BTN_btnBuy);
        // The event ends while the question is still on screen. The test waits until the shop has
        // dropped its special signs and only then answers the question, so the purchase starts
        // from an outdated promise.
        Now = Event!.End + TimeSpan.FromSeconds(1);
        Until(() => !IsSpecial());
        // Both texts are joined because the first alert is still the question and the second
        // brings the refusal. The balance must not have moved.
        Assert.Contains("E_EVENT_CLOSED".Locale(), AnswerAlert() + AnswerAlert(yes: false)); // the question is an old one
        Assert.Equal(100, Rubies);

        SkipTo<PopupCashShop>();
        Press(Cell().BTN_btnBuy);
        AnswerAlert();
        AnswerAlert();
        // A second try buys at the ordinary terms, and the player must get exactly the number that
        // the cell now shows.
        Assert.Equal(100 + int.Parse(Cell().TXT_rubyCount.Text), Rubies);

        // The cell is looked up anew on each call, so the checks follow the shop when it redraws.
        ShopRubyCell Cell() => shop.Object.AllInChildren<ShopRubyCell>().ElementAt(place);
        bool IsSpecial() =>
            Cell().ABC_discountBand.Object.ActiveSelf
            || Cell().UMG_background.IsActiveAndEnabled
            || shop.IMG_firstPaymentTooltip.IsActiveAndEnabled;
    }

    /// <summary>
    /// The event ends after the store's sheet has opened but before it is confirmed. The purchase
    /// began in time, so its letter must still come.
    /// </summary>
    [Theory]
    [InlineData(RUBY_PLUS_30PERCENTS, 0, 1010)]
    [InlineData(PAYMENT_99000WON, 5, 1014)]
    public void What_was_on_when_a_purchase_began_comes_with_it(EGameEventId kind, int place, int letterType)
    {
        StartOnMap(events: [kind]);
        UseStore();
        Press(OpenShop(EItemType.RUBY).Object.AllInChildren<ShopRubyCell>().ElementAt(place).BTN_btnBuy);
        AnswerAlert();
        var sheet = Sheet();
        Now = Event!.End + TimeSpan.FromSeconds(1);
        Press(sheet.BTN_storeBuy);
        AnswerAlert();
        Assert.Single(Model.message_set.Values, letter => letter.m_type == letterType);
    }

    [Fact]
    public void A_gift_that_begins_while_the_shop_asks_comes_with_the_purchase()
    {
        BeginEvents(PAYMENT_99000WON);
        // BeginEvents comes first because Event is needed to set the clock ten minutes before its
        // start. The shop is opened then, and the event begins while the question waits. The
        // answer falls into the event, so the gift must come.
        Now = Event!.Start - TimeSpan.FromMinutes(10);
        StartOnMap();
        Press(OpenShop(EItemType.RUBY).Object.AllInChildren<ShopRubyCell>().ElementAt(5).BTN_btnBuy);
        Now = Event.Start + TimeSpan.FromSeconds(1);
        AnswerAlert();
        AnswerAlert();
        Assert.Single(Model.message_set.Values, static letter => letter.m_type == 1014);
    }

    /// <summary>
    /// The card brings 50 rubies at once and 20 on each of its days. Bought on day 5, it gives 100
    /// + 50 + 20 = 170, then 190 by the banner and 210 on arrival.
    /// </summary>
    [Fact]
    public void A_ruby_card_pays_once_a_day_on_arrival_or_by_its_banner()
    {
        StartOnMap(events: [RUBY_CARD]);
        Now += TimeSpan.FromDays(5); // the last day of its sale
        Restart();
        PressBanner(RUBY_CARD);
        PayWith("BTN_btnPurchase");
        Press(Opened<PopupRewardResult>().BTN_btnOK);
        Press("BTN_btnGet");
        Opened<PopupReward>();
        SkipToRest();
        Assert.Equal(170, Rubies);
        // The second step belongs to the next day, so the server must refuse it today.
        AssertRefused(done => GameEventMachine_RUBY_CARD.Records.RequestStep(done, 2));
        Assert.StartsWith("23:5", TextOf(BannerOf(RUBY_CARD)!)); // until midnight
        PressBanner(RUBY_CARD);
        Opened<PopupRubyCardDetail>().Close();

        Now += TimeSpan.FromDays(1);
        Pass(1);
        Assert.Equal("WORLD_MAP_BANNER_GET_REWARD".Locale(), TextOf(BannerOf(RUBY_CARD)!));
        PressBanner(RUBY_CARD);
        Press("BTN_btnGet");
        SkipPopupsUntil(static () => Rubies == 190 && IsAtRest);

        // On this day the card pays by itself at the start. The second restart shows that the same
        // day is not paid twice.
        Now += TimeSpan.FromDays(1);
        Restart();
        Restart();
        Assert.Equal(210, Rubies);

        // Twelve days have passed in all (5 + 1 + 1 + 5). The seven days of the card ran from 5 to
        // 11, so nothing is paid and the banner is gone.
        Now += TimeSpan.FromDays(5);
        Restart();
        Assert.Equal((210, null), (Rubies, BannerOf(RUBY_CARD)));
    }

    /// <summary>
    /// Seven days from day 5 just fit, and from day 6 they do not. The banner and the server's
    /// ticket are checked together, since both have to follow the same rule.
    /// </summary>
    [Theory] // the ruby card's days have to fit into the event; the item card pays from the mailbox
    [InlineData(RUBY_CARD, 104, 5, true)]
    [InlineData(RUBY_CARD, 104, 6, false)]
    [InlineData(SPECIAL_OFFER_ITEM_CARD, 103, 6, true)]
    public void A_card_is_sold_as_long_as_it_can_pay_all_its_days(EGameEventId kind, int product, int day, bool isSold)
    {
        StartOnMap(events: [kind]);
        Now += TimeSpan.FromDays(day);
        Restart();
        Assert.Equal(isSold, BannerOf(kind) is not null);
        if (isSold)
            Assert.True(Ask(done => Server.Instance.payment_cash_ticket(done, product, "")));
        else
            AssertNotOnSale(product);
    }

    [Fact]
    public void A_ruby_card_that_missed_a_day_promises_nothing_on_its_last_one()
    {
        StartOnMap(events: [RUBY_CARD]);
        PressBanner(RUBY_CARD);
        var text = TextOf(Opened<PopupRubyCardPurchase>());
        Assert.Contains("₩5,500", text);
        Assert.Contains("POPUP_RUBY_CARD_DESC".Locale("루비 150개", 7, 50), text);
        Press("BTN_btnClose");
        Rest();
        PressBanner(RUBY_CARD);
        PayWith("BTN_btnPurchase");
        SkipToRest();
        // Six days later is the seventh and last day of the card. The five missed days are lost:
        // 100 + 50 + 20 + 20 makes 190, and the banner says that the card is complete.
        Now += TimeSpan.FromDays(6);
        Restart();

        Assert.Equal(190, Rubies);
        Assert.Contains("WORLD_MAP_BANNER_RUBY_CARD_COMPLETE".Locale(), TextOf(BannerOf(RUBY_CARD)!));
        PressBanner(RUBY_CARD);
        Assert.Contains("POPUP_RUBY_CARD_DETAIL_COMPLETE".Locale(), TextOf(Opened<PopupRubyCardDetail>()));
        Now += TimeSpan.FromDays(1);
        Restart();
        Assert.Null(BannerOf(RUBY_CARD));
    }

    [Fact]
    public void The_savers_package_tells_where_its_coupons_are()
    {
        StartOnMap(events: [SPECIAL_OFFER_AFFORD_PACKAGE]);
        PressBanner(SPECIAL_OFFER_AFFORD_PACKAGE);
        PayWith("BTN_btnOK");
        Assert.Contains("POPUP_AFFORD_PACKAGE_RESULT".Locale(5), TextOf(Opened<PopupRewardResult>()));
    }

    [Fact]
    public void A_ruby_card_that_arrives_late_does_not_count_the_days_of_the_card_before()
    {
        StartOnMap(events: [RUBY_CARD]);
        PressBanner(RUBY_CARD);
        PayWith("BTN_btnPurchase");
        SkipToRest();
        Assert.Equal(170, Rubies);

        // A new season allows a second card. Its delivery call fails and the game is killed, so
        // the card arrives only with the next start.
        Now += TimeSpan.FromDays(14);
        Restart();
        UseStore();
        PressBanner(RUBY_CARD);
        Press("BTN_btnPurchase");
        Network.IsAway = static call => call == "payment/cash/accept";
        Press(Sheet().BTN_storeBuy);
        Kill();
        Network.IsAway = static _ => false;

        Restart();
        // The late card adds its 50 and its own first day, 20, to the 170. If the steps of the old
        // card still counted, the first day would be missing.
        Assert.Equal(240, Rubies);
    }

    [Fact]
    public void An_item_card_gives_each_days_item_once_and_skips_missed_days()
    {
        StartOnMap(events: [SPECIAL_OFFER_ITEM_CARD]);
        PressBanner(SPECIAL_OFFER_ITEM_CARD);
        PayWith("BTN_btnOK");
        SkipToRest();
        // The first number is added to the clock each round, so the rounds fall on days 0, 2 and 6
        // and claim steps 1, 3 and 7. Each claim adds two items; the days in between bring nothing
        // later.
        foreach (var (days, step, items) in new[] { (0, 1, 7), (2, 3, 9), (4, 7, 11) })
        {
            Now += TimeSpan.FromDays(days);
            Restart();
            var card = Machine<GameEventMachine_SPECIAL_OFFER_ITEM_CARD>();
            Assert.True(card.GetStepData(Letter(EMessageType.ITEM_CARD)!, out var today, out _, out var most));
            Assert.True(Ask(done => card.GetRewardFromServer(done, today)));
            // The step of the next day must be refused even right after a valid claim.
            AssertRefused(done => card.GetRewardFromServer(done, today + 1));
            Assert.Equal((step, 7, items), (today, most, Model.GetItemCount(12)));
        }
    }

    /// <summary>
    /// Gives the reward that the map shows at a stage, or null for none. Single throws if a stage
    /// ever shows more than one.
    /// </summary>
    static string? PromiseAt(int stage) =>
        WorldMap.WorldMapGameEventHelper.Instance.GetStageRewardItem(stage)?.Single().GetItemIds();

    [Fact]
    public void A_ruby_mine_is_offered_after_an_episode_and_pays_for_new_stages_only()
    {
        StartOnMap(stage: 20, world: EWorldType.SPACE, events: [RUBY_MINE]);
        Clear(20, world: EWorldType.SPACE);
        SkipTo<PopupRubyMinePurchase>();
        PayWith("BTN_Buy");
        Opened<PopupRubyMinePurchaseResult>();
        SkipToRest();
        // The range covers stages 20 to 31. The stage just cleared has no promise, 21 to 29
        // promise 8 rubies each, 30 promises 28, and 31 lies outside the mine.
        var promises = Enumerable.Range(20, 12).Select(PromiseAt).ToList();
        Assert.Equal([null, .. Enumerable.Repeat("1:0:8", 9), "1:0:28", null], promises);
        Restart();
        Assert.Null(PromiseAt(21)); // on the island
        Restart(EWorldType.SPACE);
        // A mine that is still running blocks the sale of another one, also when the server is
        // asked directly.
        AssertNotOnSale(121);
        Assert.Equal("0/10", TextOf(Map.ScrollView._playerBoxView));
        Press("BTN_switch");
        SkipToRest();
        Assert.Equal("", TextOf(Map.ScrollView._playerBoxView)); // the mine lies in space

        var before = Rubies;
        // The request itself succeeds but must pay nothing, which the balance below shows.
        Assert.True(Ask(done => new OfferRecords(RUBY_MINE).RequestStep(done, 1))); // not earned yet
        // Stage 21 is cleared twice, and only its first clear counts. Two new stages bring 2 × 8 =
        // 16 rubies and step 2, which the profile then shows as 2/10.
        foreach (var stage in (int[])[21, 21, 22])
        {
            Clear(stage, world: EWorldType.SPACE);
            SkipToRest();
        }
        Assert.Equal(
            (before + 16, 2),
            (Rubies, Machine<GameEventMachine_RUBY_MINE>().GetLastOffer()!.CurrentRewardStep)
        );
        Popups.Show<PopupUserProfile>(popup => popup.SetInfo("", EWorldType.SPACE));
        var mine = Opened<PopupUserProfile>().CLS_GameEvent_RUBY_MINE;
        Assert.Equal(("2/10", true), (mine.TXT_OfferCount.Text, mine.OBJ_self.IsActive));
    }

    [Fact]
    public void A_ruby_mine_that_was_turned_down_does_not_come_again_in_that_episode()
    {
        StartOnMap(stage: 20, world: EWorldType.SPACE, events: [RUBY_MINE]);
        Clear(20, world: EWorldType.SPACE);
        SkipTo<PopupRubyMinePurchase>();
        Assert.NotNull(Machine<GameEventMachine_RUBY_MINE>().GetPurchasableOffer(2, 20));
        var text = TextOf(Opened<PopupRubyMinePurchase>());
        Assert.Contains("₩ 2,500", text);
        Assert.Contains("POPUP_RUBY_MINE_DESC".Locale("루비 100개", 10, 14), text); // nine stages pay 8, and the last 28
        // Closing the popup counts as turning the offer down: the offer that was there before the
        // press is gone afterwards.
        Press("BTN_Close");
        SkipToRest();
        Assert.Null(Machine<GameEventMachine_RUBY_MINE>().GetPurchasableOffer(2, 20));
        // In the next episode the offer comes back at its last stage, 40, and not at 39. It is
        // still number 1, because the first was never bought.
        Reach(41, EWorldType.SPACE);
        Assert.Equal([null, 1], [MineOfferAt(39), MineOfferAt(40)]);
    }

    [Fact]
    public void A_second_ruby_mine_follows_the_first_at_every_tenth_stage()
    {
        StartOnMap(stage: 20, world: EWorldType.SPACE, events: [RUBY_MINE]);
        Clear(20, world: EWorldType.SPACE);
        SkipTo<PopupRubyMinePurchase>();
        PayWith("BTN_Buy");
        SkipToRest();
        Assert.Null(MineOfferAt(30)); // the first still runs

        // After 15 days the first mine no longer runs. Who has had one gets the next at stage 30,
        // in the middle of an episode, where a first mine would not be offered.
        Now += TimeSpan.FromDays(15);
        Restart();
        Assert.Equal([null, 2], [MineOfferAt(29), MineOfferAt(30)]);
        // Runs the arrival on the map after a replay of stage 30 that brought no more stars.
        // Nothing is asserted about it, so what counts is that it runs through.
        var replay = new GameResult((int)EWorldType.SPACE, 30, (int)EStageClearType.Clear_SameStars, 300, 3);
        Finish(
            Machine<GameEventMachine_RUBY_MINE>()
                .OnArrival(
                    new()
                    {
                        PreSceneType = ESceneType.InGameScene,
                        StageId = 30,
                        GameResult = replay,
                    }
                )
        );
    }

    [Fact]
    public void No_ruby_mine_is_sold_to_who_has_no_new_stage_left_for_it()
    {
        BeginEvents(RUBY_MINE);
        StartToWorlds();
        // One past the highest stage means that all of them are cleared. This is set before the
        // map of space is entered, and both the game and the server must then have nothing to
        // sell.
        Reach(Space.MaxStageId + 1, EWorldType.SPACE);
        Restart(EWorldType.SPACE);
        Assert.Null(MineOfferAt(Space.MaxStageId));
        AssertNotOnSale(121);
    }

    /// <summary>
    /// Stuck means at least 14 days after a failed stage: with 13 days there is no offer, with 14
    /// it is mine number 3. The stage also has to lie in the first half of an episode, which rules
    /// out 30, and not in the first episode, which rules out 9.
    /// </summary>
    [Theory]
    [InlineData(29, 13, null)]
    [InlineData(29, 14, 3)]
    [InlineData(30, 15, null)] // in the second half of its episode
    [InlineData(9, 15, null)] // in the first episode
    public void A_ruby_mine_is_offered_to_who_has_long_been_stuck(int stage, int days, int? offer)
    {
        StartOnMap(stage: stage, world: EWorldType.SPACE, events: [RUBY_MINE]);
        // The failure is recorded on the server first, and the days are counted from there.
        Assert.True(Ask(done => Server.Instance.stageExt_fail(done, (int)EWorldType.SPACE, stage, JsonNode.Object())));
        Now += TimeSpan.FromDays(days);
        Restart();
        Assert.Equal(offer, MineOfferAt(stage));
        Restart(EWorldType.SPACE); // there it is offered
        // The start in space has shown the offer, so it is used up; the earlier restart on the
        // island had left it open.
        Assert.Null(MineOfferAt(stage));
    }

    [Fact]
    public void A_ruby_mine_whose_rule_no_longer_holds_is_refused_and_stays_open()
    {
        StartOnMap(stage: 5, world: EWorldType.SPACE, events: [RUBY_MINE]);
        // At stage 5 no mine is due, so the test builds an offer marked as purchasable and opens
        // the popup itself. The game then asks, and the refusal has to come from the server.
        var offer = new RubyMineOffer(Statics.Instance.ruby_mine.Values.First(), RubyMineOffer.EState.Purchasable);
        Popups.Show<PopupRubyMinePurchase>(param: KZMCommon.Hash(PopupRubyMinePurchase.PARAM_KEY_OFFER, offer));
        Press("BTN_Buy");
        Assert.Contains("POPUP_RUBY_CARD_FAILED".Locale(), AnswerAlert());
        Opened<PopupRubyMinePurchase>();

        Now = Event!.End + TimeSpan.FromSeconds(1); // no more tries
        Press("BTN_Buy");
        Assert.Contains("OFFER_ENDED".Locale(), AnswerAlert());
        Rest();
    }

    [Fact]
    public void A_discount_coupon_comes_after_a_stage_and_lowers_a_price_once()
    {
        StartOnMap(stage: 10, events: [DISCOUNT_COUPON]);
        // Without a coupon the product cannot be bought, even though the event is running.
        AssertNotOnSale(131);
        Clear(10);
        SkipPopupsUntil(static () => Popups.Has<PopupStageClear>());
        Opened<PopupDiscountCouponGet>();
        Press("BTN_btnOk");
        Opened<PopupMessageBox>();
        var letter = Letter(EMessageType.DISCOUNT_COUPON)!.ServerData;
        Machine<GameEventMachine_DISCOUNT_COUPON>().ShowPopupDiscountCouponPurchase(letter);
        // The coupon lasts two days, and the remaining time has only just begun to run down from
        // 48 hours.
        Assert.Contains("47:59:", Opened<PopupDiscountCouponPurchase>().TXT_txtRemainTime.Text);
        PayWith("BTN_purchaseTop");
        Opened<PopupRewardResult>();
        SkipToRest();
        Assert.Equal(170, Rubies);
        // The purchase has used up the coupon and turned the player into a payer. Product 133,
        // which belongs to payers, must be refused too.
        AssertNotOnSale(133);

        // Another cleared stage in the same event must not bring a second coupon letter.
        Clear(11);
        SkipToRest();
        Assert.Null(Letter(EMessageType.DISCOUNT_COUPON));
    }

    [Fact]
    public void A_discount_coupon_is_good_for_two_days()
    {
        StartOnMap(stage: 10, events: [DISCOUNT_COUPON]);
        Clear(10);
        SkipToRest();
        var letter = Letter(EMessageType.DISCOUNT_COUPON)!.ServerData;
        Machine<GameEventMachine_DISCOUNT_COUPON>().ShowPopupDiscountCouponPurchase(letter);
        var popup = Opened<PopupDiscountCouponPurchase>();
        Assert.Equal(("₩1,900", "₩4,900"), (popup.TXT_priceTop.Text, popup.TXT_priceBottom.Text));
        Assert.Equal("refunds", PageBehind("BTN_subscriptionWithdrawal"));

        // The coupon runs out while its popup is open. The test waits for the label to change, and
        // the press must then be answered with an alert and no payment, so the paid total stays 0.
        Now += TimeSpan.FromDays(2);
        Until(() => popup.TXT_txtRemainTime.Text == "EXPIRED_PERIOD".Locale());
        Press(popup.BTN_purchaseTop);
        Assert.Contains("EXPIRED".Locale(), AnswerAlert());
        Press(Opened<PopupDiscountCouponPurchase>().BTN_btnClose);
        SkipToRest();
        Assert.Equal(0, Model.user_attr.pay_total.IntValue());
    }

    [Fact]
    public void Who_has_paid_before_gets_two_other_products_for_the_coupon()
    {
        // The row is for players who have paid (pu 1). Its second product, 134, and its second
        // picture belong to the bottom button, which is why icon_ruby is expected below.
        WriteTable(
            "discount_coupon",
            """
            [{"id": 2, "group": 1, "pu": 1, "payment_standard_id_1": 133, "payment_standard_id_2": 134,
              "result_img_url_1": "festival_box_gold", "result_img_url_2": "icon_ruby"}]
            """
        );
        StartOnMap(stage: 10, events: [DISCOUNT_COUPON]);
        // An ordinary purchase first makes the player a payer. The balance is stored after it, so
        // the 630 rubies of the coupon product can be checked alone.
        Press(OpenShop(EItemType.RUBY).GetInChildren<ShopRubyCell>()!.BTN_btnBuy);
        AnswerAlert();
        AnswerAlert();
        SkipToRest();
        var rubies = Rubies;
        Clear(10);
        SkipToRest();
        var letter = Letter(EMessageType.DISCOUNT_COUPON)!.ServerData;
        Machine<GameEventMachine_DISCOUNT_COUPON>().ShowPopupDiscountCouponPurchase(letter);
        Opened<PopupDiscountCouponPurchase>();
        PayWith("BTN_purchaseBottom");
        Assert.Equal("icon_ruby", Opened<PopupRewardResult>().UMG_Reward.Get<Image>()!.Sprite!.Name);
        SkipToRest();
        Assert.Equal(rubies + 630, Rubies);
    }

    [Fact]
    public void A_player_is_reminded_of_the_last_coupon_too_until_it_expires()
    {
        StartOnMap(events: [SPECIAL_OFFER_AFFORD_PACKAGE]);
        PressBanner(SPECIAL_OFFER_AFFORD_PACKAGE);
        PayWith("BTN_btnOK");
        SkipToRest();
        var told = "";
        // The days add up: 29.9 is still inside the 30 days of the coupon, and 30.1 is past them.
        foreach (var (days, isOffered) in new[] { (29.9, true), (0.2, false) })
        {
            Now += TimeSpan.FromDays(days);
            // The user data is loaded again in each round, which replaces the letters, so the
            // count of one has to be set after it. That makes this the last coupon.
            Assert.True(Ask(static done => Server.Instance.userData(done)));
            Letter(EMessageType.SPECIAL_OFFER_DISCOUNT_COUPON)!.ServerData!.jsonNode["count"] = 1;
            Assert.Equal(isOffered, PackageCoupon.TryOffer(11, () => told += "used", () => told += "declined"));
            if (isOffered)
                AnswerAlert(yes: false);
        }
        // The second round offers nothing and must call neither callback, so the text has been
        // added just once.
        Assert.Equal("declined", told);
    }

    [Fact]
    public void Package_coupons_are_counted_down_by_the_server_and_survive_a_failed_request()
    {
        StartOnMap(events: [SPECIAL_OFFER_AFFORD_PACKAGE]);
        // Before the package is bought there is no coupon, and the server must refuse the
        // discounted purchase.
        AssertRefused(done => Server.Instance.payment_package(done, 421, "SPECIAL_OFFER_AFFORD_PACAKGE", 1));
        PressBanner(SPECIAL_OFFER_AFFORD_PACKAGE);
        PayWith("BTN_btnOK");
        SkipToRest();

        // The coupons do not cover item 12, so TryOffer returns false and leaves the purchase to
        // the caller.
        Assert.False(PackageCoupon.TryOffer(12, used: static () => { }, declined: static () => { }));
        // One coupon buys two items for 9 rubies. The package brings five and leaves 160 rubies:
        // the first round uses one (151), and the second uses the other four for 36 (115). The
        // items grow by 2 and then by 8.
        foreach (
            var (button, prices, goods, tooFew, rubies, items) in new[]
            {
                ("BTN_btnPurchase", "x18 | x9", "“동그라미 블록” 2개", 8, 151, 5),
                ("BTN_btnPurchaseAll", "x72 | x36", "“동그라미 블록” 8개", 35, 115, 13),
            }
        )
        {
            var told = "";
            void Offer() => Assert.True(PackageCoupon.TryOffer(11, () => told += "used", () => told += "declined"));
            Offer();
            AnswerAlert();
            // Closing the list is neither use nor refusal, so nothing may be told and the coupon
            // must be offered again.
            Press("BTN_btClose");
            Rest();
            Offer();
            AnswerAlert();
            Press(button);
            Assert.Contains($"{prices} | {goods}", TextOf(Opened<PopupFDCCouponConfirm>()));
            (var balance, Model.user_attr.cash) = (Model.user_attr.cash, tooFew);
            Press("BTN_btnYes");
            AnswerAlert(yes: false); // to see the shop
            Model.user_attr.cash = balance;
            // The purchase request fails on its way. The confirmation has to stay open underneath,
            // so that the same press works once the network is back.
            Network.IsAway = static call => call == "batch";
            Press("BTN_btnYes");
            AnswerAlert(yes: false);
            Network.IsAway = static _ => false;
            SkipTo<PopupFDCCouponConfirm>();
            Press("BTN_btnYes");
            Assert.Contains(goods, TextOf(Opened<PopupReward>()));
            SkipToRest();
            // After a lack of rubies and a failed request the goods are paid for once, and the
            // caller hears "used" a single time.
            Assert.Equal((rubies, items, "used"), (Rubies, Model.GetItemCount(11), told));
        }
        // With the last coupon spent, the letter has to leave the mailbox.
        Assert.Null(Letter(EMessageType.SPECIAL_OFFER_DISCOUNT_COUPON));
    }
}
