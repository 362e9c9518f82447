namespace GameServer;

partial class Player
{
    public int PayCount { get; set; }
    public long PayTotal { get; set; }
    public long LastPaid { get; set; }

    /// <summary>Purchases that the store has not confirmed yet: ticket and row of the table "payment".</summary>
    public Dictionary<string, int> OpenPayments { get; set; } = [];

    /// <summary>When each of those began, by ticket.</summary>
    public Dictionary<string, long> PaymentsBegun { get; set; } = [];

    /// <summary>The tickets of purchases whose goods were given.</summary>
    public HashSet<string> ClosedPayments { get; set; } = [];

    /// <summary>How often each product was bought, and when first.</summary>
    public Dictionary<int, Purchases> Payments { get; set; } = [];
}

sealed class Purchases
{
    public int Count { get; set; }
    public long First { get; set; }
}
