/*
 * Sells the package row held by its event's machine; the pattern in CurrentOffer yields null when
 * the machine or the row is missing.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>Sells rubies and boosters in one package.</summary>
public sealed partial class PopupSpecialOfferPackage : SpecialOfferPopup
{
    public override EGameEventId GameEventId => EGameEventId.SPECIAL_OFFER_PACKAGE;

    protected override Offer? CurrentOffer =>
        Machine is GameEventMachine_SPECIAL_OFFER_PACKAGE { Package: { } row }
            ? new(row.payment_standard_id, row.offer_img_url, row.result_img_url)
            : null;

    protected override void PrevOpen()
    {
        // Offline the base opening is skipped, and the alert's button closes this popup.
        if (NetworkHelper.IsOnline)
            base.PrevOpen();
        else
            SimplePopup.Alert<PopupManager>("TITLE_ALERT", "E_NETWORK_ERROR", inCenterButtonClick: () => Close());
    }

    protected override void Describe(Payment product) => _goods.Show(product.Items);
}
