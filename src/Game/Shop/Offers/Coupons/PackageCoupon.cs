using ServerStatics;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>A letter of coupons, each of which buys a package for fewer rubies.</summary>
public sealed record PackageCoupon(ServerDatas.Message Letter, Coupon Row, ItemPackage Package)
{
    const string CountKey = "count";

    /// <summary>The one that stands for the package.</summary>
    public ItemIdsData Item => Package.Items[0];
    public int Count => Letter.jsonNode[CountKey].AsInt;

    /// <summary>None when the letter has gone, or the tables lack its rows.</summary>
    public static PackageCoupon? Of(string messageId)
    {
        var letter = ServerModel.Instance.message_set.GetValueOrDefault(messageId);
        if (letter is null || !Statics.Instance.coupon.TryGetValue(letter.offer_id, out var row))
            return null;
        var package = Statics.Instance.item_package.GetValueOrDefault(row.item_package_id);
        return package is { Items.Length: > 0 } ? new(letter, row, package) : null;
    }

    /// <summary>
    /// Reminds a player who wants that item of the coupons for it; false when there are none.
    /// used: some were spent. declined: the player prefers the usual way.
    /// </summary>
    public static bool TryOffer(int itemSubId, Action used, Action declined)
    {
        MessageManager.Instance.GetMessages(out var messages);
        var message = messages.Find(message => message.MessageType == EMessageType.SPECIAL_OFFER_DISCOUNT_COUPON);
        if (
            message is null or { IsExpired: true }
            || Of(message.Id) is not { } coupon
            || coupon.Item.item_subId != itemSubId
        )
            return false;
        if (coupon.Letter.jsonNode.Has(CountKey) && coupon.Count < 1)
            return false;

        SimplePopup.Confirm<PopupManager>(
            "TITLE_ALARM",
            "FDC_COUPON_PURCHASE_CONFIRM".Locale(coupon.Item.name, coupon.Package.dc_percent),
            inYesCallback: () =>
                PopupManager.Instance.Show<PopupFDCCouponPurchase>(popup => popup.SetInfo(message.Id), OnClosed),
            inNoCallback: declined
        );
        return true;

        void OnClosed(Hashtable result)
        {
            if (result.CheckAsBoolean(PopupFDCCouponConfirm.PARAM_SUCCESS))
                used();
        }
    }
}
