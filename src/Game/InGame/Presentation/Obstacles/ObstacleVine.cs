namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>Holds a block, which can still be matched.</summary>
public sealed class ObstacleVine : Obstacle
{
    protected override void Draw(ObstacleData data) => Show("obstacle_vine");
}
