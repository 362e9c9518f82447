/*
 * Shows the offer's picture, price and summed goods, then carries a purchase through to its
 * outcome. PrevOpen accepts the offer and fills the view, and the buy button leads to TryBuy,
 * which puts a waiting popup on top. That popup's opening starts the machine's purchase, and its
 * closing runs ShowOutcome, which picks the next message. PostClose at last hands the offer to the
 * machine.
 */
using KZMFramework;
using ServerStatics;
using Zemvora2.ClientDatas;
using static Zemvora2.KzmVYQAnalytics;

namespace Zemvora2;

/// <summary>Sells the offer of the ruby mine that is in parameter "p1". Once seen, it doesn't come again in this episode.</summary>
public sealed partial class PopupRubyMinePurchase : KzmPopup
{
    public const string PARAM_KEY_OFFER = "p1";

    /// <summary>
    /// Stays null when PrevOpen turns the parameter down; PostClose and TryBuy both check for that.
    /// </summary>
    RubyMineOffer? _offer;

    /// <summary>
    /// Looked up at each use and not kept, because machines can be made anew while the popup is
    /// open.
    /// </summary>
    static GameEventMachine_RUBY_MINE? Machine =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_RUBY_MINE>();

    protected override void PrevOpen()
    {
        Zemvora2Analytics.CreatePaymentLog(EventName.PCSHPOPN).SetFrom().SendLog();
        base.PrevOpen();
        if (_param[PARAM_KEY_OFFER] is not RubyMineOffer offer)
        {
            var problem = _param[PARAM_KEY_OFFER] is null
                ? $"Do not found parameter. \"{nameof(PARAM_KEY_OFFER)}\""
                : $"Open parameter is not \"{nameof(RubyMineOffer)}\" type";
            KzmDebug.LogError("[PopupRubyMinePurchase.PrevOpen] " + problem);
            Close();
            return;
        }
        if (Machine is null)
        {
            Close();
            return;
        }

        // Set only after both checks, so a popup that closes early doesn't report its offer in
        // PostClose.
        _offer = offer;
        UMG_Product.SetImage(offer.OfferImageUrl);
        TXT_Price.Text = "₩ " + offer.PriceWon.ToCommaString();
        // Adds up equal goods over the steps: three steps of 10 of the same item read as 30.
        var total = GoodsText.Sentence(StepGoods.Total(offer.RewardGroupId));
        TXT_desc.Text = "POPUP_RUBY_MINE_DESC".Locale(total, offer.MaxRewardStep, ValidDays);
    }

    /// <summary>
    /// The same "expire_day" from which GetLastOffer reckons the expiry, so text and rule agree; 0
    /// without a running event.
    /// </summary>
    static int ValidDays => Machine?.gameEvent?.ETCJson["expire_day"].AsInt ?? 0;

    protected override void PostClose()
    {
        if (_offer is not null)
            Machine?.OnShowOffer(_offer);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Buy)
            TryBuy();
        else if (button == BTN_subscriptionWithdrawal)
            StorePurchase.OpenWithdrawalTerms();
        else if (button == BTN_Close)
            Close();
    }

    public void TryBuy()
    {
        if (_offer is null || Statics.Instance.payment.GetByStandardId(_offer.PaymentStandardId) is not { } product)
            return;
        Zemvora2Analytics.SendChosen(EventName.PCSHPSEL, product);

        // Shared by Done, which writes it, and the closing callback, which reads it only when the
        // waiting popup has closed.
        var isBought = false;
        PopupManager.Instance.Show<PopupRubyMinePurchaseWaiting>(Buy, _ => ShowOutcome(product, isBought));

        void Buy(PopupRubyMinePurchaseWaiting waiting)
        {
            if (Machine is { } mine)
                mine.TryBuy(_offer, Done);
            else
                Done(false);

            void Done(bool isSuccess)
            {
                // Must come before Close, whose callback passes the value to ShowOutcome.
                isBought = isSuccess;
                waiting.Close(isAnimationEnabled: false);
            }
        }
    }

    /// <summary>
    /// A failed try still shows the result if the last offer bought is running, but then sends no
    /// purchase event. Closing the result closes this popup too.
    /// </summary>
    void ShowOutcome(Payment product, bool isBought)
    {
        if (isBought)
            Zemvora2Analytics.SendBought(EventName.PCSHPBUY, product);

        // It also runs when an earlier try has just been delivered.
        if (isBought || Machine?.GetLastOffer() is { State: RubyMineOffer.EState.Running })
            PopupManager.Instance.Show<PopupRubyMinePurchaseResult>(closedCallback: _ => Close());
        else if (Machine is { IsUsable: true })
            StorePurchase.TellFailure("POPUP_RUBY_CARD_FAILED");
        else
            StorePurchase.TellEnd(this);
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupRubyMinePurchase>(
            param: KZMCommon.Hash(
                PARAM_KEY_OFFER,
                new RubyMineOffer(Statics.Instance.ruby_mine.Values.First(), RubyMineOffer.EState.Purchasable)
            )
        );
}
