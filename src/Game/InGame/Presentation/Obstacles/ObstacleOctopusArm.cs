namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>Holds a block, which can still be matched.</summary>
public sealed class ObstacleOctopusArm : Obstacle
{
    protected override void Draw(ObstacleData data) => Refresh(isLast: true);

    public void Refresh(bool isLast) => Show(isLast ? "obstacle_octopus_arm_last" : "obstacle_octopus_arm");
}
