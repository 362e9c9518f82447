/*
 * Shows a letter of package coupons with the price for one, the player's rubies and the coupons
 * left. Both purchase buttons only open PopupFDCCouponConfirm, which does the spending. Its
 * success is passed on through this popup's own _param, where PackageCoupon.TryOffer looks for it.
 */
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>A letter of package coupons: spend one, or all. It closes with "success" when some were spent.</summary>
public sealed partial class PopupFDCCouponPurchase : KzmPopup
{
    string _messageId = "";

    public void SetInfo(string messageId) => _messageId = messageId;

    /// <summary>
    /// Read from the mailbox on each call, so it follows the model; 0 when the letter has gone or
    /// the tables lack its rows.
    /// </summary>
    public int GetCouponCount() => PackageCoupon.Of(_messageId)?.Count ?? 0;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        if (PackageCoupon.Of(_messageId) is not { } coupon)
            return;
        _price.Show(coupon, coupons: 1);
        TXT_txtItem.Text = $"{coupon.Item.name} {"ITEM_COUNT".Locale(coupon.Item.item_count)}";
        TXT_txtRemainRuby.Text = "ITEM_COUNT".Locale(Me.Instance.GetMoney(EItemType.RUBY));
        TXT_txtRemainCoupon.Text = "ITEM_COUNT".Locale(coupon.Count);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnPurchase)
            Confirm(coupons: 1);
        else if (button == BTN_btnPurchaseAll)
            Confirm(GetCouponCount());
        else
            Close();
    }

    void Confirm(int coupons) =>
        PopupManager.Instance.Show<PopupFDCCouponConfirm>(
            popup => popup.SetInfo(coupons, _messageId),
            result =>
            {
                // After a refusal or a failure this popup stays open for another try.
                if (!result.CheckAsBoolean(PopupFDCCouponConfirm.PARAM_SUCCESS))
                    return;
                _param[PopupFDCCouponConfirm.PARAM_SUCCESS] = true;
                Close();
            }
        );

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupFDCCouponPurchase>(static popup =>
            popup.SetInfo(GallerySamples.CouponLetter())
        );
}
