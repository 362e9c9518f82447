namespace GameServer;

/// <summary>A letter that players ask for once in a season. While it lies in the mailbox it buys one of two cheaper products.</summary>
static class DiscountCoupons
{
    public const int LetterType = 1001;

    /// <summary>The client asks for a coupon when this flag of the player names a season before the running one.</summary>
    const string SeasonFlag = "DISCOUNT_COUPON_SEASON";

    /// <summary>Whatever a wrong clock has left in the flag, the client asks if there was no coupon in this season yet.</summary>
    [Hook]
    static void LetClientAsk(Call call, StagePlayed _)
    {
        if (call.Tables.Calendar.Live(EventKind.DiscountCoupon, call) is not { } run)
            return;
        var servedSeason = HasCoupon(call, run) ? run.Season : run.Season - 1;
        call.Player.Flags[SeasonFlag] = new Flag { Value = Records.Text(servedSeason), Updated = call.Now };
        call.Answer.Show("user_flag_set");
    }

    /// <summary>message/send with this type. The calendar decides the coupon, whatever the call says of it.</summary>
    public static void Mail(Call call)
    {
        if (call.List("receiver_id") is not [var receiver] || receiver != Records.Text(call.Player.Id))
            throw new Refusal(ErrorCode.BadRequest, "a coupon goes to nobody but its sender");
        var run = call.Tables.Calendar.Require(EventKind.DiscountCoupon, call);
        if (HasCoupon(call, run))
            return;
        (call.Player.CouponSeason, call.Player.CouponMailed) = (run.Season, call.Now);
        Mailbox.Send(call, call.Player, "", LetterType).Details = new() { ["group_id"] = run.SettingsId };
    }

    /// <summary>One of a later season counts too: the clock was wrong then.</summary>
    static bool HasCoupon(Call call, EventRun run) =>
        call.Player.CouponSeason == run.Season || call.Clock.Past(call.Player.CouponMailed) >= run.Start;

    public static Offer OfferOf(Call call, int product)
    {
        Mailbox.RemoveExpired(call, call.Player);
        var groups = call.Player.Mailbox.Where(IsCoupon).Select(letter => letter.Number("group_id")).ToList();
        var hasPaid = call.Player.PayTotal > 0 ? 1 : 0;
        var isCovered = call.Tables["discount_coupon"]
            .Where(row => groups.Contains(row.Number("group")) && row.Number("pu") == hasPaid)
            .Any(row =>
                row.Number("payment_standard_id_1") == product || row.Number("payment_standard_id_2") == product
            );
        return isCovered ? new Offer { Kind = EventKind.DiscountCoupon } : throw Offers.NotOnSale("needs a coupon");
    }

    /// <summary>With the payment itself, so that no coupon outlives its use.</summary>
    public static void Spend(Call call)
    {
        if (call.Player.Mailbox.Find(IsCoupon) is { } letter)
            call.Player.Mailbox.Remove(letter);
    }

    static bool IsCoupon(Letter letter) => letter.Type == LetterType;
}
