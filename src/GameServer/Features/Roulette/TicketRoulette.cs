namespace GameServer;

/// <summary>The ticket booth: new and daily stages bring tickets, and a roll costs a ticket or an advert, or is free every few hours.</summary>
static class TicketRoulette
{
    const int Ticket = 31,
        AdvertPlacement = 3;

    /// <summary>Values of "cnt" that are no number of tickets.</summary>
    const int Free = 0,
        ByAdvert = 999;

    public static void Roll(Call call, int wheel)
    {
        var condition = call.Object("condition");
        if (!condition.TryGetValue("cnt", out var asked) || !int.TryParse(asked.ToString(), out var count))
            throw new Refusal(ErrorCode.BadRequest, "a roll needs its count");
        // An advert has earned its roll, also when the booth has closed since.
        if (count != ByAdvert && call.Tables.Calendar.Require(EventKind.Roulette, call).SettingsId != wheel)
            throw new Refusal(ErrorCode.BadRequest, "this roulette does not turn now");

        var rolls = Pay(call, count);
        for (var i = 0; i < rolls; i++)
            Goods.Reward(call, Roulette.Draw(call, wheel), "roulette/ticket");
        call.Answer.Show("ticket_info", "item_set");
    }

    /// <summary>Says how many rolls were paid for.</summary>
    static int Pay(Call call, int count)
    {
        switch (count)
        {
            case Free:
                TakeFreeRoll(call);
                return 1;
            case ByAdvert:
                Adverts.Spend(call, AdvertPlacement);
                return 1;
            case 1 or 10:
                TakeTickets(call, count);
                return count;
            default:
                throw new Refusal(ErrorCode.BadRequest, $"{count} is no count of a roll");
        }
    }

    static void TakeFreeRoll(Call call)
    {
        var now = call.Now / 1000;
        if (now < NextFreeRoll(call))
            throw new Refusal(ErrorCode.NothingToClaim, "the free roll is not back yet");
        call.Player.NextFreeRoll = now + SecondsBetweenFreeRolls(call);
    }

    static long NextFreeRoll(Call call) =>
        call.Clock.End(call.Player.NextFreeRoll * 1000, SecondsBetweenFreeRolls(call) * 1000) / 1000;

    static long SecondsBetweenFreeRolls(Call call) => call.Tables.System("roulette_free_seconds", 8 * 3600);

    static void TakeTickets(Call call, int count)
    {
        if (call.Player.Items.GetValueOrDefault(Ticket) is not { } tickets || tickets.Count < count)
            throw new Refusal(ErrorCode.NotEnoughItems, $"fewer than {count} tickets there");
        tickets.Count -= count;
    }

    [Hook]
    static void Earn(Call call, StagePlayed played)
    {
        if (played.Type == ClearType.First)
            GiveTicket(call);
    }

    /// <summary>Does nothing while the booth is closed.</summary>
    public static void GiveTicket(Call call)
    {
        if (call.Tables.Calendar.Live(EventKind.Roulette, call) is not null)
            Goods.Give(call, $"3:{Ticket}:1");
    }

    [Hook]
    static void Greet(Call call, LoggedIn _) => call.Answer.Show("ticket_info");

    [Record("ticket_info")]
    static JsonObject Info(Call call) =>
        new() { ["next_usable_time"] = call.Player.NextFreeRoll == 0 ? "" : Records.Text(NextFreeRoll(call)) };
}
