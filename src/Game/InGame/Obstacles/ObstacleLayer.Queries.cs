namespace Zemvora2;

// What stands where. The board asks this for every cell of every fall, so nothing here makes a list without need.
partial class ObstacleLayer
{
    public List<EObstacleType> GetAllObstacleType() => [.. _handlers.Kinds];

    public T? GetHandler<T>()
        where T : ObstacleHandler => _handlers.Find<T>();

    public ObstacleHandler? GetHandler(EObstacleType kind) => _handlers.Find(kind);

    /// <summary>The first obstacle of the cell, else the one that covers it from another cell.</summary>
    public Obstacle? GetSingleObstacle(int index)
    {
        Obstacle? covering = null;
        foreach (var obstacle in _obstacles)
        {
            if (obstacle.Index == index)
                return obstacle;
            if (obstacle.Covers(index))
                covering ??= obstacle;
        }
        return covering;
    }

    public bool IsExist(int index) => GetSingleObstacle(index) is not null;

    public bool IsClickable(int index) => !IsExist(index);

    /// <summary>All that stands on the cell and has every one of the attributes; none when nothing does.</summary>
    public List<Obstacle>? GetObstacle(int index, EObstacleAttributeType mask = EObstacleAttributeType.Default)
    {
        List<Obstacle>? found = null;
        foreach (var obstacle in _obstacles)
            if (obstacle.Covers(index) && obstacle.HasAttribute(mask))
                (found ??= []).Add(obstacle);
        return found;
    }

    public Obstacle? GetObstacle(EObstacleType kind, int index)
    {
        foreach (var obstacle in _obstacles)
            if (obstacle.Type == kind && obstacle.Index == index)
                return obstacle;
        return null;
    }

    public int GetCount(EObstacleType kind) => _obstacles.Count(obstacle => obstacle.Type == kind);

    public bool IsUnderSteam(int index) => GetObstacle(EObstacleType.STEAM, index) is not null;

    /// <summary>Whether one obstacle of the cell has all these attributes.</summary>
    public EAttributeResult IsIncludeAttribute(int index, EObstacleAttributeType mask)
    {
        var result = EAttributeResult.NullOrEmpty;
        foreach (var obstacle in _obstacles)
        {
            if (!obstacle.Covers(index))
                continue;
            if (obstacle.HasAttribute(mask))
                return EAttributeResult.Yes;
            result = EAttributeResult.No;
        }
        return result;
    }

    /// <summary>Everything on the cell encloses its block.</summary>
    public bool CheckObstacleIncludingObject(int index)
    {
        var encloses = false;
        foreach (var obstacle in _obstacles)
        {
            if (!obstacle.Covers(index))
                continue;
            if (!obstacle.HasAttribute(EObstacleAttributeType.IncludeBlock))
                return false;
            encloses = true;
        }
        return encloses;
    }

    /// <summary>Something on the cell stays where it is when blocks fall.</summary>
    public bool HasObstacleNotSlidable(int index)
    {
        foreach (var obstacle in _obstacles)
            if (obstacle.Covers(index) && !obstacle.HasAttribute(EObstacleAttributeType.CanSlidingWithBlock))
                return true;
        return false;
    }

    // --- kinds that have a say beyond their own turn; these are the answers of a stage without them -------------

    /// <summary>Counts a removed block toward the locks of the stage.</summary>
    public void CountForLocks(Block block) => GetHandler<LockHandler>()?.CountBlock(block);

    public void DecreseSlotBoxChargeCount(ECharacterType character, int count) =>
        GetHandler<InGame.Handlers.Obstacles.SlotBoxHandler>()?.DecreseChargeCount(character, count);

    public int GetNotIgnitedBonfireCount() =>
        GetHandler<InGame.Handlers.Obstacles.BonfireHandler>()?.CheckNotIgnitedCount() ?? 0;
}
