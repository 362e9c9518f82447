namespace Zemvora2;

/// <summary>A padlock: what opens it, and how often that must happen yet.</summary>
public sealed class LockData : LockableObstacleData
{
    public int chargeCount;
    public int lockType;

    /// <summary>Keys open it.</summary>
    public bool IsEnergyLock => lockType == ObstacleLock.TYPE_ENERGY_LOCK;

    /// <summary>On the board an energy lock is a lock like the others.</summary>
    public override void BindCustomData()
    {
        if (Kind == EObstacleType.ENERGY_LOCK)
            (type, lockType) = ((int)EObstacleType.LOCK, ObstacleLock.TYPE_ENERGY_LOCK);
    }

    public void ReduceCount(int count) => chargeCount = Math.Max(0, chargeCount - count);

    /// <summary>Its chains run to both sides as far as each holds a block.</summary>
    public override void SetLockedObj(Block?[] blocks, ObstacleLayer obstacles)
    {
        lockableObstacles = [];
        foreach (var side in (ReadOnlySpan<EDirection>)[EDirection.LEFT, EDirection.RIGHT])
        foreach (var cell in IndexChecker.GetIndicesByDirection(index, side))
        {
            if (obstacles.GetSingleObstacle(cell) is not ObstacleLockChain chain || blocks[cell] is not { } block)
                break;
            lockableObstacles.Add(chain);
            chain.SetLockBlock(block);
        }
    }

    public override void Export(JsonNode json)
    {
        json["id"] = "";
        json.SetText("type", type);
        json.SetText("index", index);
        json.SetText("chargeCount", chargeCount);
        json.SetText("lockType", lockType);
        json["className"] = "LockObstacleData";
    }
}
