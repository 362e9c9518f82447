namespace GameServer;

partial class Player
{
    /// <summary>A booster of the box was given back unused, which makes the next box cheaper.</summary>
    public bool HasReturnedBooster { get; set; }
}
