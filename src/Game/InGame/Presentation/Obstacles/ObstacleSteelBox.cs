using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSteelBox : Obstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;

    protected override void Draw(ObstacleData data) => Show("obstacle_steel_box");
}
