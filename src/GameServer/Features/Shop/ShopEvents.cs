namespace GameServer;

/// <summary>The call's player has paid rubies or coins for a row of the table "item_package".</summary>
sealed record PackageBought(Row Package, int Count);

/// <summary>The call's player is about to pay money for a row of the table "payment". A refusal now costs them nothing.</summary>
sealed record PaymentBegun(Row Payment, string Ticket);

/// <summary>
/// The call's player has paid money for a row of the table "payment". What was on when the purchase began belongs to it, even if it
/// ended while the store was open.
/// </summary>
sealed record PaymentAccepted(Row Payment, string Ticket, long BegunAt);
