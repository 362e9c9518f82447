using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleBonfire : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    protected override string IdleLabel => $"phase{Math.Max(0, HpValue)}_idle";
}
