using ServerStatics;

namespace Zemvora2;

/// <summary>A special offer: its picture, what it holds, and its price.</summary>
public abstract class SpecialOfferPopup : OfferPopup
{
    /// <summary>What the rows of all special offers have.</summary>
    protected sealed record Offer(int StandardId, string PictureUrl, string ResultUrl);

    protected UrlImageUI UMG_webImage = null!;
    protected Label TXT_txtPrice = null!;
    protected Button BTN_btnOK = null!;
    protected Button BTN_btnClose = null!;
    protected Button BTN_subscriptionWithdrawal = null!;

    /// <summary>None when the event names no row.</summary>
    protected abstract Offer? CurrentOffer { get; }

    protected override string FailureText => "POPUP_SPECIAL_OFFER_PACKAGE_FAILED";
    protected override Payment? Product =>
        CurrentOffer is { } offer ? Statics.Instance.payment.GetByStandardId(offer.StandardId) : null;

    /// <summary>Tells what comes for the price.</summary>
    protected abstract void Describe(Payment product);

    protected override void PrevOpen()
    {
        base.PrevOpen();
        if (!IsOnSale)
        {
            Close();
            return;
        }
        if (CurrentOffer is not { } offer || Product is not { } product)
            return;
        UMG_webImage.SetImage(offer.PictureUrl);
        TXT_txtPrice.Text = product.PriceText;
        Describe(product);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnOK)
            StartBuying();
        else if (button == BTN_subscriptionWithdrawal)
            StorePurchase.OpenWithdrawalTerms();
        else if (button == BTN_btnClose)
            Exit();
    }

    /// <summary>What the result says beside the product's own goods.</summary>
    protected virtual string ResultNote => "";

    protected override IEnumerator ShowResult(Payment product)
    {
        yield return ShowResultPicture(CurrentOffer?.ResultUrl ?? "", product, ResultNote);
    }
}
