namespace Zemvora2;

public sealed class ObstacleCarpenterMinion : ObstacleMinion;
