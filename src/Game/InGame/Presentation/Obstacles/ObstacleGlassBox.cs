/*
 * Shows a glass box or a gift by its hit points, and releases what it held before it is removed.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleGlassBox : Obstacle
{
    public override void Refresh(ObstacleData data)
    {
        // A gift with 2 left shows "obstacle_gift_2"; at 0 the last picture stays.
        if (data.hp > 0)
            Show($"obstacle_{(data is GlassBoxData { IsGift: true } ? "gift" : "glass")}_{data.hp}");
    }

    /// <summary>What it held is back in play.</summary>
    public override void Destroy()
    {
        (Data as GlassBoxData)?.ReleaseObj();
        base.Destroy();
    }
}
