using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleGear : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    public new GearData? Data => base.Data as GearData;

    string Way => Data!.isCW ? "" : "_ccw";
    protected override string IdleLabel => $"{Data!.angle}_idle{Way}";

    public IWait WindUp() => PlayToEnd($"turn_{Data!.angle}_ready{Way}");

    public IWait Turn()
    {
        var turning = PlayToEnd($"turn_{Data!.angle}_play{Way}");
        Data.SetRotatedAngle();
        return turning;
    }

    /// <summary>From now on it turns the other way.</summary>
    public IEnumerator Flip()
    {
        yield return PlayToEnd($"flip{Way}");
        Data!.Flip();
        PlayIdle();
    }
}
