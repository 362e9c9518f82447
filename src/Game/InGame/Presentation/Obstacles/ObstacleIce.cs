namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>One or two layers over a block, which can't be matched.</summary>
public sealed class ObstacleIce : Obstacle
{
    public override void Refresh(ObstacleData data)
    {
        if (data.hp > 0)
            Show($"obstacle_ice_{data.hp}");
    }
}
