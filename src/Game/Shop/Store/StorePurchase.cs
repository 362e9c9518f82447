using ServerStatics;
using static Zemvora2.KzmVYQAnalytics;

namespace Zemvora2;

/// <summary>What every screen does around a purchase for money. A sequence waits for <see cref="Run"/> and then reads the outcome.</summary>
public sealed class StorePurchase(Payment product)
{
    public bool IsBought { get; private set; }

    /// <summary>The purchase of a product of the cash shop, with its analytics.</summary>
    public IEnumerator RunInShop() => RunLogged(EventName.PCSHPSEL, EventName.PCSHPBUY);

    /// <summary>The purchase of an offer, with its analytics.</summary>
    public IEnumerator RunAsOffer() => RunLogged(EventName.PCOFRSEL, EventName.PCOFRBUY);

    /// <summary>The purchase alone, under the loading overlay.</summary>
    public IEnumerator Run()
    {
        var payments = PaymentManager.Instance;
        var ended = new Reply();
        using (SimpleLoading.Wait())
        {
            _ = payments.Purchase(
                ended.Take,
                PaymentManager.Campaign.normal,
                product.id,
                product.market_item_id,
                isSubs: false,
                giftTargetId: 0
            );
            yield return ended;
        }
        IsBought = ended.IsSuccess;
        if (payments.HasDeliveredEarlierOrders)
            yield return SimplePopup.AlertUntilClosed<PopupManager>("TITLE_ALARM", "PAYMENT_EARLIER_ARRIVED");
        if (payments.IsLastOrderPending)
            yield return SimplePopup.AlertUntilClosed<PopupManager>("TITLE_ALARM", "PAYMENT_PENDING");
    }

    /// <summary>Says that an offer was not bought, unless the player has just been told that it is paid and on its way.</summary>
    public static void TellFailure(string textKey, bool wasTried = true)
    {
        if (!wasTried || !PaymentManager.Instance.IsLastOrderPending)
            SimplePopup.Alert<PopupManager>("PAYMENT_FAILED", textKey);
    }

    /// <summary>Closes an offer that ended while it was open, and says so, unless it is paid and on its way.</summary>
    public static void TellEnd(KzmPopup offer)
    {
        if (PaymentManager.Instance.IsLastOrderPending)
            offer.Close();
        else
            SimplePopup.Alert<PopupManager>("PAYMENT_FAILED", "OFFER_ENDED", inCenterButtonClick: () => offer.Close());
    }

    /// <summary>Opens the page that tells how a purchase is withdrawn.</summary>
    public static void OpenWithdrawalTerms() =>
        Browser.Open(Statics.Instance.systems.Get("subscription_withdrawal", ""));

    IEnumerator RunLogged(EventName chosen, EventName bought)
    {
        Zemvora2Analytics.SendChosen(chosen, product);
        yield return Run();
        if (IsBought)
            Zemvora2Analytics.SendBought(bought, product);
    }
}
