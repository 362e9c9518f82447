/*
 * Turns a payment into a letter, and the letter into stored delivery details. Award answers an
 * accepted payment with a prize letter; KeepDetails later accepts details only against such a
 * letter in the player's own mailbox. The details are kept as one text per player, which Info
 * sends back to the client after both api calls.
 */
namespace GameServer;

/// <summary>Real things that come by post: won by each payment of its product during a payment event, and announced by a letter that asks for the address.</summary>
static class Prizes
{
    const int PrizeLetter = 1014,
        LongestDetails = 2000;

    static readonly EventKind[] PaymentEvents =
    [
        EventKind.Payment33000,
        EventKind.Payment55000,
        EventKind.Payment99000,
    ];
    static readonly string[] Fields = ["user_name", "address", "postal_num", "phone_num"];

    [Hook]
    static void Award(Call call, PaymentAccepted accepted)
    {
        // Events are tested one by one, so a product that belongs to two live events brings two
        // letters. The moment that counts is when the payment was begun, not when it was accepted.
        foreach (var kind in PaymentEvents)
        {
            if (call.Tables.Calendar.Live(kind, accepted.BegunAt) is not { } run)
                continue;
            if (run.Etc.Number("standard_id") == accepted.Payment.Number("standard_id"))
                Announce(call, run.Settings);
        }
    }

    static void Announce(Call call, Row gift) =>
        Mailbox.Send(call, call.Player, "", PrizeLetter).Details = new()
        {
            ["event_id"] = gift.Number("event_id"),
            ["gift_id"] = gift.Number("gift_id"),
        };

    [Api("zvevent/gift")]
    static void Show(Call call) => call.Answer.Show("user_gift_info");

    [Api("zvevent/gift/update")]
    static void KeepDetails(Call call)
    {
        var letter =
            call.Player.Mailbox.Find(letter => letter.Type == PrizeLetter && letter.Id == call.Text("msg_id"))
            ?? throw new Refusal(ErrorCode.NothingToClaim, "the letter announces no prize");
        Limits.Check(call.Text("data").Length, LongestDetails, "characters of the delivery details");
        var details = call.Object("data");
        // Only absence and emptiness are refused; further fields pass, and are stored with the
        // rest because the text is kept as it came.
        foreach (var field in Fields)
            if (!details.TryGetValue(field, out var value) || value.ToString() == "")
                throw new Refusal(ErrorCode.BadRequest, $"the delivery details lack \"{field}\"");

        call.Player.DeliveryDetails = call.Text("data");
        // The letter stays, so details can be sent again and then replace the former ones.
        letter.Details["is_data_saved"] = 1;
        call.Answer.Show("user_gift_info", "message_set");
    }

    [Record("user_gift_info")]
    static JsonObject Info(Player player) => new() { ["data"] = player.DeliveryDetails };
}
