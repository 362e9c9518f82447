using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

// What minions leave on the board.

public sealed class ObstacleAlienJail : Obstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock;

    public override void Refresh(ObstacleData data)
    {
        if (data.hp > 0)
            Show($"obstacle_alien_jail_{data.hp}");
    }
}
