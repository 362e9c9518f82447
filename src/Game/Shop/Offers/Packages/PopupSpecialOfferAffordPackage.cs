/*
 * Supplies the offer popup with the coupon row of its event's machine: the product and pictures,
 * the goods, the text and the note on the result. Without the machine or the row there is no
 * offer.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>Sells coupons, which come by mail and make a package of boosters cheaper.</summary>
public sealed partial class PopupSpecialOfferAffordPackage : SpecialOfferPopup
{
    public override EGameEventId GameEventId => EGameEventId.SPECIAL_OFFER_AFFORD_PACKAGE;

    Coupon? Coupon => (Machine as GameEventMachine_SPECIAL_OFFER_AFFORD_PACKAGE)?.Coupon;

    protected override Offer? CurrentOffer =>
        Coupon is { } row ? new(row.payment_standard_id, row.offer_img_url, row.result_img_url) : null;

    protected override string ResultNote => "POPUP_AFFORD_PACKAGE_RESULT".Locale(Coupon?.message_count);

    protected override void Describe(Payment product)
    {
        _goods.Show(product.Items);
        // These are the goods the coupons make cheaper, not the ones bought now. Coupon must not
        // be null here; a missing package only leaves the list empty.
        var cheaper = Statics.Instance.item_package.GetValueOrDefault(Coupon!.item_package_id)?.Items ?? [];
        TXT_desc.Text = "POPUP_AFFORD_PACKAGE_DESC".Locale(
            Coupon.message_count,
            GoodsText.Sentence(cheaper),
            Coupon.discount_percent
        );
    }
}
