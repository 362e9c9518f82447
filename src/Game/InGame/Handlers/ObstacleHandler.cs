namespace Zemvora2;

/// <summary>Acts for all obstacles of one kind: takes their hits, and their turn when the kind has one.</summary>
public abstract class ObstacleHandler : Handler
{
    readonly List<Obstacle> _obstacleList = [];

    public ObstacleLayer Layer => (ObstacleLayer)Parent;

    public IReadOnlyList<Obstacle> GetObstacleList() => _obstacleList;

    public override bool IsExist() => _obstacleList.Count > 0;

    // --- whom it acts for ----------------------------------------------------

    public virtual void SetData(Obstacle obstacle)
    {
        if (!_obstacleList.Contains(obstacle))
            _obstacleList.Add(obstacle);
        else
            KzmDebug.LogWarning($"{obstacle.GetType().Name} is already set!!! index -> {obstacle.Index}");
        InitShape(obstacle);
    }

    /// <summary>Links a new obstacle to others, or gives it its shape.</summary>
    public virtual void InitShape(Obstacle obstacle) { }

    /// <summary>It leaves the board, for whatever reason.</summary>
    public virtual void RemoveObstacle(Obstacle obstacle) => _obstacleList.Remove(obstacle);

    public void RemoveObstacle(int index)
    {
        if (GetObstacle(index) is { } obstacle)
            RemoveObstacle(obstacle);
    }

    public override void Dispose() => _obstacleList.ForEach(static obstacle => obstacle.Destroy());

    public Obstacle? GetObstacle(int index) => _obstacleList.Find(obstacle => obstacle.Index == index);

    public T? GetObstacle<T>(int index)
        where T : Obstacle => GetObstacle(index) as T;

    /// <summary>None when it is under lock.</summary>
    public T? GetActiveObstacle<T>(int index)
        where T : Obstacle => GetObstacle(index) is T { IsActive: true } obstacle ? obstacle : null;

    /// <summary>All that are not under lock, in a list of the caller's own.</summary>
    protected List<T> GetActiveObstacles<T>()
        where T : Obstacle => [.. _obstacleList.OfType<T>().Where(static obstacle => obstacle.IsActive)];

    public ObstacleData? GetObstacleData(int index) => GetObstacle(index)?.Data;

    // --- obstacles that hold a block -------------------------------------------

    /// <summary>None also for one that is still on its way to the board.</summary>
    protected Block? BlockBelow(Obstacle obstacle) =>
        BlockBoard.IsVaildArea(obstacle.Index) ? GameEngine.GetBlock(obstacle.Index) : null;

    /// <summary>From now on it goes wherever the block of its cell goes.</summary>
    public void ChangeParentToBlock(Obstacle obstacle)
    {
        if (BlockBelow(obstacle) is not { } block)
            return;
        obstacle.Object.SetParent(block.Object, keepWorld: false);
        obstacle.Object.Position = new(0, 0, -1);
        block.SetBlockState(EBlockState.CATCH);
    }

    /// <summary>It lets go of its block and stays where it is.</summary>
    public void ChangeParentToObstacle(Obstacle obstacle)
    {
        obstacle.Object.SetParent(Layer.Object);
        obstacle.Object.Depth = 0;
    }

    // --- hits ----------------------------------------------------------------

    /// <summary>
    /// Something explodes on a cell. around: the neighbours that a plain match reaches as well, none for a blast.
    /// Cells under steam arrive as -1.
    /// </summary>
    public abstract void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character);

    public virtual void CheckHit(int index, ERemoveBlockInfo kind)
    {
        if (GetActiveObstacle<Obstacle>(index) is { } obstacle)
            CheckHit(obstacle, kind);
    }

    protected void CheckHitAround(int index, List<int>? around, ERemoveBlockInfo kind)
    {
        CheckHit(index, kind);
        foreach (var neighbour in around ?? [])
            CheckHit(neighbour, kind);
    }

    public virtual void CheckHit(Obstacle obstacle, ERemoveBlockInfo kind)
    {
        var (index, data) = (obstacle.Index, obstacle.Data!);
        data.Hit(GetDamageByRbi(kind));
        obstacle.Refresh(data);
        if (data.hp > 0)
        {
            DisplayHitEffect(obstacle);
            return;
        }
        DisplayDestroyEffect(obstacle);
        Destroy(obstacle);
        GameEngine.GetBlock(index)?.SetBlockState(EBlockState.NORMAL);
    }

    public static int GetDamageByRbi(ERemoveBlockInfo kind) => kind == ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE ? 2 : 1;

    public static bool IsAttackedBySingleTargetItem(ERemoveBlockInfo kind) =>
        kind is ERemoveBlockInfo.EXPLODE_LIGHTNING or ERemoveBlockInfo.ACTIVE_CLICK_BLIV;

    /// <summary>Takes it off the board, sets free what it locked, and counts it for the goals.</summary>
    public virtual void Destroy(Obstacle obstacle, bool isDestroyView = true)
    {
        if (InGameTypeHelper.IsLockableObstacle(obstacle.Data!))
            BlockBelow(obstacle)?.SetLockWithChangingFace(false);
        Layer.RemoveObstacle(obstacle, isDestroyView, isCheckMission: true);
    }

    protected virtual void DisplayHitEffect(Obstacle obstacle) { }

    protected virtual void DisplayDestroyEffect(Obstacle obstacle) { }

    protected internal static void Play(string sound) =>
        SoundManager.Instance.Play(sound, ESoundGroup.SFX_INGAME).Vary();

    /// <summary>Plays an effect over the obstacle, and one of the sounds.</summary>
    protected void Show(Obstacle obstacle, string effect, params ReadOnlySpan<string> sounds)
    {
        if (!sounds.IsEmpty)
            Play(sounds[RandomHelper.Range(0, sounds.Length)]);
        GameEngine.gameEffector.DisplaySpriteAnimation(effect, obstacle.Index);
    }

    /// <summary>Runs one process for each, side by side, with the obstacle as its argument; without any the flow completes at once.</summary>
    protected void StartFlowForEach(IReadOnlyList<Obstacle> obstacles)
    {
        PROCESS_COUNT += obstacles.Count;
        foreach (var obstacle in obstacles)
            StartCoroutineFlow(obstacle);
        if (obstacles.Count == 0)
            CheckFlowComplete(true);
    }

    // --- moments of the stage ------------------------------------------------

    public virtual void ActionBeforeGameStart() { }

    /// <summary>The explosions are over: what they did together takes effect.</summary>
    public virtual void CheckDamage() { }

    /// <summary>All blocks have come to rest.</summary>
    public virtual void ResetAfterSliding() { }
}
