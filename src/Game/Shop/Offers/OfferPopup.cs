using ServerStatics;

namespace Zemvora2;

/// <summary>A popup that sells the offer of an event for money, and closes when it is bought.</summary>
public abstract class OfferPopup : KzmPopup
{
    Step? _buying;

    bool IsBuying => _buying is { IsDone: false };

    public abstract EGameEventId GameEventId { get; }

    /// <summary>None when the tables lack it.</summary>
    protected abstract Payment? Product { get; }

    /// <summary>The key of the text that follows a failure.</summary>
    protected abstract string FailureText { get; }

    protected virtual bool IsOnSale => Machine is { IsUsable: true };
    protected BaseGameEventMachine? Machine => GameEventScheduler.Instance.GetEventMachine(GameEventId);
    protected OfferRecords Records => new(GameEventId);

    /// <summary>Shows what has come.</summary>
    protected abstract IEnumerator ShowResult(Payment product);

    protected override void PrevOpen()
    {
        Zemvora2Analytics.CreatePaymentLog(KzmVYQAnalytics.EventName.PCOFROPN).SetFrom().SendLog();
        base.PrevOpen();
    }

    /// <summary>Not between the popups that follow a purchase, which would end with this one.</summary>
    public override void Exit()
    {
        if (!IsBuying)
            base.Exit();
    }

    protected void StartBuying()
    {
        if (!IsBuying)
            _buying = Run(BuyItem());
    }

    public IEnumerator BuyItem()
    {
        if (!IsOnSale)
        {
            StorePurchase.TellEnd(this);
            yield break;
        }
        if (Product is not { } product)
        {
            StorePurchase.TellFailure(FailureText, wasTried: false);
            yield break;
        }

        isBackButtonUsable = false;
        try
        {
            var purchase = new StorePurchase(product);
            yield return purchase.RunAsOffer();
            if (purchase.IsBought)
                yield return ShowResult(product);
            else if (!Records.IsBoughtIn(Machine?.gameEvent?.season)) // else an earlier try has just been delivered
            {
                StorePurchase.TellFailure(FailureText);
                yield break;
            }
        }
        finally
        {
            isBackButtonUsable = true;
        }
        GameEventScheduler.Instance.Reset();
        Close();
    }

    /// <summary>The note tells of what came by mail.</summary>
    protected static IWait ShowResultPicture(string url, Payment product, string note = "") =>
        PopupManager.Instance.ShowUntilClosed<PopupRewardResult>(popup => popup.SetInfo(url, product.Items, note));
}
