namespace GameServer;

partial class Player
{
    public long Cash { get; set; }
    public long Coin { get; set; }

    public Dictionary<int, Item> Items { get; set; } = [];
}

sealed class Item
{
    public long Count { get; set; }

    /// <summary>When a timed item runs out; 0 for items that are counted.</summary>
    public long ExpireAt { get; set; }

    /// <summary>When the last of it was given.</summary>
    public long TimedAt { get; set; }

    public long End(ClockHistory clock) => clock.End(ExpireAt, ExpireAt - TimedAt);
}
