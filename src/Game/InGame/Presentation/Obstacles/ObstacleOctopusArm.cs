using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

// What minions leave on the board.

public sealed class ObstacleOctopusArm : Obstacle
{
    public override EObstacleAttributeType AttributeType => IncludeBlock | CanMatchBlock;

    /// <summary>What ties it to the arm before it, or to the octopus.</summary>
    public DragonBonesAnimation? Bridge { get; set; }

    protected override void Draw(ObstacleData data) => Show("obstacle_octopus_arm_last");

    public override void Destroy()
    {
        Bridge?.Hide();
        base.Destroy();
    }
}
