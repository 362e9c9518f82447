namespace Zemvora2.Tests;

/// <summary>What is bought for rubies and coins.</summary>
public sealed class ShopTests : ShopTest
{
    [Fact]
    public void Coins_cost_rubies_and_who_has_too_few_is_led_to_them()
    {
        StartOnMap();
        var shop = OpenShop(EItemType.COIN);
        var cells = shop.Object.AllInChildren<ShopCoinCell>().ToList();
        Assert.Equal(("X100,000", "X120,000"), (cells[5].TXT_txtBeforeCoinCount.Text, cells[5].TXT_txtCoinCount.Text));
        Press(cells[0].BTN_btnBuy);
        AnswerAlert();
        AnswerAlert();
        Press(cells[5].BTN_btnBuy);
        AnswerAlert();
        Until(() => shop.OBJ_shopRuby.ActiveSelf);
        Assert.Equal((90, 7000, false), (Rubies, Coins, shop.TOG_tab3Coin.IsOn));
    }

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

    [Fact]
    public void Free_hearts_count_down_in_minutes_and_then_hearts_are_sold_again()
    {
        StartOnMap(events: [EGameEventId.HOTTIME_HEART]);
        var shop = OpenShop(EItemType.HEART);
        Assert.StartsWith("114:", shop.TXT_HeartFreeTime.Text);
        Now = Event!.End + TimeSpan.FromSeconds(1);
        Until(() => shop.OBJ_shopHeartNormal.ActiveSelf);
        Press(shop.BTN_btnHeartBuy[1]);
        AnswerAlert();
        AnswerAlert();
        Assert.Equal((80, "15"), (Rubies, shop.TXT_heartCount.Text));
    }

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

    [Fact]
    public void A_booster_is_bought_for_coins_and_an_item_for_rubies()
    {
        StartOnMap();
        Popups.Show<PopupBuyItem>(param: KZMCommon.Hash(PopupBuyItem.PARAM_KEY_ITEM_ID, 1));
        Press(Opened<PopupBuyItem>().CLS_TryBuyItem_LIST[1].BTN_TryBuy);
        Press("BTN_yes");
        Press("BTN_ok");
        Rest();

        var result = new System.Collections.Hashtable();
        Popups.Show<PopupItemBuySpace>(popup => popup.SetInfo(EInGameItemType.CLICK_BLIV, 0, null), param: result);
        Press(Opened<PopupItemBuySpace>().CLS_btnBuy[1].BTN_btnBuy);
        Press("BTN_yes");
        Rest();
        Assert.Equal((6, 6, 84, 2570), (Model.GetItemCount(1), Model.GetItemCount(12), Rubies, Coins));
        Assert.True(result.CheckAsBoolean(PopupItemBuyBase.PARAM_KEY_SUCCESS));
    }

    [Fact]
    public void A_random_box_is_cheaper_only_while_a_booster_is_held()
    {
        StartOnMap();
        Popups.Show<PopupBuyRandomBox>();
        var box = Opened<PopupBuyRandomBox>();
        box.BTN_buy.Click();
        box.BTN_buy.Click();
        Press(box.BTN_rebuy);
        Assert.Equal(4200, Coins);
        Press("BTN_yes");
        Until(static () => Coins == 3800);
        box.Close();
        Rest();

        var held = Popup.StageReady.StageReadyHelper.GetObtainedItem()!.item_id;
        Popups.Show<PopupItemBuySpace>(popup =>
            popup.SetInfo(EInGameItemType.RANDOMBOX, (ERandomBoxItemType)held, null)
        );
        Opened<PopupItemBuySpace>();
        Press("BTN_btnBuyBox");
        Assert.Contains("400", AnswerAlert());
        Until(static () => Coins == 3400);
    }

    [Fact]
    public void Naming_a_booster_that_is_not_held_makes_no_box_cheaper()
    {
        StartOnMap();
        Assert.True(Ask(done => Server.Instance.zvroulette_pick(done, 5, JsonNode.Parse("""{"last_item":22}"""))));
        Assert.Equal(4200, Coins);
    }
}
