namespace Zemvora2;

// Obstacles leave the board, or change their cells. On screen the caller moves them.
partial class ObstacleLayer
{
    const float ShrunkScale = 0.1f;

    // --- removing --------------------------------------------------------------

    /// <summary>Takes an obstacle off the board. A view that is not destroyed stays to play its end.</summary>
    public void RemoveObstacle(Obstacle obstacle, bool isDestroyView, bool isCheckMission)
    {
        _handlers.Find(ChangeTypeExceptionAfterBiding(obstacle))?.RemoveObstacle(obstacle);
        _obstacles.Remove(obstacle);
        if (isDestroyView)
            obstacle.Destroy();
        if (isCheckMission)
            gameEngine.DecreaseMissionCount(obstacle.Type);
    }

    public void RemoveObstacle(int index, EObstacleType kind, bool withHandler)
    {
        if (GetObstacle(kind, index) is not { } obstacle)
        {
            KzmDebug.LogWarning($"[ObstacleLayer] can not find obstacle index : {index}, type : {kind}");
            return;
        }
        if (withHandler)
            GetHandler(kind)?.RemoveObstacle(obstacle);
        RemoveObstacle(obstacle, isDestroyView: true, isCheckMission: true);
    }

    public void RemoveObstacleInIndex(int index, bool isDestroyView, bool isCheckMission)
    {
        foreach (var obstacle in GetObstacle(index))
            RemoveObstacle(obstacle, isDestroyView, isCheckMission);
    }

    /// <summary>Everything on the cell shrinks and goes without counting for the goals; without anything there the callback comes at once.</summary>
    public void RemoveObstacleWithScaleAnimation(int index, Action callback, float seconds)
    {
        var obstacles = GetObstacle(index);
        var left = obstacles.Count;
        if (left == 0)
            callback();
        foreach (var obstacle in obstacles)
            RemoveObstacleWithScaleAnimation(obstacle, CountOne, seconds);

        void CountOne()
        {
            left--;
            if (left == 0)
                callback();
        }
    }

    /// <summary>The end comes also when something else has destroyed the view meanwhile.</summary>
    public void RemoveObstacleWithScaleAnimation(Obstacle obstacle, Action callback, float seconds)
    {
        var view = obstacle.Object;
        Tween
            .Value(Object, () => view.Scale, scale => view.Scale = scale, new Vector2(ShrunkScale), seconds)
            .OnDone(Remove);

        void Remove()
        {
            RemoveObstacle(obstacle, isDestroyView: true, isCheckMission: false);
            callback();
        }
    }

    // --- moving ----------------------------------------------------------------

    public void MoveObstacle(int fromIndex, int toIndex)
    {
        if (_obstacles.Find(obstacle => obstacle.Index == fromIndex) is not { } obstacle)
        {
            KzmDebug.Log($"{fromIndex} object is null");
            return;
        }
        KzmDebug.Log($"DATA_IS {fromIndex} object move to {toIndex}");
        MoveObstacle(obstacle, toIndex);
    }

    /// <summary>One that was made outside the board is on it from now on.</summary>
    public void MoveObstacle(Obstacle obstacle, int toIndex)
    {
        obstacle.Index = toIndex;
        SetDepth(obstacle.Type, obstacle);
        if (!_obstacles.Contains(obstacle))
            _obstacles.Add(obstacle);
    }

    /// <summary>An obstacle follows its falling block.</summary>
    public void ChangeTo(int fromIndex, int toIndex) => MoveObstacle(fromIndex, toIndex);

    public static void SetObstacleData(int index, List<Obstacle>? obstacles) =>
        obstacles?.ForEach(obstacle => obstacle.Index = index);

    /// <summary>What stands on each source takes the target at the same place. All are looked up before any moves, so a ring may turn either way.</summary>
    public void Rotate(IReadOnlyList<int> sources, IReadOnlyList<int> targets)
    {
        var standing = sources.Select(cell => _obstacles.FindAll(obstacle => obstacle.Index == cell)).ToList();
        foreach (var (obstacles, target) in standing.Zip(targets))
            SetObstacleData(target, obstacles);
    }

    /// <summary>Each cell that is not excluded gets what stood on the next one.</summary>
    public void ChangeIndexToNextIndex(List<int> cells, List<int> excluded)
    {
        var ring = cells.FindAll(cell => !excluded.Contains(cell));
        Rotate([.. ring.Skip(1), .. ring.Take(1)], ring);
    }

    /// <summary>Kinds without a depth of their own stay where they are.</summary>
    public static void SetDepth(EObstacleType kind, Obstacle obstacle)
    {
        if (Kinds.DepthOf(kind) is { } depth)
            obstacle.Object.Depth = (float)depth;
    }
}
