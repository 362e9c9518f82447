/*
 * Shows one bundle product with its rubies, price and item icons, and hands a press to
 * CashShopBuying.BuyRubies; SetInfo must run first, as it supplies the product.
 */
using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>The shop's bundle: rubies and items in one purchase.</summary>
public sealed partial class CashShopPremiumBanner : KzmUI
{
    Payment _payment = null!;

    public void SetInfo(int paymentId, bool isNew)
    {
        _payment = Statics.Instance.payment[paymentId];
        TXT_RubyCount.Text = "x" + _payment.count.ToCommaString();
        TXT_btnBuy.Text = _payment.PriceText;
        IMG_New.SetActive(isNew);
        OBJ_items.DestroyChildren();
        // A product whose package id isn't in the table gets no icons. The old ones are removed
        // above because the ruby page calls SetInfo at each rebuild.
        foreach (var item in Statics.Instance.item_package.GetValueOrDefault(_payment.item_package_id)?.Items ?? [])
            Layout.Create<CashShopPremiumBannerItemIcon>(OBJ_items).SetInfo(item);
    }

    public override void OnButtonEvent(Button button) => CashShopBuying.BuyRubies(_payment);
}
