namespace GameServer;

partial class Player
{
    /// <summary>What the open tickets for offers are for. It is settled at the ticket, since a receipt may come after its event.</summary>
    public Dictionary<string, Offer> OfferTickets { get; set; } = [];

    /// <summary>The last one bought of each kind.</summary>
    public Dictionary<int, Offer> Offers { get; set; } = [];

    /// <summary>In which the last discount coupon was mailed.</summary>
    public int CouponSeason { get; set; }
    public long CouponMailed { get; set; }
}

/// <summary>An offer that a player is buying, or has bought.</summary>
sealed class Offer
{
    public EventKind Kind { get; set; }
    public int Season { get; set; }

    /// <summary>Its id in the table of its kind; for the ruby mine its number.</summary>
    public int OfferId { get; set; }
    public long Bought { get; set; }

    /// <summary>The group of "event_reward" that pays its steps; how many there are; for how many days they can be taken.</summary>
    public int RewardGroup { get; set; }
    public int MostSteps { get; set; }
    public int Days { get; set; }

    /// <summary>When each step was taken.</summary>
    public SortedDictionary<int, long> Steps { get; set; } = [];

    /// <summary>The ruby mine: the first stage of space that was not cleared at the purchase, and the client's note of the place.</summary>
    public int FirstStage { get; set; }
    public string Progress { get; set; } = "";

    public int LastStep() => Steps.Keys.LastOrDefault();
}
