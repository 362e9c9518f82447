namespace Zemvora2;

public sealed class ObstacleBullMinion : ObstacleMinion;
