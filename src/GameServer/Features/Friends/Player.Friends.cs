namespace GameServer;

partial class Player
{
    /// <summary>Platform friends by platform id, with the times of the last requests to each by their wire names.</summary>
    public Dictionary<string, Dictionary<string, long>> Friends { get; set; } = [];
}
