namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>A padlock: what opens it, and how often that must happen yet.</summary>
public sealed class LockData : LockableObstacleData
{
    /// <summary>Below these the type is the colour of the blocks that open it.</summary>
    public const int Minions = 7,
        Keys = 8;

    public int chargeCount;
    public int lockType;

    /// <summary>Those that keys open are a kind of their own.</summary>
    public override void BindCustomData()
    {
        if (type == (int)EObstacleType.ENERGY_LOCK)
            lockType = Keys;
        else if (lockType == Keys)
            type = (int)EObstacleType.ENERGY_LOCK;
    }

    public void ReduceCount(int count) => chargeCount = Math.Max(0, chargeCount - count);

    /// <summary>Its chains run to both sides as far as each holds a block.</summary>
    public override void SetLockedObj(Block?[] blocks, ObstacleLayer obstacles)
    {
        lockableObstacles = [];
        foreach (var side in (ReadOnlySpan<EDirection>)[EDirection.LEFT, EDirection.RIGHT])
        foreach (var cell in IndexChecker.GetIndicesByDirection(index, side))
        {
            if (
                obstacles.GetSingleObstacle(cell) is not { Type: EObstacleType.LOCK_CHAIN } chain
                || blocks[cell] is not { } block
            )
                break;
            lockableObstacles.Add(chain);
            block.SetLockWithChangingFace(true);
        }
    }
}
