namespace GameServer;

/// <summary>A letter with a count of coupons. Each buys, for rubies, one package that is not sold otherwise.</summary>
static class PackageCoupons
{
    public const int LetterType = 1002;

    const int FrugalPackage = 22;
    const string ShopType = "SPECIAL_OFFER_AFFORD_PACAKGE";

    public static void Mail(Call call, int couponId)
    {
        var count = call.Tables.Find("coupon", "id", couponId)!.Value.Number("message_count");
        Mailbox.Send(call, call.Player, "", LetterType).Details = new() { ["offer_id"] = couponId, ["count"] = count };
    }

    /// <summary>The purchase itself uses the coupons up, the oldest first: no client could keep them by not accepting the letter.</summary>
    [Hook]
    static void Spend(Call call, PackageBought bought)
    {
        if (bought.Package.Number("category") != FrugalPackage)
            return;
        Mailbox.RemoveExpired(call, call.Player);
        var letters = call.Player.Mailbox.FindAll(letter => PackageOf(call, letter) == bought.Package.Number("id"));
        if (call.Text("shop_type") != ShopType || letters.Sum(letter => letter.Number("count")) < bought.Count)
            throw new Refusal(ErrorCode.NotEnoughItems, "the package takes a coupon for each");

        var owed = bought.Count;
        foreach (var letter in letters)
        {
            var spent = Math.Min(owed, letter.Number("count"));
            owed -= spent;
            letter.Details["count"] = letter.Number("count") - spent;
            if (letter.Number("count") == 0)
                call.Player.Mailbox.Remove(letter);
        }
    }

    static int? PackageOf(Call call, Letter letter) =>
        letter.Type == LetterType
            ? call.Tables.Find("coupon", "id", letter.Number("offer_id"))?.Number("item_package_id")
            : null;
}
