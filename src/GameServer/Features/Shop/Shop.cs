/*
 * Sells packages for rubies or coins in a single call, and handles money purchases in two.
 * OpenPayment stores a new ticket on the player with its payment row and start time. AcceptPayment
 * looks that ticket up, uses up the receipt, credits the goods and moves the ticket to
 * ClosedPayments. Both kinds of purchase end by raising an event that tells other features what
 * was bought.
 */
namespace GameServer;

/// <summary>Packages for rubies or coins, and rubies for money.</summary>
static class Shop
{
    /// <summary>Packages that continue a stage: their goods go to the board.</summary>
    const int Continue = 23,
        SpecialContinue = 24;

    const int MostAtOnce = 1000;

    [Api("payment/payment/stat")]
    public static void ShowPayments(Call call) => call.Answer.Show("payment_stats_total_set");

    [Api("payment/package")]
    public static void BuyPackage(Call call)
    {
        int id = call.Number("package_id"),
            count = call.Number("count", 1);
        if (call.Tables.Find("item_package", "id", id) is not { } package || count is < 1 or > MostAtOnce)
            throw new Refusal(ErrorCode.BadRequest, $"package {id} cannot be bought {count} times");
        // Rubies take precedence and negative prices count as 0: a row with cash 30 and coin 500
        // costs 30 rubies and no coins.
        long cash = Math.Max(0, package.Number("cash")),
            coin = cash > 0 ? 0 : Math.Max(0, package.Number("coin"));
        if (cash + coin == 0)
            throw new Refusal(ErrorCode.BadRequest, $"package {id} is not for sale");
        Goods.Pay(call, cash * count, coin * count);
        if (package.Number("category") is not (Continue or SpecialContinue))
            Goods.Give(call, package.Text("item_ids"), count);
        Features.Raise(call, new PackageBought(package, count));
    }

    [Api("payment/cash/ticket")]
    public static void OpenPayment(Call call)
    {
        var id = call.Number("payment_id");
        if (call.Tables.Find("payment", "id", id) is not { } payment)
            throw new Refusal(ErrorCode.BadRequest, $"there is no payment {id}");
        var ticket = Guid.NewGuid().ToString("N");
        // Raised before the ticket is stored, so a handler that throws leaves no open payment
        // behind.
        Features.Raise(call, new PaymentBegun(payment, ticket));
        call.Player.OpenPayments[ticket] = id;
        call.Player.PaymentsBegun[ticket] = call.Now;
        call.Answer.Results["payment_ticket"] = ticket;
    }

    /// <summary>
    /// The receipt must be for the product that the ticket was given for. A receipt that comes again, because its answer was lost,
    /// is accepted again and gives nothing.
    /// </summary>
    [Api("payment/cash/accept")]
    public static void AcceptPayment(Call call)
    {
        var player = call.Player;
        call.Answer.Show("user_attr", "item_set", "payment_stats_total_set", "message_set", "message_stat");
        call.Answer.Show(Offers.RecordNames);
        var ticket = call.Text("payment_ticket");
        // Must come before the receipt check, which would refuse the used receipt of a repeated
        // call.
        if (player.ClosedPayments.Contains(ticket))
            return;
        if (
            !player.OpenPayments.TryGetValue(ticket, out var id)
            || call.Tables.Find("payment", "id", id) is not { } payment
        )
            throw new Refusal(ErrorCode.BadRequest, "the payment ticket is not open");
        // Throws on a bad receipt before the player is changed, so the ticket stays open for
        // another try.
        Receipts.Use(call, payment.Text("market_item_id"));
        player.OpenPayments.Remove(ticket);
        // A ticket without a recorded start counts as begun now.
        var begunAt = player.PaymentsBegun.Remove(ticket, out var begun) ? begun : call.Now;
        player.ClosedPayments.Add(ticket);
        player.Cash += payment.Number("count");
        // A payment without a matching package brings only its rubies.
        if (call.Tables.Find("item_package", "id", payment.Number("item_package_id")) is { } package)
            Goods.Give(call, package.Text("item_ids"));
        player.PayCount++;
        player.PayTotal += payment.Number("won");
        player.LastPaid = call.Now;
        // First is set once, here; the count starts at 0 and becomes 1 just below.
        if (!player.Payments.TryGetValue(id, out var purchases))
            player.Payments[id] = purchases = new Purchases { First = call.Now };
        purchases.Count++;
        Features.Raise(call, new PaymentAccepted(payment, ticket, begunAt));
    }
}
