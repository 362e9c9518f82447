/*
 * Shows what covers or replaces blocks after minions have acted. Stone, weed, vine and arm have
 * one picture each, set in Draw, while jail and ice choose theirs in Refresh by the hit points
 * left. Water and arm have something to finish in Destroy before they pass on to base.Destroy.
 */
using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

// What minions leave on the board.

/// <summary>Stands where a block was.</summary>
public sealed class ObstacleStone : Obstacle
{
    protected override void Draw(ObstacleData data) => Show("obstacle_stone");
}

/// <summary>Stands where a block was.</summary>
public sealed class ObstacleWeed : Obstacle
{
    protected override void Draw(ObstacleData data) => Show("obstacle_weed");
}

public sealed class ObstacleVine : Obstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock | CanMatchBlock;

    protected override void Draw(ObstacleData data) => Show("obstacle_vine");
}

public sealed class ObstacleAlienJail : Obstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock;

    public override void Refresh(ObstacleData data)
    {
        // With 2 left it shows "obstacle_alien_jail_2". At 0 no picture is asked for, and the last
        // one stays until the jail is removed.
        if (data.hp > 0)
            Show($"obstacle_alien_jail_{data.hp}");
    }
}

public sealed class ObstacleIce : Obstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock;

    public override void Refresh(ObstacleData data)
    {
        // The same rule as for the jail: the picture changes only while a layer is left.
        if (data.hp > 0)
            Show($"obstacle_ice_{data.hp}");
    }
}

public sealed class ObstacleWater : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock;

    public override void Destroy()
    {
        SoundManager.Instance.Play("explosion_water", ESoundGroup.SFX_INGAME);
        // The sound starts at once, but the removal waits for the end of "destroy".
        GotoAndPlay("destroy", base.Destroy);
    }
}

public sealed class ObstacleOctopusArm : Obstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock | CanMatchBlock;

    /// <summary>What ties it to the arm before it, or to the octopus.</summary>
    public EffectAnimation? Bridge { get; set; }

    protected override void Draw(ObstacleData data) => Show("obstacle_octopus_arm_last");

    public override void Destroy()
    {
        // The bridge is an effect apart from the arm, so it has to be hidden as well; an arm
        // without one just goes.
        Bridge?.Hide();
        base.Destroy();
    }
}
