/*
 * Shows one picture, whatever its data says.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleJail : Obstacle
{
    protected override void Draw(ObstacleData data) => Show("obstacle_jail");
}
