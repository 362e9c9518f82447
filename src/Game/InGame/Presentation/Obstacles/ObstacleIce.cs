using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

// What minions leave on the board.

public sealed class ObstacleIce : Obstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock;

    public override void Refresh(ObstacleData data)
    {
        if (data.hp > 0)
            Show($"obstacle_ice_{data.hp}");
    }
}
