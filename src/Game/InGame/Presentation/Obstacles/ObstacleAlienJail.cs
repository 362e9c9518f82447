namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>A cage over a block: open at first, then closed.</summary>
public sealed class ObstacleAlienJail : Obstacle
{
    public override void Refresh(ObstacleData data)
    {
        if (data.hp > 0)
            Show($"obstacle_alien_jail_{data.hp}");
    }
}
