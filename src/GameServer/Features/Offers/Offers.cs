/*
 * Takes an event's product from the ticket to its daily rewards. Reserve checks the product when a
 * payment begins and keeps the offer in OfferTickets under its ticket. Deliver takes it out once
 * the payment is accepted, without checking again, and for most kinds stores it in Offers, which
 * has one place per kind. TakeSteps then pays the steps that are due and notes their times in the
 * offer, and the two records show the client what Offers holds.
 */
using static GameServer.Records;

namespace GameServer;

/// <summary>
/// Products that belong to an event: their "event_id" is "ge_" and its kind. Whether one may be bought is decided at the ticket,
/// before any money is taken; the receipt then always counts.
/// </summary>
static class Offers
{
    public static readonly string[] RecordNames = ["event_info_set", "event_reward_step_set_set"];

    const string EventPrefix = "ge_";

    [Api("zvevent/offer")]
    static void Show(Call call) => call.Answer.Show(RecordNames);

    [Hook]
    static void Reserve(Call call, PaymentBegun begun)
    {
        var eventId = begun.Payment.Text("event_id");
        if (!eventId.StartsWith(EventPrefix, StringComparison.Ordinal))
            return;
        // "ge_RubyMine" gives RubyMine. A name that is no kind throws here, before a ticket is
        // stored.
        var kind = Enum.Parse<EventKind>(eventId[EventPrefix.Length..]);
        // Without an offer no ticket is stored, and Deliver then leaves that payment alone.
        if (OfferOf(call, kind, begun.Payment.Number("standard_id")) is { } offer)
            call.Player.OfferTickets[begun.Ticket] = offer;
    }

    /// <summary>Refuses what is not on sale for this player. Null for rubies with a bonus, of which nothing is kept.</summary>
    static Offer? OfferOf(Call call, EventKind kind, int product)
    {
        // Comes before the calendar is asked, because the letter in the mailbox decides here, not
        // a running event.
        if (kind == EventKind.DiscountCoupon)
            return DiscountCoupons.OfferOf(call, product);

        var run = call.Tables.Calendar.Require(kind, call);
        return kind switch
        {
            EventKind.RubyBonus => null,
            EventKind.FirstPaymentBonus => call.Player.PayCount == 0 ? null : throw NotOnSale("is for a first payment"),
            EventKind.RubyMine => RubyMine.OfferOf(call, run, product),
            _ => SeasonOfferOf(call, run, product),
        };
    }

    static Offer SeasonOfferOf(Call call, EventRun run, int product)
    {
        // Only the latest offer of a kind is kept, so comparing its season is enough: one from an
        // earlier season does not stand in the way.
        if (call.Player.Offers.GetValueOrDefault((int)run.Kind)?.Season == run.Season)
            throw NotOnSale("was bought in this season");

        var offer = new Offer
        {
            Kind = run.Kind,
            Season = run.Season,
            OfferId = run.SettingsId,
        };
        var isSupermarket = run.SettingsId == 0;
        // The id of the product on sale stands in a different place for a supermarket run, which
        // has no settings row of its own: in Etc instead of Settings.
        if (product != (isSupermarket ? run.Etc.Number("payment_id") : run.Settings.Number("payment_standard_id")))
            throw NotOnSale("is not that of this season");
        // Fills in the reward group, the number of steps and the days, which DueStep and Pay need
        // later. It can also refuse the sale.
        if (run.Kind is EventKind.RubyCard or EventKind.ItemCard)
            Cards.Prepare(call, run, offer);
        return offer;
    }

    public static Refusal NotOnSale(string why) => new(ErrorCode.EventClosed, "the product " + why);

    [Hook]
    static void Deliver(Call call, PaymentAccepted accepted)
    {
        // Removing the ticket while reading it means that a second acceptance of the same ticket
        // delivers nothing.
        if (!call.Player.OfferTickets.Remove(accepted.Ticket, out var offer))
            return;
        // Set at delivery and not at the ticket, because Cards.DueStep counts the card's days from
        // this time.
        offer.Bought = call.Now;
        switch (offer.Kind)
        {
            case EventKind.DiscountCoupon:
                DiscountCoupons.Spend(call);
                // Returns instead of breaking, so a coupon purchase leaves no entry in Offers.
                return;
            case EventKind.AffordablePackage:
                PackageCoupons.Mail(call, offer.OfferId);
                break;
            case EventKind.ItemCard:
                Cards.MailItemCard(call, offer.OfferId);
                break;
        }
        // Replaces an earlier offer of this kind together with its steps, so the new one starts
        // with none taken.
        call.Player.Offers[(int)offer.Kind] = offer;
    }

    // --- steps -----------------------------------------------------------------

    [Api("zvevent/offer/reward/step")]
    static void TakeSteps(Call call)
    {
        call.Answer.Show(RecordNames);
        // Pairs the lists by position and stops at the shorter one: two ids with one step make a
        // single pair.
        foreach (var (kindText, stepText) in call.List("event_ids").Zip(call.List("steps")))
        {
            if (!int.TryParse(kindText, out var kind) || !int.TryParse(stepText, out var step))
                throw new Refusal(ErrorCode.BadRequest, $"\"{kindText}\", \"{stepText}\" is no step of an offer");

            var offer = call.Player.Offers.GetValueOrDefault(kind);
            var isMine = (EventKind)kind == EventKind.RubyMine;
            // DueStep gives null when nothing is due, and no number equals null, so such a step is
            // not paid.
            if (offer is not null && step == (isMine ? RubyMine.DueStep(call, offer) : Cards.DueStep(call, offer)))
                Pay(call, offer, step);
            else if (!isMine) // its steps come in a stage's report, which must not be lost for them
                throw new Refusal(ErrorCode.NothingToClaim, $"step {step} of offer {kind} is not due");
        }
    }

    static void Pay(Call call, Offer offer, int step)
    {
        // For cards this time also closes the day: Cards.DueStep offers no further step while one
        // was taken today.
        offer.Steps[step] = call.Now;
        // The first row for the group and step counts. Without one the goods are empty, yet the
        // step stays marked as taken.
        var goods = call.Tables["event_reward"]
            .Where(row => row.Number("group_id") == offer.RewardGroup && row.Number("grade") == step)
            .Select(row => row.Text("item_ids"))
            .FirstOrDefault("");
        Goods.Reward(call, goods, $"evt/{(int)offer.Kind}/rwd/{step}");
    }

    // --- records ---------------------------------------------------------------

    [Record("event_info_set")]
    static JsonObject Purchases(Call call) =>
        Set(
            call.Player.Offers,
            offer => new JsonObject
            {
                ["season"] = Text(offer.Value.Season),
                ["created"] = Text(call.Clock.Since(offer.Value.Bought) / 1000),
                ["offer_id"] = Text(offer.Value.OfferId),
                ["progress"] = offer.Value.Progress,
            }
        );

    /// <summary>
    /// Nested by kind and then by step. Times are kept in milliseconds and shown in seconds.
    /// </summary>
    [Record("event_reward_step_set_set")]
    static JsonObject Steps(Call call) =>
        Set(
            call.Player.Offers,
            offer =>
                Set(
                    offer.Value.Steps,
                    step => new JsonObject { ["created"] = Text(call.Clock.Past(step.Value) / 1000) }
                )
        );
}
