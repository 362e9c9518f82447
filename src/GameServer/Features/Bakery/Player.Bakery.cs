namespace GameServer;

partial class Player
{
    public Kitchen Kitchen { get; set; } = new();
}

/// <summary>The player's bakery in the season that was joined last.</summary>
sealed class Kitchen
{
    public List<Oven> Ovens { get; set; } = [new(), new(), new()];

    /// <summary>By recipe.</summary>
    public Dictionary<int, Baked> History { get; set; } = [];

    /// <summary>When the free materials were last taken; 0 for never.</summary>
    public long FreeTakenAt { get; set; }

    /// <summary>How many desserts in a row were not perfect.</summary>
    public int PlainInARow { get; set; }
}

/// <param name="Recipe">0 while it is empty.</param>
/// <param name="End">Unix seconds.</param>
sealed record Oven(int Recipe = 0, long End = 0);

sealed record Baked(int Count = 0, long Score = 0);
