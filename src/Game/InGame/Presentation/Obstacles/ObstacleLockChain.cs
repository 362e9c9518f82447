namespace Zemvora2;

/// <summary>Holds the block below it until its lock opens.</summary>
public sealed class ObstacleLockChain : Obstacle
{
    protected override void Draw(ObstacleData data) => Show("lock_chain");

    public void SetLockBlock(Block block) => block.SetLockWithChangingFace(true);
}
