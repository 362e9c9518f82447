/*
 * Sells the ruby card of the running event and pays its first day at once. The event's machine
 * supplies the card, whose standard id leads to the product. After the purchase ShowResult shows
 * the result picture and then runs the same Co_PayDay that pays the later days.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>Sells the ruby card, and pays its first day.</summary>
public sealed partial class PopupRubyCardPurchase : OfferPopup
{
    public override EGameEventId GameEventId => EGameEventId.RUBY_CARD;

    GameEventMachine_RUBY_CARD? CardEvent => Machine as GameEventMachine_RUBY_CARD;

    protected override string FailureText => "POPUP_RUBY_CARD_FAILED";
    /// <summary>
    /// A sale with exactly zero time left is still open, which agrees with IsOver in the banner.
    /// </summary>
    protected override bool IsOnSale =>
        CardEvent is { IsUsable: true, IsBought: false } card && card.SaleTimeLeft >= TimeSpan.Zero;
    protected override Payment? Product =>
        CardEvent?.Card is { } card ? Statics.Instance.payment.GetByStandardId(card.payment_standard_id) : null;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // Without a row or a card, or after the event's end, picture and texts stay untouched.
        if (CardEvent is not { gameEvent: { } row, Card: { } card } || row.EndAt < TimeManager.localServerTime)
            return;
        UMG_Image.SetImage(card.offer_img_url);
        TXT_txtPrice.Text = Product?.PriceText ?? "";
        TXT_desc.Text = "POPUP_RUBY_CARD_DESC".Locale(
            GoodsText.Sentence(StepGoods.Total(card.group_id)),
            card.max_step,
            Product?.count
        );
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnPurchase)
            StartBuying();
        else if (button == BTN_subscriptionWithdrawal)
            StorePurchase.OpenWithdrawalTerms();
        else
            Exit();
    }

    protected override IEnumerator ShowResult(Payment product)
    {
        // Comes before the first day is paid, so that step 1 is not forgotten along with the old
        // steps.
        Records.ForgetSteps();
        yield return ShowResultPicture(CardEvent?.Card?.result_img_url ?? "", product);
        yield return GameEventMachine_RUBY_CARD.Co_PayDay(step: 1);
    }
}
