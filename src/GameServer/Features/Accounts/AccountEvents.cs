namespace GameServer;

/// <summary>The call's player is new. <see cref="LoggedIn"/> follows.</summary>
sealed record Registered;

/// <summary>The account's time has run out: what features keep of it outside of the player's own document must go too.</summary>
sealed record Deleted(Player Player);

/// <summary>The call's player has started the game.</summary>
sealed record LoggedIn
{
    /// <summary>The visit before this one; 0 for a new player.</summary>
    public long LastSeen { get; init; }
}
