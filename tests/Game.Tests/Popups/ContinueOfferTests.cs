/*
 * Checks what an offer of extra turns hands back to its opener. Each test starts on the map, opens
 * an offer through Offer with the shared Hashtable as its parameter, and buys through the offer
 * and its confirm popup. What was granted is then read from the key "bonus" of that same table, so
 * a missing key means that nothing was given.
 */
using System.Collections;

namespace Zemvora2.Tests;

public sealed class ContinueOfferTests : GameTest
{
    readonly Hashtable _answer = [];

    T Offer<T>(int packageId)
        where T : PopupPlusTurnBase
    {
        var package = Statics.Instance.item_package[packageId];
        Popups.Show<T>(popup => popup.SetInfo(package, isFirst: true), param: _answer);
        return Opened<T>();
    }

    static void Buy(PopupPlusTurnBase offer)
    {
        Press(offer.BTN_buy);
        Press(Opened<PopupBuyItemConfirm>().BTN_yes);
    }

    /// <summary>
    /// In the third row a bar parts alternatives and a comma parts entries: one of 3:2:1 and 3:11:1
    /// is expected beside 3:13:2, which makes a count of 2. The entry 3:96:2 leads each pattern and
    /// is not counted.
    /// </summary>
    [Theory]
    [InlineData("", 0, "^3:96:2$")]
    [InlineData("3:13:1", 1, "^3:96:2,3:9[78]:1$")]
    [InlineData("3:2:1|3:11:1,3:13:2", 2, "^3:96:2,3:(2|11):1,3:13:2$")]
    [InlineData("3:2:1,3:2:1,3:11:1,3:11:1", 4, "^3:96:2(,3:(2|11):1){4}$")]
    public void The_bonus_holds_all_that_was_drawn(string itemIds, int count, string packageIds)
    {
        WriteTable("game_continue", $$"""[{"id":1,"item_package_id":304,"extra_turn":10,"item_ids":"{{itemIds}}"}]""");
        StartOnMap();

        Buy(Offer<PopupPlusTurnSpecial>(304));
        Rest();

        var bonus = Assert.IsType<GameContinueBonus>(_answer["bonus"]);
        Assert.Equal((10, count), (bonus.extraTurn, bonus.additionalItemList.Count));
        Assert.Matches(packageIds, Statics.Instance.item_package[304].item_ids);
    }

    [Fact]
    public void Moves_whose_purchase_got_no_answer_come_at_once_and_are_paid_once()
    {
        StartOnMap();
        var rubies = Model.user_attr.cash;
        var offer = Offer<PopupPlusTurn>(301);
        Network.LoseAnswerOnce("payment/package");

        Buy(offer);
        Until(static () => Popups.Has<SimplePopup>());
        Assert.Contains("PLUS_TURN_BEFORE_ANSWER".Locale(), AnswerAlert());
        SkipToRest();

        Assert.IsType<GameContinueBonus>(_answer["bonus"]);
        Assert.True(Ask(static done => Server.Instance.userflag(done)));
        // Compared only after a further server call has succeeded. A price taken twice would leave
        // the rubies lower by two prices.
        Assert.Equal(rubies - Statics.Instance.item_package[301].cash, Model.user_attr.cash);
    }

    [Fact]
    public void A_failed_purchase_says_so_and_leaves_the_offer_open()
    {
        StartOnMap();
        var offer = Offer<PopupPlusTurn>(301);
        Network.IsAway = static call => call.Contains("payment/package");

        Buy(offer);

        Until(static () => Popups.Has<SimplePopup>());
        Assert.Contains("TITLE_BUY_FAIL".Locale(), AnswerAlert());
        Assert.False(offer.isClosed || _answer.ContainsKey("bonus"));
    }
}
