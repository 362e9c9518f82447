namespace GameServer;

partial class Player
{
    /// <summary>Unix seconds from which the ticket roulette rolls for free again; 0 before the first free roll.</summary>
    public long NextFreeRoll { get; set; }
}
