namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSpaceCapsule : AnimatedObstacle
{
    public override void Destroy() => GotoAndPlay("explode", base.Destroy);
}
