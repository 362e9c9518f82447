namespace GameServer;

/// <summary>The call's player is new. <see cref="LoggedIn"/> follows.</summary>
sealed record Registered;

/// <summary>The call's player has started the game.</summary>
sealed record LoggedIn
{
    /// <summary>The visit before this one; 0 for a new player.</summary>
    public long LastSeen { get; init; }
}
