using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleJail : Obstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock | CanMatchBlock;

    protected override void Draw(ObstacleData data) => Show("obstacle_jail");
}
