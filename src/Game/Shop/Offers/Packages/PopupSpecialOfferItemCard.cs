/*
 * Sells the item card of its event, taking the product and pictures from the card's row and
 * describing the total goods of all its steps.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>Sells a card that lies in the mailbox and gives an item a day.</summary>
public sealed partial class PopupSpecialOfferItemCard : SpecialOfferPopup
{
    public override EGameEventId GameEventId => EGameEventId.SPECIAL_OFFER_ITEM_CARD;

    ItemCard? Card => (Machine as GameEventMachine_SPECIAL_OFFER_ITEM_CARD)?.Card;

    protected override Offer? CurrentOffer =>
        Card is { } row ? new(row.payment_standard_id, row.offer_img_url, row.result_img_url) : null;

    protected override void Describe(Payment product)
    {
        _goods.Show(product.Items);
        TXT_desc.Text = "POPUP_ITEM_CARD_DESC".Locale(
            GoodsText.Sentence(StepGoods.Total(Card!.group_id)),
            Card.max_step
        );
    }

    protected override IEnumerator ShowResult(Payment product)
    {
        // This method is no iterator, so the old steps go as soon as it is called, before the base
        // shows anything.
        Records.ForgetSteps();
        return base.ShowResult(product);
    }
}
