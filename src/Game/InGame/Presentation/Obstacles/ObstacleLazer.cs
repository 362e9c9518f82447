using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2;

public sealed class ObstacleLazer : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => EObstacleAttributeType.CanNotDestroy;
    protected override string IdleLabel =>
        ((LazerData)Data!).charge is < LazerData.MAX and var charge ? $"idle_{charge}" : "wait";

    /// <summary>The figure points down.</summary>
    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        Object.Rotation = ((LazerData)data).GetConvertedDirection() switch
        {
            EDir.UP => 180,
            EDir.RIGHT => 90,
            EDir.LEFT => 270,
            _ => 0,
        };
    }
}
