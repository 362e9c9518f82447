namespace GameServer;

/// <summary>The ruby card and the item card: bought once, they pay a step a day.</summary>
static class Cards
{
    const long Day = 86_400_000;

    public static void Prepare(Call call, EventRun run, Offer offer)
    {
        offer.RewardGroup = run.Settings.Number("group_id");
        offer.MostSteps = run.Settings.Number("max_step");
        offer.Days = run.Etc.Number("expire_day");

        // A ruby card pays on the map, and only while its event is on.
        if (run.Kind == EventKind.RubyCard && call.Now + offer.Days * Day > run.End)
            throw Offers.NotOnSale("could not pay all its days any more");
    }

    /// <summary>The card takes the place of the one before, whose steps are forgotten.</summary>
    public static void MailItemCard(Call call, int cardId)
    {
        var type = call.Tables.Find("item_card", "id", cardId)!.Value.Number("m_type");
        var cardTypes = call.Tables["item_card"].Select(card => card.Number("m_type")).ToHashSet();
        call.Player.Mailbox.RemoveAll(letter => cardTypes.Contains(letter.Type));
        Mailbox.Send(call, call.Player, "", type).Details = new() { ["offer_id"] = cardId };
    }

    /// <summary>After a day that was missed the ruby card goes on with its next step, the item card with that of the day.</summary>
    public static int? DueStep(Call call, Offer card)
    {
        var today = Records.Day(call.Now);
        var day = (int)(today - Records.Day(call.Clock.Since(card.Bought))) + 1;
        var step = card.Kind == EventKind.ItemCard ? day : card.LastStep() + 1;
        var isTaken = card.Steps.Values.Any(time => Records.Day(call.Clock.Past(time)) >= today);
        return !isTaken && day <= card.Days && step <= card.MostSteps ? step : null;
    }
}
