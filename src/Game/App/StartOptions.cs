namespace Zemvora2;

/// <summary>What the program was started with, for the start-up to read. Empty texts leave the choice to the game.</summary>
public sealed record StartOptions
{
    public static StartOptions Current { get; set; } = new();

    /// <summary>The scene to open instead of the title.</summary>
    public string Scene { get; init; } = "";

    /// <summary>The stage to play at once, as in "island:7".</summary>
    public string Stage { get; init; } = "";

    /// <summary>Address of the game server; by default the program has its own.</summary>
    public string Server { get; init; } = "";

    /// <summary>The program's own server is still starting: its address is not known yet.</summary>
    public bool AwaitsServer { get; init; }

    /// <summary>What the program's own server has lost through damaged files; the title tells the player.</summary>
    public ProgressLoss ProgressLoss { get; init; }

    /// <summary>Stored as the player's language.</summary>
    public string Language { get; init; } = "";
}

public enum ProgressLoss
{
    None,

    /// <summary>What this device remembers, while the server still knows the player.</summary>
    Preferences,

    /// <summary>What came after the last copy, if anything.</summary>
    Latest,
    All,
}
