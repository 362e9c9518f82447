namespace Zemvora2;

public sealed class ObstacleFrogMinion : ObstacleMinion;
