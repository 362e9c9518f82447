/*
 * Shows what a number of package coupons costs and asks for a yes before spending them. SetInfo
 * has to come before opening, since PrevOpen and BuyItem both look the letter up by its id.
 * BuyItem checks the rubies, sends payment and acceptance in one batch, shows the goods and closes
 * with PARAM_SUCCESS set. Without rubies or without an answer the popup stays open and the flag
 * unset.
 */
using KZMFramework;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>Asks before package coupons are spent, and spends them. It closes with "success" then.</summary>
public sealed partial class PopupFDCCouponConfirm : KzmPopup
{
    public const string PARAM_SUCCESS = "success";

    const string ShopType = "SPECIAL_OFFER_AFFORD_PACAKGE";

    int _purcahseCouponCount;
    string _messageId = "";
    Step? _buying;

    static long Rubies => Me.Instance.GetMoney(EItemType.RUBY);

    public void SetInfo(int couponCount, string messageId) =>
        (_purcahseCouponCount, _messageId) = (couponCount, messageId);

    protected override void PrevOpen()
    {
        base.PrevOpen();
        if (PackageCoupon.Of(_messageId) is not { } coupon)
            return;
        var item = GoodsOf(coupon)[0];
        _price.Show(coupon, _purcahseCouponCount);
        TXT_txtItem.Text = GoodsText.About("POPUP_FDC_COUPON_CONFIRM_PAYMENT_DISC", item);
        TXT_txtCurrentRuby.Text = "POPUP_FDC_COUPON_CONFIRM_CURRENT_RUBY_COUNT".Locale(Rubies.ToCommaString());
    }

    /// <summary>
    /// The copy made by "with" leaves the count in the static tables alone: an item of 3 with 2
    /// coupons shows 6 here and stays 3 there.
    /// </summary>
    ItemIdsData[] GoodsOf(PackageCoupon coupon) =>
        [coupon.Item with { item_count = coupon.Item.item_count * _purcahseCouponCount }, .. coupon.Package.Items[1..]];

    public override void OnButtonEvent(Button button)
    {
        // A second press while a purchase runs does nothing; once the step has ended, as after a
        // lack of rubies, the button works again.
        if (button != BTN_btnYes)
            Close();
        else if (_buying is null or { IsDone: true })
            _buying = Run(BuyItem());
    }

    public IEnumerator BuyItem()
    {
        // Looked up anew, as the letter may have left the mailbox since opening. HasRubies itself
        // tells the player of a lack.
        if (PackageCoupon.Of(_messageId) is not { } coupon || !HasRubies(coupon.Package.cash * _purcahseCouponCount))
            yield break;

        isBackButtonUsable = false;
        // The finally block also runs on the early exit below, so the back button works again
        // after a failure.
        try
        {
            var reply = new Reply();
            CouponMail.Send(Entries(coupon), reply.Take);
            yield return reply;
            if (!reply.IsSuccess)
                yield break;
            yield return PopupManager.Instance.ShowUntilClosed<PopupReward>(popup => popup.SetInfo(GoodsOf(coupon)));
        }
        finally
        {
            isBackButtonUsable = true;
        }
        // Has to be set before Close, because the popup's callback reads the result from _param.
        _param[PARAM_SUCCESS] = true;
        Close();
    }

    JsonNode[] Entries(PackageCoupon coupon)
    {
        var spent = JsonNode.Object();
        spent["count"] = _purcahseCouponCount;
        // Payment and acceptance carry the same number of coupons, so they have to change
        // together.
        return
        [
            Server.Instance.payment_package(null, coupon.Package.id, ShopType, _purcahseCouponCount, isBatch: true),
            Server.Instance.message_accept(null, [_messageId], spent, isBatch: true),
        ];
    }

    static bool HasRubies(int needed)
    {
        if (Rubies >= needed)
            return true;
        SimplePopup.Confirm<PopupManager>(
            "TITLE_ALARM",
            "POPUP_FDC_COUPON_CONFIRM_RUBY_LACK".Locale(needed.ToCommaString(), Rubies.ToCommaString()),
            inYesCallback: static () =>
            {
                Zemvora2Analytics.UpdateFrom("/popup/fdc_coupon_confirm");
                PopupCashShop.Open(EItemType.RUBY);
            }
        );
        return false;
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupFDCCouponConfirm>(static popup =>
            popup.SetInfo(2, GallerySamples.CouponLetter())
        );
}
