/*
 * Buys rubies through the store's sheet and breaks the purchase off at different points, then
 * checks the rubies, the messages and the orders still noted in StoreBooks. An order stays in the
 * books until its goods have been given, and the next start settles what is left there. StartAgain
 * plays that start, so calling it twice shows that nothing is given a second time. The last tests
 * go below the popups and call PaymentManager and PaymentService directly, one of them with a
 * plugin that answers only with errors.
 */
using Corvialta;
using Zemvora2.StandIns;

namespace Zemvora2.Tests;

/// <summary>Whatever happens to a purchase for money, its goods come once or not at all.</summary>
public sealed class StoreTests : ShopTest
{
    /// <summary>
    /// The call that hands a receipt to the server; the tests cut it off or look for it by this
    /// name.
    /// </summary>
    const string Accept = "payment/cash/accept";

    /// <summary>
    /// How far a purchase has come when the game is killed.
    /// </summary>
    public enum Moment
    {
        SheetIsUp,
        StoreHasSold,
        ServerHasGiven,
    }

    /// <summary>
    /// UseStore must come first, or no sheet would appear. The first ruby cell is the pile of
    /// twenty, and the method returns before the sheet has been answered.
    /// </summary>
    static void AskForTwentyRubies()
    {
        UseStore();
        Press(OpenShop(EItemType.RUBY).GetInChildren<ShopRubyCell>()!.BTN_btnBuy);
        AnswerAlert();
    }

    /// <summary>Says whether the title told of a delivery.</summary>
    bool StartAgain()
    {
        // The network is repaired before the launch, since the open order can only be settled if
        // the server is reached.
        Network.IsAway = Network.IsAnswerLost = static _ => false;
        Launch();
        var isTold = false;
        // The condition also does the work: each round answers an alert or moves the title on,
        // until the worlds are offered and no popup is left.
        Until(() =>
        {
            if (TopPopup is SimplePopup { TakesInput: true, alarmType: SimplePopup.EButtonType.Alert })
                isTold = AnswerAlert().Contains("E_PAYMENT_VALIDATION".Locale());
            else
                AnswerTitle(Sns.Platform.STANDALONE);
            return Autopilot.AreWorldsOffered && TopPopup is null;
        });
        return isTold;
    }

    /// <summary>
    /// The text is broken JSON. The damaged file is kept under another name and the purchase goes
    /// on with fresh books, which are empty again once the rubies have come.
    /// </summary>
    [Fact]
    public void Rubies_come_when_they_are_paid_even_after_the_stores_file_was_damaged()
    {
        StartOnMap();
        File.WriteAllText(StoreBooks.FilePath, "[\"{ cut of");
        AskForTwentyRubies();
        Assert.Contains("₩1,200", TextOf(Sheet()));
        Press(Sheet().BTN_storeBuy);
        Assert.Contains("POPUP_BUY_ITEM_COMPLETE".Locale(), AnswerAlert());
        Assert.Equal(120, Rubies);
        Assert.Empty(StoreBooks.Read()!);
        Assert.Single(Directory.GetFiles(Device.DataFolder, "store.json.damaged-*"));
    }

    /// <summary>
    /// Both ways out must end before the server is asked to accept anything, and must leave no
    /// order for the next start to settle.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_purchase_that_is_cancelled_or_fails_gives_nothing(bool fails)
    {
        LoggedErrors.Expect("루비 구매 실패!");
        StartOnMap();
        // Adds the button for a failing purchase to the sheet, so it has to be set before the
        // sheet opens.
        KzmPaymentSettings.Use(JsonNode.Parse("""{"storeOffersFailure": true}"""));
        AskForTwentyRubies();
        Press(fails ? Sheet().BTN_storeFail : Sheet().BTN_storeCancel);
        Until(static () => !SimpleLoading.IsActive());
        Assert.Equal(
            (fails ? "STORE_FAILED" : "STORE_CANCELLED").Locale(),
            TopIndicatorManager.Instance.TXT_txtContent.Text
        );
        Assert.Equal(100, Rubies);
        Assert.DoesNotContain(Accept, Network.Asked);
        Assert.Empty(StoreBooks.Read()!);
    }

    /// <summary>
    /// With only the sheet up nothing was paid, so 100 rubies remain. Once the store has sold, the
    /// start must bring the total to 120, and if the server had already given them it must stay at
    /// 120.
    /// </summary>
    [Theory]
    [InlineData(Moment.SheetIsUp, 100)]
    [InlineData(Moment.StoreHasSold, 120)]
    [InlineData(Moment.ServerHasGiven, 120)]
    public void A_killed_purchase_is_made_good_at_the_next_start(Moment moment, int rubies)
    {
        StartOnMap();
        AskForTwentyRubies();
        var sheet = Sheet();
        if (moment != Moment.SheetIsUp)
            Press(sheet.BTN_storeBuy);
        if (moment == Moment.ServerHasGiven)
            Until(static () => Rubies == 120);

        // The tuple is evaluated from left to right, so Rubies is read after the start. The first
        // start reports a delivery if there was a sale; the second must report none and change
        // nothing.
        Assert.Equal((rubies > 100, rubies), (StartAgain(), Rubies));
        Assert.Equal((false, rubies), (StartAgain(), Rubies));
    }

    [Theory]
    [InlineData(false)] // the server never heard of the receipt
    [InlineData(true)] // it gave the rubies, but its answer was lost
    public void A_purchase_without_an_answer_is_said_to_be_pending_and_arrives_once(bool isHeard)
    {
        LoggedErrors.Expect("루비 구매 실패!");
        StartOnMap();
        // Away means that the call never reaches the server; a lost answer means that the server
        // has acted but the client does not learn of it.
        Network.IsAway = call => !isHeard && call == Accept;
        Network.IsAnswerLost = call => isHeard && call == Accept;
        AskForTwentyRubies();
        Press(Sheet().BTN_storeBuy);
        // Other alerts may come before the one about the pending purchase, so they are dismissed
        // until it appears.
        while (!AnswerAlert(yes: false).Contains("PAYMENT_PENDING".Locale())) { }
        SkipTo<PopupCashShop>();

        Assert.Equal((true, 120), (StartAgain(), Rubies));
        Assert.Empty(StoreBooks.Read()!);
    }

    /// <summary>
    /// Order "a" has no payload and so no ticket, while "b" carries a real one. The check as a
    /// whole reports failure because of "a", yet "b" still brings its 20 rubies.
    /// </summary>
    [Fact]
    public void An_order_that_makes_no_sense_keeps_back_no_other()
    {
        LoggedErrors.Expect("Invalid payment ticket");
        StartOnMap();
        // Fetches the ticket that order "b" needs, so it must run before the books are filled.
        Assert.True(Ask(done => Server.Instance.payment_cash_ticket(done, 1, "")));
        StoreBooks.Add("""{"orderId":"a","productId":"ruby.20"}""");
        StoreBooks.Add(
            $$"""{"orderId":"b","productId":"ruby.20","developerPayload":"{{Model.payment_ticket}};normal"}"""
        );
        Assert.False(Ask(done => PaymentManager.Instance.CheckUnfinishedPaymentWithGettingProductInfo(done.Invoke)));
        Assert.Equal(120, Rubies);
    }

    /// <summary>Answers every request with an error.</summary>
    sealed class BrokenStore : PaymentPluginBase
    {
        public List<string> Requests { get; } = [];

        /// <summary>
        /// Answers before it returns, so the callers must have their callbacks in place before they
        /// send a request.
        /// </summary>
        public override void request(PaymentCall call)
        {
            Requests.Add(call.getParamString());
            PaymentResponseHandler.Instance.OnPaymentResponseError(
                $$$"""{"action":"{{{call.action}}}","error":{"status":"ERROR","errorCode":7}}"""
            );
        }
    }

    /// <summary>
    /// A purchase must pass on the store's own code, here 7, and the other calls must report
    /// failure. The exact list of four requests also proves that no request to clear an order
    /// followed.
    /// </summary>
    [Fact]
    public void An_error_of_the_store_is_no_success_and_clears_no_order()
    {
        var store = new BrokenStore();
        PaymentNativeExtension.Instance.Plugin = store;
        var payments = PaymentManager.Instance;
        Assert.False(Ask(done => payments.Init(done.Invoke, testMode: false)));
        Assert.False(Ask(done => payments.GetProductInfo((isSuccess, _, _) => done(isSuccess), ["a"], null)));
        Assert.False(Ask(done => _ = payments.ProcessUnfinishedPayment(done.Invoke)));
        // Here true means that code 7 arrived, not that the purchase succeeded. The ticket, kind
        // and item type travel joined as "t;gift;subs".
        Assert.True(
            Ask(done => payments.Service.Purchase((_, _, code) => done(code == 7), "a", "t", "gift", "subs", true))
        );
        Assert.Equal(
            [
                """{"action":"INITIALIZE","testMode":0}""",
                """{"action":"GET_PRODUCT_INFO","testMode":0,"itemIds":["a"]}""",
                """{"action":"CHECK_UNFINISHED_PAYMENT","testMode":0}""",
                """{"action":"PURCHASE","testMode":1,"itemId":"a","itemType":"subs","extraData":"t;gift;subs"}""",
            ],
            store.Requests
        );
    }

    /// <summary>
    /// The purchase token stays in memory and must not reach the saved preferences, while the
    /// ticket and price must.
    /// </summary>
    [Fact]
    public void A_subscription_is_remembered_without_its_proofs()
    {
        StartOnMap();
        var service = PaymentManager.Instance.Service;
        service.Purchase(null, "ruby.20", "t", "normal", PaymentService.Subscription, testMode: false);
        Press(Sheet().BTN_storeBuy);
        var token = service.PurchaseSet["ruby.20"].purchaseToken!;
        Assert.DoesNotContain(token, PlayerPrefsHelper.GetString("KZMPaymentService_PurchaseInfo", ""));

        // A new service has nothing in memory, so the ticket it knows after Init must come from
        // what was saved.
        var next = new PaymentService();
        next.Init(null, testMode: false);
        Assert.Equal(("t", "₩1,200"), (next.PurchaseSet["ruby.20"].ticket, next.ProductSet["ruby.20"].price));
    }
}
