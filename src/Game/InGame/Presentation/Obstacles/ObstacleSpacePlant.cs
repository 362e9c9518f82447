namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSpacePlant : SleepingObstacle;
