using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSpiderWeb : Obstacle
{
    const int Thick = 2;

    public override EObstacleAttributeType AttributeType =>
        IncludeBlock | CanMatchBlock | (HpValue < Thick ? CanSlidingWithBlock : Default);

    public override void Refresh(ObstacleData data)
    {
        if (data.hp > 0)
            Show($"obstacle_spider_web_{data.hp}");
    }

    /// <summary>Where its block is, there is the web.</summary>
    protected override void OnLateFrame()
    {
        if (!App.IsHeadless && Object.Parent?.Get<ObstacleLayer>()?.gameEngine.GetBlock(Index) is { } block)
            Object.Position2 = block.Object.Position2;
    }
}
