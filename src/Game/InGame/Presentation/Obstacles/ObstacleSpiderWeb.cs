/*
 * Shows a picture for each remaining layer of web.
 */
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSpiderWeb : Obstacle
{
    const int Thick = 2;

    /// <summary>
    /// At hp 2 the base's attributes stand alone; at 1 CanSlidingWithBlock joins them.
    /// </summary>
    public override EObstacleAttributeType AttributeType =>
        base.AttributeType | (HpValue < Thick ? CanSlidingWithBlock : Default);

    public override void Refresh(ObstacleData data)
    {
        if (data.hp > 0)
            Show($"obstacle_spider_web_{data.hp}");
    }
}
