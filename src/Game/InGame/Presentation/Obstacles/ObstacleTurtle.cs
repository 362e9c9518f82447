using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>The turtle looks where it goes.</summary>
public sealed class ObstacleTurtle : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        Rest();
    }

    public void Rest()
    {
        var way = (TurtleData)Data!;
        if (!way.IsLastPath)
            Object.Rotation = IndexChecker.GetDirectionAToB(
                way.movePath[way.moveIndex],
                way.movePath[way.moveIndex + 1]
            ) switch
            {
                EDirection.LEFT => -90,
                EDirection.TOP => 180,
                EDirection.RIGHT => 90,
                _ => 0,
            };
        PlayIdle();
    }
}
