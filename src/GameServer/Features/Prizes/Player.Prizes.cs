namespace GameServer;

partial class Player
{
    /// <summary>The runs of payment events whose prize is won.</summary>
    public HashSet<int> PrizesWon { get; set; } = [];

    /// <summary>Where prizes go, as the JSON text that the player sent. It must reach no log.</summary>
    public string DeliveryDetails { get; set; } = "";
}
