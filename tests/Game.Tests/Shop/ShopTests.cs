/*
 * Drives the shop and booster popups by pressing their buttons, then checks the shown texts, the
 * page that is open and the player's rubies, coins and items. A test starts on the map, opens a
 * popup, answers the alerts that follow and compares totals with the 100 rubies and 5,000 coins of
 * a new player. UseStore is not called here, so ruby piles are bought without the store's sheet.
 * Several tests write straight into Model or move Now to reach a limit. Those writes must come
 * before the press that depends on them.
 */
namespace Zemvora2.Tests;

/// <summary>What is bought for rubies and coins.</summary>
public sealed class ShopTests : ShopTest
{
    /// <summary>
    /// The first pile costs 10 rubies and brings 2,000 coins, which gives 90 and 7,000. The sixth
    /// costs more than the 90 left, so its one alert leads to the ruby page and nothing is spent.
    /// </summary>
    [Fact]
    public void Coins_cost_rubies_and_who_has_too_few_is_led_to_them()
    {
        StartOnMap();
        var shop = OpenShop(EItemType.COIN);
        var cells = shop.Object.AllInChildren<ShopCoinCell>().ToList();
        // The pile shows two amounts, the count before the bonus and the larger one after it.
        Assert.Equal(("X100,000", "X120,000"), (cells[5].TXT_txtBeforeCoinCount.Text, cells[5].TXT_txtCoinCount.Text));
        Press(cells[0].BTN_btnBuy);
        AnswerAlert();
        AnswerAlert();
        Press(cells[5].BTN_btnBuy);
        AnswerAlert();
        // The page changes some time after the answer, so the test waits for it before it compares
        // the totals.
        Until(() => shop.OBJ_shopRuby.ActiveSelf);
        Assert.Equal((90, 7000, false), (Rubies, Coins, shop.TOG_tab3Coin.IsOn));
    }

    /// <summary>
    /// The tooltip belongs to the ruby page, but the update is published while the heart page is
    /// open. A listener that still reaches for the ruby page would log an error then.
    /// </summary>
    [Fact]
    public void A_first_payment_that_arrives_late_disturbs_no_other_page()
    {
        StartOnMap(events: [EGameEventId.RUBY_PLUS_FIRST_PAYMENT]);
        Assert.True(OpenShop(EItemType.RUBY).IMG_firstPaymentTooltip.Object.ActiveSelf);
        OpenShop(EItemType.HEART);
        Model.user_attr.pay_total = "1";
        Broker.Publish(KzmGameService.KzmServerModel.EServerModelUpdateEventKey.user_attr); // any error in the log fails the test
        // Some time has to pass so that work put off by the update also runs before the test ends.
        Pass(0.1);
    }

    /// <summary>
    /// Tests the exact limit: 10 rubies pay for a pile that costs 10, and 7,000 coins are enough
    /// for a price of 7,000. A strict comparison in either check would fail here.
    /// </summary>
    [Fact]
    public void The_last_rubies_and_coins_buy_too()
    {
        StartOnMap();
        Model.user_attr.cash = 10;
        Press(OpenShop(EItemType.COIN).Object.AllInChildren<ShopCoinCell>().First().BTN_btnBuy);
        AnswerAlert();
        AnswerAlert();
        Assert.Equal(7000, Coins);
        Assert.True(PackageBuying.HasMoney(EItemType.COIN, price: 7000, from: null));
    }

    /// <summary>
    /// One heart is taken from the five of a new player, because the countdown shows only below
    /// that number. The two purchases then lead from 4 to 9 to 19 hearts and from 100 to 88 to 68
    /// rubies.
    /// </summary>
    [Fact]
    public void The_heart_page_tells_when_the_next_heart_comes_until_there_are_enough()
    {
        StartOnMap();
        Assert.True(Ask(static done => Server.Instance.userAttr_heart_decr(done, 1, change_heart_last: true)));
        var shop = OpenShop(EItemType.RUBY);
        Assert.Equal("refunds", PageBehind("BTN_subscriptionWithdrawal"));
        // Switching the toggle must change the page just as opening the shop on hearts would.
        shop.TOG_tab3Heart.IsOn = true;
        Assert.Equal((false, "4"), (shop.OBJ_shopRuby.ActiveSelf, shop.TXT_heartCount.Text));
        Now += TimeSpan.FromMinutes(2.5);
        // After two and a half minutes a wait of fifteen has about 12:30 left. Only the minutes
        // are compared, since the seconds run on.
        Until(() => shop.TXT_txtHeartRemain.Text.StartsWith("12:", StringComparison.Ordinal));

        foreach (var (i, hearts, price, left) in new[] { (0, 5, "12", 88), (1, 10, "20", 68) })
        {
            Assert.Contains("BTN_BUY_HEART".Locale(hearts), TextOf(shop));
            Assert.Equal(price, TextOf(shop.BTN_btnHeartBuy[i]));
            Press(shop.BTN_btnHeartBuy[i]);
            AnswerAlert();
            AnswerAlert();
            Assert.Equal(left, Rubies);
        }
        Assert.Equal("19", shop.TXT_heartCount.Text);
        Assert.Contains("SHOP_NEED_HEART_QUESTION".Locale(), TextOf(shop));
        Press(shop.BTN_btnClose);
        Rest();
    }

    /// <summary>
    /// The cases lie on both sides of the two limits: 0 against 1 for empty, and 4 against 5 for
    /// full.
    /// </summary>
    [Theory]
    [InlineData(0, "heart_empty")]
    [InlineData(1, "heart_normal")]
    [InlineData(4, "heart_normal")]
    [InlineData(5, "heart_full")]
    public void The_heart_of_the_shop_is_empty_only_without_any(int hearts, string picture)
    {
        StartOnMap();
        // A new player already has five hearts, so the full case takes none away.
        if (hearts < 5)
            Assert.True(Ask(done => Server.Instance.userAttr_heart_decr(done, 5 - hearts, change_heart_last: true)));
        var shop = OpenShop(EItemType.HEART);
        // The picture is an animation of the armature inside the slot "heart", so the last one
        // played tells which heart is seen.
        Assert.Equal(
            ($"{hearts}", picture),
            (shop.TXT_heartCount.Text, shop.SDB_heart.Armature.Slot("heart")!.Child!.LastAnimation)
        );
    }

    /// <summary>
    /// The event marks only the pile of 2,100 rubies. Its gift comes as a letter of type 1014, so
    /// counting those letters shows whether a purchase earned it.
    /// </summary>
    [Fact]
    public void A_gift_marks_the_pile_that_it_comes_with_and_the_banner_shows_it()
    {
        StartOnMap(events: [EGameEventId.PAYMENT_99000WON]);
        PressBanner(EGameEventId.PAYMENT_99000WON);
        var shop = Opened<PopupCashShop>();
        Assert.Equal(["2100"], Cells().Where(cell => cell.UMG_background.IsActiveAndEnabled).Select(RubiesOf));
        Press(shop.BTN_banner);
        Opened<PopupNotice99000>().Close();
        // The pile without a gift is bought first. The count covers the whole mailbox, so in the
        // other order the letter would already be there.
        foreach (var (rubies, gifts) in new[] { ("1100", 0), ("2100", 1) })
        {
            Press(Cells().Single(cell => RubiesOf(cell) == rubies).BTN_btnBuy);
            AnswerAlert();
            AnswerAlert();
            Assert.Equal(gifts, Model.message_set.Values.Count(static letter => letter.m_type == 1014));
        }

        // Looks the cells up anew at each call, so the loop does not hold on to cells from before
        // a purchase.
        IEnumerable<ShopRubyCell> Cells() => shop.Object.AllInChildren<ShopRubyCell>();
        static string RubiesOf(ShopRubyCell cell) => cell.TXT_rubyCount.Text;
    }

    /// <summary>
    /// While the event runs, its remaining time stands in place of the offers. One second after its
    /// end the normal page must return without the shop being reopened, and the second offer then
    /// sells 10 hearts for 20 rubies.
    /// </summary>
    [Fact]
    public void Free_hearts_count_down_in_minutes_and_then_hearts_are_sold_again()
    {
        StartOnMap(events: [EGameEventId.HOTTIME_HEART]);
        var shop = OpenShop(EItemType.HEART);
        Assert.StartsWith("114:", shop.TXT_HeartFreeTime.Text);
        Now = Event!.End + TimeSpan.FromSeconds(1);
        Until(() => shop.OBJ_shopHeartNormal.ActiveSelf);
        Assert.Contains("SHOP_NEED_HEART_QUESTION".Locale(), TextOf(shop)); // five are enough
        Press(shop.BTN_btnHeartBuy[1]);
        AnswerAlert();
        AnswerAlert();
        Assert.Equal((80, "15"), (Rubies, shop.TXT_heartCount.Text));
    }

    /// <summary>
    /// Both kinds of free hearts run at once, about 114 minutes from the event and 20.5 from the
    /// item, and the page must show the item's. The extra half minute keeps the text at "20:"
    /// although a little time passes before it is read.
    /// </summary>
    [Fact]
    public void Free_hearts_of_ones_own_count_before_those_of_an_event()
    {
        StartOnMap(events: [EGameEventId.HOTTIME_HEART]);
        Model.item_set[$"{(int)EItemSubType.INFINITE_HEART}"] = new()
        {
            item_id = (int)EItemSubType.INFINITE_HEART,
            count = 1,
            expire_at = (Now + TimeSpan.FromMinutes(20.5)).ToUnixTimeMilliseconds(),
        };
        Assert.StartsWith("20:", OpenShop(EItemType.HEART).TXT_HeartFreeTime.Text);
    }

    /// <summary>
    /// The second booster offer is three for 2,430 coins, so 3 become 6 and 5,000 become 2,570. The
    /// item costs 16 rubies, which leaves 84.
    /// </summary>
    [Fact]
    public void A_booster_is_bought_for_coins_and_an_item_for_rubies()
    {
        StartOnMap();
        Popups.Show<PopupBuyItem>(param: KZMCommon.Hash(PopupBuyItem.PARAM_KEY_ITEM_ID, 1));
        Press(Opened<PopupBuyItem>().CLS_TryBuyItem_LIST[1].BTN_TryBuy);
        Press("BTN_yes");
        Press("BTN_ok");
        Rest();

        // The popup writes its outcome into this table, which the caller reads after it has
        // closed.
        var result = new System.Collections.Hashtable();
        var told = 0;
        Popups.Show<PopupItemBuySpace>(
            popup => popup.SetInfo(EInGameItemType.CLICK_BLIV, 0, () => told = Model.GetItemCount(12)),
            param: result
        );
        Press(Opened<PopupItemBuySpace>().CLS_btnBuy[1].BTN_btnBuy);
        Press("BTN_yes");
        Rest();
        Assert.Equal((6, 6, 84, 2570), (Model.GetItemCount(1), told, Rubies, Coins));
        Assert.True(result.CheckAsBoolean(PopupItemBuyBase.PARAM_KEY_SUCCESS));
    }

    /// <summary>
    /// Goods are written as type:id:count and separated by commas. "3:12:3,2:0:500" fills two slots
    /// with the counts 3 and 500, while "3:98:1" shows no number because there is only one.
    /// </summary>
    [Theory] // the stripe on the board lies as it will, so both have one picture in the shop
    [InlineData("3:98:1", "item_3_13", "")]
    [InlineData("3:97:2", "item_3_13", "2")]
    [InlineData("3:12:3,2:0:500", "item_3_12 item_2_0", "3 500")]
    public void The_question_before_a_purchase_shows_the_goods_and_counts_those_of_which_there_are_several(
        string goods,
        string pictures,
        string counts
    )
    {
        StartOnMap();
        PackageBuying.Confirm(new ServerStatics.ItemPackage { item_ids = goods, cash = 1_200 }, static () => { });
        var question = Opened<PopupBuyItemConfirm>();
        // The popup has a fixed list of slots, and those without goods are switched off and must
        // be left out.
        var slots = question.CLS_Item_LIST.Where(static slot => slot.OBJ_self.IsActive).ToList();
        Assert.Equal(pictures, string.Join(' ', slots.Select(static slot => slot.AIMG_Icon.Image.Sprite!.Name)));
        Assert.Equal(
            counts,
            string.Join(
                ' ',
                slots
                    .Select(static slot => slot.TXT_Count)
                    .Where(static count => count.IsActiveAndEnabled)
                    .Select(static count => count.Text)
            )
        );
        Assert.Contains("1,200", question.TXT_message.Text);
    }

    /// <summary>
    /// Ten boosters cost 7,200, so 5,000 coins fall short and the alert leads to the coin page.
    /// Closing the shop brings the offers back with the new balance of 7,000. Declining the last
    /// question leaves the 3 boosters and the coins as they were.
    /// </summary>
    [Fact]
    public void Who_has_too_few_coins_for_a_booster_is_led_to_the_coins_and_back()
    {
        StartOnMap();
        Popups.Show<PopupBuyItem>(param: KZMCommon.Hash(PopupBuyItem.PARAM_KEY_ITEM_ID, 1));
        var offers = Opened<PopupBuyItem>();
        Assert.Equal(
            [("x1", "900"), ("x3", "2,430"), ("x10", "7,200")],
            offers.CLS_TryBuyItem_LIST.Select(offer => (offer.TXT_ItemCount.Text, offer.TXT_CoinPrice.Text))
        );
        Press(offers.CLS_TryBuyItem_LIST[2].BTN_TryBuy);
        Assert.Contains("POPUP_LACK_COIN_NEED".Locale("7,200", "5,000"), AnswerAlert());
        var shop = Opened<PopupCashShop>();
        Assert.True(shop.OBJ_shopCoin.ActiveSelf);
        Press(shop.Object.AllInChildren<ShopCoinCell>().First().BTN_btnBuy);
        AnswerAlert();
        AnswerAlert();
        Press(shop.BTN_btnClose);

        Opened<PopupBuyItem>();
        Assert.Equal("ITEM_COIN_COUNT".Locale("7,000"), offers._balance.TXT_amount.Text);
        Press(offers.CLS_TryBuyItem_LIST[0].BTN_TryBuy);
        var question = Opened<PopupBuyItemConfirm>();
        Assert.Contains("900", question.TXT_message.Text);
        Press(question.BTN_no);
        Press(Opened<PopupBuyItem>().BTN_close);
        Rest();
        Assert.Equal((3, 7000), (Model.GetItemCount(1), Coins));
    }

    /// <summary>
    /// Only the two buying calls are cut off, so the rest of the game still reaches the server.
    /// </summary>
    [Fact]
    public void A_purchase_that_does_not_get_through_says_so_and_costs_nothing()
    {
        StartOnMap();
        Network.IsAway = static call => call is "payment/package" or "zvroulette/pick";
        Popups.Show<PopupBuyItem>(param: KZMCommon.Hash(PopupBuyItem.PARAM_KEY_ITEM_ID, 1));
        Press(Opened<PopupBuyItem>().CLS_TryBuyItem_LIST[0].BTN_TryBuy);
        Press("BTN_yes");
        AssertFailureIsTold();
        Press(Opened<PopupBuyItem>().BTN_close);

        Popups.Show<PopupBuyRandomBox>();
        Press(Opened<PopupBuyRandomBox>().BTN_buy);
        AssertFailureIsTold();
        Opened<PopupBuyRandomBox>();
        Assert.Equal(5000, Coins);

        static void AssertFailureIsTold()
        {
            // Two alerts appear and their order does not matter, so their texts are joined before
            // the search.
            Assert.Contains("TITLE_BUY_FAIL".Locale(), AnswerAlert() + AnswerAlert()); // the other tells of the network
        }
    }

    /// <summary>
    /// The first box costs 800 and the next 400 while its booster is held. Amounts written into
    /// Model change only the client's copy; after a purchase the count follows the account: 5,000 -
    /// 800 = 4,200, then 3,800, then 3,400.
    /// </summary>
    [Fact]
    public void A_random_box_is_cheaper_only_while_a_booster_is_held()
    {
        StartOnMap();
        Popups.Show<PopupBuyRandomBox>();
        var box = Opened<PopupBuyRandomBox>();
        Assert.Equal(
            ("800", false, false),
            (box.TXT_price.Text, box.BTN_rebuy.IsActiveAndEnabled, box.BTN_use.IsInteractable)
        );
        AssertTooLittle(box.BTN_buy, 799, "800");
        Model.user_attr.coin = 800;
        // Two clicks in a row must buy one box only.
        box.BTN_buy.Click();
        box.BTN_buy.Click();
        Until(() => box.BTN_use.IsInteractable);
        Assert.Equal(("400", false), (box.TXT_rebuyPrice.Text, box.BTN_buy.IsActiveAndEnabled));
        AssertTooLittle(box.BTN_rebuy, 399, "400");
        Model.user_attr.coin = 400;
        Press(box.BTN_rebuy);
        Press("BTN_no");
        // Puts the client's copy back to what the account holds after the first box, so that the
        // check for 3,800 below is exact.
        Model.user_attr.coin = 4200;
        Press(Opened<PopupBuyRandomBox>().BTN_rebuy);
        Assert.Equal(4200, Coins);
        Press("BTN_yes");
        Until(static () => Coins == 3800);
        Until(() => box.OBJ_itemDetail.ActiveSelf);
        Press(box.BTN_use);
        Rest();

        var held = Popup.StageReady.StageReadyHelper.GetObtainedItem()!.item_id;
        Popups.Show<PopupItemBuySpace>(popup =>
            popup.SetInfo(EInGameItemType.RANDOMBOX, (ERandomBoxItemType)held, null)
        );
        var popup = Opened<PopupItemBuySpace>();
        Model.user_attr.coin = 400;
        Press("BTN_btnBuyBox");
        Assert.Contains("400", AnswerAlert());
        // The 400 set above would leave nothing, but the account had 3,800 and the answer brings
        // 3,400.
        Until(static () => Coins == 3400);
        var drawn = Popup.StageReady.StageReadyHelper.GetObtainedItem()!.item_id;
        Until(() => popup.TXT_resultName.Text == Statics.Instance.item[drawn].name);
        Press(popup.BTN_btnUse);
        Rest();

        // Leaves the coins at the low amount, so a caller has to set them again before it buys. It
        // answers no, which keeps the coin shop from opening over the box.
        static void AssertTooLittle(Button button, int coins, string price)
        {
            Model.user_attr.coin = coins;
            Press(button);
            Assert.Contains("POPUP_LACK_COIN_NEED".Locale(price, $"{coins}"), AnswerAlert(yes: false));
        }
    }

    /// <summary>
    /// Asks the server directly and claims a booster that the player does not hold. The full 800 is
    /// taken, 5,000 to 4,200, so the server goes by its own record and not by the request.
    /// </summary>
    [Fact]
    public void Naming_a_booster_that_is_not_held_makes_no_box_cheaper()
    {
        StartOnMap();
        Assert.True(Ask(done => Server.Instance.zvroulette_pick(done, 5, JsonNode.Parse("""{"last_item":22}"""))));
        Assert.Equal(4200, Coins);
    }
}
