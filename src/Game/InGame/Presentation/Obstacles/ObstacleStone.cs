namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>Stands where a block was.</summary>
public sealed class ObstacleStone : Obstacle
{
    protected override void Draw(ObstacleData data) => Show("obstacle_stone");
}
