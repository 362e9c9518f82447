namespace Zemvora2;

/// <summary>Holds the block below it until its lock opens.</summary>
public sealed class ObstacleLockChain : Obstacle
{
    Block? _lockedBlock;

    protected override void Draw(ObstacleData data) => Show("lock_chain");

    public void SetLockBlock(Block block)
    {
        _lockedBlock = block;
        block.SetLockWithChangingFace(true);
    }

    /// <summary>A block that has gone back to its pool meanwhile is left alone.</summary>
    public void SetReleaseBlock()
    {
        if (_lockedBlock.Exists() && _lockedBlock.Index == Index)
            _lockedBlock.SetLockWithChangingFace(false);
    }

    public override void Destroy()
    {
        SetReleaseBlock();
        base.Destroy();
    }
}
