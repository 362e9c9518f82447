/*
 * Turns and animates the obstacles that move or set others moving. Angles and labels come from the
 * data, so the order of reading and changing it matters: the gear starts an animation under its
 * old state and changes the data afterwards. The turtle must call Rest again after a step to face
 * the next one.
 */
using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleCarpetRoller : AnimatedObstacle
{
    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        // Only the first cell of the route counts: in the same column the roller is turned by 90,
        // otherwise it lies at 0. An empty route leaves the rotation alone.
        if (((CarpetRollerData)data).CarpetTileRoute is [var first, ..])
            Object.Rotation = IndexChecker.IsSameCol(data.index, first) ? 90 : 0;
    }

    public override void Destroy() => GotoAndPlay("explosion", base.Destroy);
}

public sealed class ObstacleGear : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
    /// <summary>
    /// Null when there is no gear data; the labels and movements below count on its being there.
    /// </summary>
    public new GearData? Data => base.Data as GearData;

    string Way => Data!.isCW ? "" : "_ccw";
    protected override string IdleLabel => $"{Data!.angle}_idle{Way}";

    public IWait WindUp() => PlayToEnd($"turn_{Data!.angle}_ready{Way}");

    public IWait Turn()
    {
        // The label needs the angle from which the turn starts, so the data moves on only after
        // the animation has begun. The next idle label then has the new angle.
        var turning = PlayToEnd($"turn_{Data!.angle}_play{Way}");
        Data.SetRotatedAngle();
        return turning;
    }

    /// <summary>From now on it turns the other way.</summary>
    public IEnumerator Flip()
    {
        // The flip is played under the old direction. The data changes when it is over, and
        // PlayIdle then reads the new one.
        yield return PlayToEnd($"flip{Way}");
        Data!.Flip();
        PlayIdle();
    }
}

public sealed class ObstacleKidnapCapsule : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType =>
        IncludeBlock | CanMatchBlock | CanSlidingWithBlock | CanNotChangeBlockStateByClick | CanNotChangeBlockState;
}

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
        // On the last cell there is no next one to look at, so it keeps the direction in which it
        // came.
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

public sealed class ObstacleTurtleGoal : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => CanNotDestroy;
}
