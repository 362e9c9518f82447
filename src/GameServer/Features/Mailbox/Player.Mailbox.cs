namespace GameServer;

partial class Player
{
    public List<Letter> Mailbox { get; set; } = [];

    /// <summary>The rows of "server_letter" that have been sent.</summary>
    public HashSet<int> CircularsSent { get; set; } = [];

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

    /// <summary>What only letters of its kind say, such as "offer_id". The client reads these beside the rest.</summary>
    public JsonObject Details { get; set; } = [];

    public string Text(string detail) => Details[detail]?.ToString() ?? "";

    public int Number(string detail) => int.TryParse(Text(detail), out var number) ? number : 0;
}
