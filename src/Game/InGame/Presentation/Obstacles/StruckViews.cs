/*
 * Holds small obstacle views that mostly stand alone and differ in their attributes, resting label
 * or way of leaving. The animated ones lean on AnimatedObstacle or SleepingObstacle for their
 * playing, while the ball and the web show still pictures.
 */
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleCloud : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    protected override string IdleLabel => "normal";
}

public sealed class ObstacleHammer : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    protected override string IdleLabel => "normal";
}

public sealed class ObstacleBalloonBox : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
}

public sealed class ObstacleBonfire : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    /// <summary>
    /// Hit points below 0 count as 0, so the label is phase0_idle and not one with a minus sign.
    /// </summary>
    protected override string IdleLabel => $"phase{Math.Max(0, HpValue)}_idle";
}

public sealed class ObstacleGerm : SleepingObstacle;

public sealed class ObstacleSpacePlant : SleepingObstacle;

public sealed class ObstacleSpacePlantJail : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType =>
        IncludeBlock | CanMatchBlock | CanNotChangeBlockStateByClick;

    /// <summary>
    /// The base's Destroy runs as the label's completion, so the view lasts until the jail has
    /// vanished.
    /// </summary>
    public override void Destroy() => GotoAndPlay("disappear", base.Destroy);
}

public sealed class ObstacleSpaceCapsule : AnimatedObstacle
{
    /// <summary>
    /// As with the jail, the view is removed after the explosion has played out.
    /// </summary>
    public override void Destroy() => GotoAndPlay("explode", base.Destroy);
}

public sealed class ObstacleBilliardBall : Obstacle
{
    protected override void Draw(ObstacleData data) =>
        Show($"billiard_ball_{((Data.Obstacles.BilliardBallData)data).num}");
}

public sealed class ObstacleSpiderWeb : Obstacle
{
    const int Thick = 2;

    /// <summary>
    /// A web of 2 or more holds its block in place; at 1 the block may slide.
    /// </summary>
    public override EObstacleAttributeType AttributeType =>
        IncludeBlock | CanMatchBlock | (HpValue < Thick ? CanSlidingWithBlock : Default);

    public override void Refresh(ObstacleData data)
    {
        // At 0 no picture is asked for, and the last one stays until the view goes.
        if (data.hp > 0)
            Show($"obstacle_spider_web_{data.hp}");
    }

    /// <summary>Where its block is, there is the web.</summary>
    protected override void OnLateFrame()
    {
        // Runs late in each frame to copy the block's position, so the web goes along as the block
        // moves. Without a layer or a block at its index it stays where it is.
        if (!App.IsHeadless && Object.Parent?.Get<ObstacleLayer>()?.gameEngine.GetBlock(Index) is { } block)
            Object.Position2 = block.Object.Position2;
    }
}
