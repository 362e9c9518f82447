namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>The roller's carpet takes the hits.</summary>
public sealed class CarpetRollerHandler : UnhurtHandler;
