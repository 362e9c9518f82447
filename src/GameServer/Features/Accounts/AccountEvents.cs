namespace GameServer;

/// <summary>The call's player is new. <see cref="LoggedIn"/> follows.</summary>
sealed record Registered;

/// <summary>The call's player has started the game.</summary>
sealed record LoggedIn;
