/*
 * Fills the price row of a coupon popup: the picture of the package's first item, the discount,
 * and both ruby totals, each multiplied by the number of coupons.
 */
namespace Zemvora2;

/// <summary>What coupons buy, with the usual price struck through beside theirs.</summary>
public sealed partial class CouponPrice : KzmUI
{
    public void Show(PackageCoupon coupon, int coupons)
    {
        AIMG_item.SetSprite(
            $"item_{coupon.Item.item_type}_{coupon.Item.item_subId}",
            "item_default",
            maintainSize: true
        );
        TXT_txtDiscountPercent.Text = $"{coupon.Row.discount_percent}%";
        ShowPrice(TXT_txtPriceOrigin, coupon.Row.standard_price_cash * coupons);
        ShowPrice(TXT_txtPrice, coupon.Package.cash * coupons);
    }

    static void ShowPrice(Label label, int rubies)
    {
        // A price of 0 writes nothing, and the label keeps the text it had.
        if (rubies > 0)
            label.Text = "ITEM_COUNT".Locale($"{rubies:N0}");
    }
}
