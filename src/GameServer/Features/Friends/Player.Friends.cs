namespace GameServer;

partial class Player
{
    /// <summary>Platform friends by platform id, with the times of the last requests to each by their wire names.</summary>
    public Dictionary<string, Dictionary<string, long>> Friends { get; set; } = [];

    /// <summary>When each friend was last called to wake up, by platform id. Unlike the times above, no client can write it.</summary>
    public Dictionary<string, long> Woken { get; set; } = [];
}
