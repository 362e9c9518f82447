namespace GameServer;

partial class Player
{
    /// <summary>Where prizes go, as the JSON text that the player sent. It must reach no log.</summary>
    public string DeliveryDetails { get; set; } = "";
}
