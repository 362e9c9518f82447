namespace GameServer;

partial class Player
{
    public List<Letter> Mailbox { get; set; } = [];

    /// <summary>When a heart, and a request for one, last went to each friend, by player id.</summary>
    public Dictionary<long, long> HeartsSent { get; set; } = [];
    public Dictionary<long, long> HeartsAskedFor { get; set; } = [];
}

sealed class Letter
{
    public string Id { get; set; } = "";

    /// <summary>The row of the table "message" that says what it is.</summary>
    public int Type { get; set; }

    /// <summary>The sending player, or 0.</summary>
    public long Sender { get; set; }
    public long Sent { get; set; }
    public string ItemIds { get; set; } = "";
}
