using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleTurtleGoal : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
}
