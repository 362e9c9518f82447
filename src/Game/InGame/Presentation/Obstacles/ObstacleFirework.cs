using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleFirework : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    protected override string IdleLabel => Prefix + (((FireworkData)Data!).hitCount == 0 ? "idle" : "idle2");

    string Prefix =>
        ((FireworkData)Data!).Shape switch
        {
            FireworkData.FireworkType.Horizontal => "box_horizon_",
            FireworkData.FireworkType.Vertical => "box_vertical_",
            _ => "box_cross_",
        };

    public void PlayOnce(string label) => PlayOnce(Prefix + label, null);
}
