namespace Zemvora2;

public sealed class ObstacleNinjaMinion : ObstacleMinion;
