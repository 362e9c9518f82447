using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>Holds a block, which can still be matched.</summary>
public sealed class ObstacleVine : Obstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock | CanMatchBlock;

    protected override void Draw(ObstacleData data) => Show("obstacle_vine");
}
