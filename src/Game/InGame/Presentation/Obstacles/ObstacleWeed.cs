namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>Stands where a block was.</summary>
public sealed class ObstacleWeed : Obstacle
{
    protected override void Draw(ObstacleData data) => Show("obstacle_weed");
}
