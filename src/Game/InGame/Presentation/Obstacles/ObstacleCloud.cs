/*
 * Rests on "normal", whatever its hit points are.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleCloud : AnimatedObstacle
{
    protected override string IdleLabel => "normal";
    protected override bool HasStillPicture => true;
}
