/*
 * Shows one fixed picture, whatever the record's hit points are.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSteelBox : Obstacle
{
    protected override void Draw(ObstacleData data) => Show("obstacle_steel_box");
}
