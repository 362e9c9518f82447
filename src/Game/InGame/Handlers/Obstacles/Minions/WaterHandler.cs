namespace Zemvora2.InGame.Handlers.Obstacles;

public sealed class WaterHandler : MinionChildHandler;
