namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleGerm : SleepingObstacle;
