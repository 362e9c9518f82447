namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Nothing destroys a steel box.</summary>
public sealed class SteelBoxHandler : UnhurtHandler;
