/*
 * Offers the two products of one coupon row while its letter is valid. SetInfo has to run first:
 * it keeps the row's and the letter's id, fills both products and starts a countdown that ticks
 * each second. The buttons pass the same ids to the event's machine, which checks the validity
 * again. The popup closes when the machine reports a purchase and stays open otherwise.
 */
using R3;
using ServerStatics;
using Zemvora2.ClientDatas;
using static KZMGameEventMachine.GameEventMachine_DISCOUNT_COUPON;

namespace Zemvora2;

/// <summary>The two products of a discount coupon, and how long it is still valid.</summary>
public sealed partial class PopupDiscountCouponPurchase : KzmPopup
{
    int _discountCouponId;
    string _messageId = "";
    IDisposable? _timer;

    static GameEventMachine_DISCOUNT_COUPON Machine =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_DISCOUNT_COUPON>()!;

    public void SetInfo(int discountCouponId, string messageId)
    {
        (_discountCouponId, _messageId) = (discountCouponId, messageId);
        var coupon = Statics.Instance.discount_coupon[discountCouponId];
        UMG_bg.SetImage(coupon.offer_img_url);
        Show(ProductOf(coupon, ESlotPos.TOP), _goodsTop, TXT_priceTop);
        Show(ProductOf(coupon, ESlotPos.BOTTOM), _goodsBottom, TXT_priceBottom);
        UpdateTimer(messageId);
        TXT_txtPresent.Text = "POPUP_DISCOUNT_COUPON_DESC".Locale(Me.Instance.SpokenName.Short());
    }

    static void Show(Payment? product, Label goods, Label price)
    {
        // A product that the tables lack shows no goods and an empty price; buying it ends in the
        // machine with false.
        goods.Text = GoodsText.Sentence(product?.Items ?? []);
        price.Text = product?.PriceText ?? "";
    }

    protected override void PrevOpen()
    {
        Zemvora2Analytics.CreatePaymentLog(KzmVYQAnalytics.EventName.PCOFROPN).SetFrom().SendLog();
        base.PrevOpen();
    }

    /// <summary>
    /// Ends the countdown on closing, and OnDestroy does so too in case the popup goes another way;
    /// a second Dispose does nothing.
    /// </summary>
    protected override void PrevClose() => _timer?.Dispose();

    protected override void OnDestroy() => _timer?.Dispose();

    public DateTime GetEndTime() => Machine.GetEndTime(_messageId);

    public DateTime GetServerTime() => Machine.GetServerTime();

    public void UpdateTimer(string messageId)
    {
        // The former countdown stops first, or two of them would write to the same label after a
        // second SetInfo.
        _timer?.Dispose();
        // Writes the text at once, since the first tick comes only after a second.
        SetTimer(messageId);
        if (Machine.PurchasableTimeSpan(messageId) > TimeSpan.Zero)
            _timer = Observable.Interval(TimeSpan.FromSeconds(1), Time.Clock).Subscribe(_ => SetTimer(messageId));
    }

    public void SetTimer(string messageId)
    {
        var left = Machine.PurchasableTimeSpan(messageId);
        // Zero is still valid, as in IsPurchasable, so the text changes to expired only on a tick
        // after the end. That tick also stops the countdown.
        if (left >= TimeSpan.Zero)
        {
            TXT_txtRemainTime.Text = $"{"REMAINING_PERIOD".Locale()} : {TimeManager.GetHHMMSS(left)}";
            return;
        }
        _timer?.Dispose();
        TXT_txtRemainTime.Text = "EXPIRED_PERIOD".Locale();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_purchaseTop)
            Purchase(ESlotPos.TOP);
        else if (button == BTN_purchaseBottom)
            Purchase(ESlotPos.BOTTOM);
        else if (button == BTN_subscriptionWithdrawal)
            StorePurchase.OpenWithdrawalTerms();
        else
            Close();
    }

    public void Purchase(ESlotPos slot) =>
        Machine.Purchase(
            isBought =>
            {
                if (isBought)
                    Close();
            },
            _messageId,
            _discountCouponId,
            slot
        );

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupDiscountCouponPurchase>(popup =>
            popup.SetInfo(Statics.Instance.discount_coupon.Values.First().id, GallerySamples.CouponLetter())
        );
}
