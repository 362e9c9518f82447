namespace GameServer;

partial class Player
{
    /// <summary>Only for a player whom the server plays: since when they are awake. It may lie ahead, for a sleeper far ahead.</summary>
    public long? PlayedFrom { get; set; }

    /// <summary>What a sleeper had played before they fell asleep again.</summary>
    public int DaysPlayed { get; set; }

    /// <summary>The last day on which the living friends have had their chance to write to this player.</summary>
    public long FriendsWroteOnDay { get; set; }
}
