namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Steam goes only with its machine.</summary>
public sealed class SteamHandler : UnhurtHandler;
