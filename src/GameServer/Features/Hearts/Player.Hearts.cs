namespace GameServer;

partial class Player
{
    public long Heart { get; set; }

    /// <summary>Paid for with a heart, and without a result so far.</summary>
    public long PaidStarts { get; set; }

    /// <summary>The moment from which the next heart is counted.</summary>
    public long HeartLastChanged { get; set; }

    /// <summary>When the latest hearts came back by themselves.</summary>
    public List<long> Recharges { get; set; } = [];
}
