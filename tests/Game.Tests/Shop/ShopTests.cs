using Zemvora2.ClientDatas;
using static Zemvora2.Tests.GameTest;
using static Zemvora2.Tests.StartedGame;

namespace Zemvora2.Tests;

/// <summary>Buying as the player does, with the real server. A new player has 100 rubies and 5,000 coins.</summary>
public sealed class ShopTests : IDisposable
{
    readonly StartedGame _game = new(static online =>
    {
        online.WriteTable(
            "payment",
            """[{"id":1,"market":"google","market_item_id":"ruby.70","shop_category":1,"event_id":"null","count":70,"won":3900}]"""
        );
        online.WriteTable(
            "item_package",
            """
            [{"id":1,"category":1,"item_ids":"5:0:5","cash":12}, {"id":2,"category":2,"item_ids":"2:0:2000","cash":10}, {"id":3,"category":2,"item_ids":"2:0:99000","cash":500},
             {"id":4,"category":10,"item_ids":"3:1:3","coin":2430}, {"id":5,"category":23,"item_ids":"3:96:1","cash":9}, {"id":6,"category":24,"item_ids":"3:96:1","cash":8}]
            """
        );
        online.WriteTable(
            "game_continue",
            """[{"id":1,"item_package_id":5,"extra_turn":5,"item_ids":""}, {"id":2,"item_package_id":6,"extra_turn":5,"item_ids":"3:11:2,3:2:1|3:2:1"}]"""
        );
        online.WriteTable("roulette_reward", """[{"id":1,"event_id":5,"item_ids":"3:22:1","rate":1}]""");
    });

    public void Dispose() => _game.Dispose();

    static string Balance =>
        $"{Me.Instance.GetMoney(EItemType.RUBY)} rubies, {Me.Instance.GetMoney(EItemType.COIN)} coins";

    static PopupCashShop OpenShop(EItemType page)
    {
        PopupCashShop.Open(page);
        return Online.Opened<PopupCashShop>();
    }

    static void PayRubies(PopupCashShop shop)
    {
        shop._rubies[0].BTN_buy.Click();
        Online.Opened<SimplePopup>().BTN_right.Click();
    }

    [Fact]
    public void Rubies_come_when_they_are_paid()
    {
        PayRubies(OpenShop(EItemType.RUBY));
        Online.Opened<PopupBuyItemResult>();
        Assert.Equal("170 rubies, 5000 coins", Balance);
    }

    [Theory]
    [InlineData(false)] // the server never heard of the receipt
    [InlineData(true)] // it gave the rubies, but its answer was lost
    public void A_purchase_that_was_cut_short_is_made_good_once(bool isHeard)
    {
        _game.Network.IsAway = api => !isHeard && api == "payment/cash/accept";
        _game.Network.IsAnswerLost = api => isHeard && api == "payment/cash/accept";
        PayRubies(OpenShop(EItemType.RUBY));
        Online.Opened<SimplePopup>(); // tells that the server is away
        Assert.Equal("100 rubies, 5000 coins", Balance);

        _game.Network.IsAway = _game.Network.IsAnswerLost = static _ => false;
        PopupManager.Instance.Clear();
        _game.Start();
        Assert.Equal("170 rubies, 5000 coins", Balance);
        Assert.False(Online.Ask(PaymentManager.Instance.ProcessUnfinishedPayment));
        Assert.Equal("170 rubies, 5000 coins", Balance);
    }

    [Fact]
    public void Coins_cost_rubies_and_who_has_too_few_is_led_to_them()
    {
        var shop = OpenShop(EItemType.COIN);
        shop._coins[0].BTN_buy.Click();
        Online.Opened<PopupBuyItemConfirm>().BTN_yes.Click();
        Online.Opened<PopupBuyItemResult>().BTN_ok.Click();
        Online.Opened<PopupCashShop>();
        Assert.Equal("90 rubies, 7000 coins", Balance);

        shop._coins[0].BTN_buy.Click();
        Online.Opened<PopupBuyItemConfirm>().BTN_no.Click();
        Online.Opened<PopupCashShop>();
        shop._coins[1].BTN_buy.Click();
        Online.Opened<SimplePopup>().BTN_right.Click();
        Online.Opened<PopupCashShop>();
        Assert.Equal((true, "90 rubies, 7000 coins"), (shop.OBJ_shopRuby.ActiveSelf, Balance));
    }

    [Fact]
    public void A_booster_is_bought_for_coins()
    {
        var before = Model.GetItemCount(1);
        PopupManager.Instance.Show<PopupBuyItem>(param: KZMCommon.Hash(PopupBuyItem.PARAM_KEY_ITEM_ID, 1));
        Online.Opened<PopupBuyItem>()._cells[0].BTN_buy.Click();
        Online.Opened<PopupBuyItemConfirm>().BTN_yes.Click();
        Online.Opened<PopupBuyItemResult>().BTN_ok.Click();
        Online.Until(static () => PopupManager.Instance.HasNoPopup);
        Assert.Equal((before + 3, "100 rubies, 2570 coins"), (Model.GetItemCount(1), Balance));
    }

    [Fact]
    public void A_random_box_is_cheaper_the_second_time()
    {
        PopupManager.Instance.Show<PopupBuyRandomBox>();
        var box = Online.Opened<PopupBuyRandomBox>();
        box.BTN_buy.Click();
        box.BTN_buy.Click();
        Online.Until(static () =>
            Model.GetItemCount(EItemSubType.RANDOMBOX_RANDOM_BLIV) == 1 && !SimpleLoading.IsActive()
        );
        Assert.Equal("100 rubies, 3500 coins", Balance);

        Online.Until(() => box.BTN_use.Object.ActiveSelf && box._box.LastAnimation == "open");
        box.BTN_buy.Click();
        Online.Opened<SimplePopup>().BTN_right.Click();
        Online.Until(static () => Balance == "100 rubies, 2700 coins");
        Assert.Equal(1, Model.GetItemCount(EItemSubType.RANDOMBOX_RANDOM_BLIV));
    }

    [Fact]
    public void A_lost_stage_goes_on_for_rubies_as_long_as_the_player_wants()
    {
        var goal = TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_TIRPO, 99));
        using var stage = new PlayedStage(
            "1 2 1 4 4 / 3 1 5 5 6 / 2 3 4 2 3 / 5 6 5 6 5",
            "6253 5314 1426 3561 2645",
            ("limit", 1),
            ("goal", goal)
        );
        Assert.True(stage.Engine.TrySwap(1, 9));
        Online.Opened<PopupPlusTurnSpecial>().BTN_buy.Click();
        Online.Opened<PopupBuyItemConfirm>().BTN_yes.Click();
        Online.Until(() => !stage.Engine.IS_RUNNING);
        Assert.Equal((5, null, "92 rubies, 5000 coins"), (GameInfo.INDEX_REMAIN_TURN, stage.Result, Balance));
        var board = stage.Engine.blockBoard!;
        Assert.Equal(
            (2, 1),
            (board.GetBlockCount(EBlockType.SPECIAL_BLIV_CIRCLE), board.GetBlockCount(EBlockType.SPECIAL_BLIV_RANDOM))
        );

        GameInfo.INDEX_REMAIN_TURN = 1;
        var move = board.Hints.First(static move => move.dstIndex >= 0);
        Assert.True(stage.Engine.TrySwap(move.dstIndex, move.targetIndex));
        var offer = Online.Opened<PopupPlusTurn>();
        Assert.Equal("9", offer.TXT_price.Text); // the usual one
        offer.BTN_close.Click();
        Online.Until(() => stage.Result is not null);
        Assert.Equal((int)EStageClearType.Defeat, stage.Result!.Get(GameResult.EKey.ClearType, -1));
    }
}
