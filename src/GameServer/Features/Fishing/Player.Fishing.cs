namespace GameServer;

partial class Player
{
    public Pond Pond { get; set; } = new();
}

/// <summary>The player's pond in the season that was joined last. Times are unix seconds.</summary>
sealed class Pond
{
    /// <summary>A resting pond is already full again.</summary>
    public int Fish { get; set; }
    public long RestEnd { get; set; }
    public long BaitEnd { get; set; }
    public bool HasFreeBait { get; set; }
}
