/*
 * Hands out a season's discount coupon and sells the products it stands for. OnResultShown leads
 * to one batch that mails the letter and stores the season in a user flag, which ends the hand-out
 * for that season. Opening the letter picks a coupon row by the group in the letter and by whether
 * the player has paid before. Purchase then checks the validity and the product, runs the store
 * purchase as a step, and accepts the letter only after a purchase went through.
 */
using ServerStatics;
using Zemvora2;
using Zemvora2.ClientDatas;

namespace KZMGameEventMachine;

/// <summary>A coupon that is mailed once in a season, after a stage. While it is valid it buys one of two cheaper products.</summary>
[GameEventKind(EGameEventId.DISCOUNT_COUPON)]
public sealed class GameEventMachine_DISCOUNT_COUPON : BaseGameEventMachine, IStageHooks
{
    public enum ESlotPos
    {
        UNKNOWN = 0,
        TOP = 1,
        BOTTOM = 2,
    }

    /// <summary>
    /// Written into the letter by RequestDiscountCoupon and read back by
    /// ShowPopupDiscountCouponPurchase, so letters already mailed depend on this key.
    /// </summary>
    public const string GROUP_ID = "group_id";

    /// <summary>
    /// Holds the last season that was mailed, as text. With "3" stored a coupon is due in season 4
    /// but not in season 3; without a flag it is due in any season.
    /// </summary>
    const string SeasonFlag = "DISCOUNT_COUPON_SEASON";
    const int LetterType = (int)EMessageType.DISCOUNT_COUPON;

    static ServerModel Model => ServerModel.Instance;

    /// <summary>The player has paid money before.</summary>
    public bool IsPU() => Model.user_attr.pay_total.IntValue() > 0;

    // --- the hand-out ----------------------------------------------------------

    /// <summary>True while this season's coupon is still to be handed out, despite the name.</summary>
    public bool IsDiscountCouponReceived() =>
        gameEvent is { } row && (Model.GetUserFlag(SeasonFlag) is not { } season || season.ToInt() < row.season);

    /// <summary>
    /// Reports false without asking the server when no coupon is due, otherwise how the batch went.
    /// </summary>
    public void RequestDiscountCoupon(Callback? done)
    {
        // The first test also proves that gameEvent is not null, which GetConnDataId needs, so it
        // has to stay in front.
        if (!IsDiscountCouponReceived() || !IsUsable || gameEvent!.GetConnDataId() == 0)
        {
            done?.Invoke(false);
            return;
        }
        var data = JsonNode.Object();
        data[GROUP_ID] = gameEvent.GetConnDataId();
        var season = $"{gameEvent.season}";
        // Letter and flag travel in one batch because they belong together: a letter without the
        // flag would be mailed again after a later stage, and a flag without the letter would cost
        // the player the season's coupon.
        Server.Instance.batch(
            done,
            [
                Server.Instance.message_send(null, [Me.Instance.UserId], LetterType, data, isBatch: true),
                Server.Instance.userflag_update(null, SeasonFlag, season, isBatch: true),
            ]
        );
    }

    public void ProcessToGetDiscountCoupon(Action? done = null) =>
        RequestDiscountCoupon(isMailed =>
        {
            // When the player goes on to the mailbox, the popup hands this callback over to it, so
            // done can run as late as the mailbox's closing.
            if (isMailed)
                PopupManager.Instance.Show<PopupDiscountCouponGet>(closedCallback: _ => done?.Invoke());
            else
                done?.Invoke();
        });

    public void OnResultShown() => ProcessToGetDiscountCoupon();

    // --- validity --------------------------------------------------------------

    /// <summary>In universal time; 1970 for a letter that has gone.</summary>
    public DateTime GetEndTime(string messageId)
    {
        if (!Model.message_set.TryGetValue(messageId, out var letter))
            return KZMCommon.Time1970;
        // A missing message row counts as 0 days, which ends the coupon at the moment in the
        // letter's tm. With 7 days, a letter of the 1st at 12:00 ends on the 8th at 12:00.
        var days = Statics.Instance.message.GetValueOrDefault(LetterType)?.expiry_date ?? 0;
        return TimeManager.GetTimeFromUnixTimeStamp(letter.tm.ToDouble(), isMilliSeconds: true).AddDays(days);
    }

    public DateTime GetServerTime() => Model.serverTime;

    public TimeSpan PurchasableTimeSpan(string messageId) => GetEndTime(messageId) - GetServerTime();

    /// <summary>
    /// The exact end still counts as valid. A letter that has gone ends in 1970, so its span is
    /// negative and the answer is false.
    /// </summary>
    public bool IsPurchasable(string messageId) => PurchasableTimeSpan(messageId) >= TimeSpan.Zero;

    // --- buying ----------------------------------------------------------------

    /// <summary>The coupon's popup takes the place of the mailbox.</summary>
    public void ShowPopupDiscountCouponPurchase(ServerDatas.Message? letter)
    {
        if (letter?.jsonNode is null)
        {
            KzmDebug.LogError("[GameEventMachine_DISCOUNT_COUPON.ShowPopupDiscountCouponPurchase] invalid message.");
            return;
        }
        // Both values must match a row: the group comes from the letter, while pu is worked out
        // now, so a player who has paid since the letter came gets the row for payers.
        var (group, pu) = (letter.jsonNode[GROUP_ID].AsInt, IsPU() ? 1 : 0);
        var coupon = Statics.Instance.discount_coupon.Values.FirstOrDefault(row => row.group == group && row.pu == pu);
        if (coupon is null)
            return;
        PopupManager.Instance.Reserve<PopupDiscountCouponPurchase>(popup => popup.SetInfo(coupon.id, letter.id));
        PopupManager.Instance.GetPopup<PopupMessageBox>()?.Close();
    }

    /// <summary>None when the tables lack it.</summary>
    public static Payment? ProductOf(DiscountCoupon coupon, ESlotPos slot) =>
        Statics.Instance.payment.GetByStandardId(
            slot == ESlotPos.TOP ? coupon.payment_standard_id_1 : coupon.payment_standard_id_2
        );

    /// <summary>
    /// Each path reports to done once; for an expired coupon that happens only when the alert is
    /// closed. Any slot other than TOP gets the second product and picture.
    /// </summary>
    public void Purchase(Action<bool>? done, string messageId, int discountCouponId, ESlotPos slot)
    {
        var coupon = Statics.Instance.discount_coupon.GetValueOrDefault(discountCouponId);
        // Checked again here because the popup can stay open past the end of the coupon.
        if (!IsPurchasable(messageId))
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "EXPIRED", _ => done?.Invoke(false));
        else if (coupon is null || ProductOf(coupon, slot) is not { } product)
            done?.Invoke(false);
        else
        {
            var picture = slot == ESlotPos.TOP ? coupon.result_img_url_1 : coupon.result_img_url_2;
            StepRunner.Start(Co_Purchase(done, messageId, product, picture));
        }
    }

    IEnumerator Co_Purchase(Action<bool>? done, string messageId, Payment product, string resultUrl)
    {
        var purchase = new StorePurchase(product);
        yield return purchase.RunAsOffer();
        if (purchase.IsBought)
        {
            // Not waited for: Send empties message_set at once, and the callback below runs
            // without the server's answer.
            RemoveDiscountCoupon(null, messageId);
            PopupManager.Instance.Reserve<PopupRewardResult>(popup => popup.SetInfo(resultUrl, product.Items));
        }
        else if (PaymentManager.Instance.HasDeliveredEarlierOrders)
            CouponMail.Send([], done: null); // one of them may have used the coupon up
        done?.Invoke(purchase.IsBought);
    }

    /// <summary>
    /// The acceptance goes into the batch ahead of the mailbox query that Send appends.
    /// </summary>
    public void RemoveDiscountCoupon(Action<bool>? done, string messageId) =>
        CouponMail.Send([Server.Instance.message_accept(null, [messageId], data: null, isBatch: true)], done);
}
