using Zemvora2.InGame;
using static Zemvora2.EObstacleType;

namespace Zemvora2;

/// <summary>Owns every obstacle of the played stage and the handler of each kind.</summary>
public sealed partial class ObstacleLayer : Behaviour, IGameFlowSubscriber
{
    /// <summary>Who may still have work when all steps of the turn are done, in this order, and what follows; none: what the handler says.</summary>
    static readonly (EObstacleType Kind, EGameFlow? Next)[] _executeOrder =
    [
        (BILLIARD_BALL, EGameFlow.FLOW_SLIDING_EXIST_BLOCK),
        (ENERGY_LOCK, EGameFlow.FLOW_SLIDING_EXIST_BLOCK),
        (LOCK, EGameFlow.FLOW_SLIDING_EXIST_BLOCK),
        (LAZER, null),
        (TURTLE, null),
        (GERM, EGameFlow.FLOW_SLIDING_EXIST_BLOCK),
        (SPACE_PLANT, EGameFlow.FLOW_SLIDING_EXIST_BLOCK),
        (STEAM_MACHINE, EGameFlow.FLOW_SLIDING_EXIST_BLOCK),
    ];

    readonly List<Obstacle> _obstacles = [];
    readonly HandlerSet<EObstacleType, ObstacleHandler> _handlers;

    public ObstacleLayer() => _handlers = new(this);

    public GameEngine gameEngine { get; private set; } = null!;
    public IReadOnlyList<Obstacle> Obstacles => _obstacles;

    // --- set-up ----------------------------------------------------------------

    public void Init(GameEngine engine) => gameEngine = _handlers.GameEngine = engine;

    /// <summary>Makes every obstacle of the stage. What locks something takes hold of it once all are there.</summary>
    public void CreateObstacles()
    {
        foreach (var index in IndexChecker.DefaultIndices)
        foreach (var record in gameEngine.StageData.GetObstacleData(index) ?? [])
            CreateObstacleHasData(record, isAddList: true);
        foreach (var obstacle in _obstacles)
            (obstacle.Data as LockableObstacleData)?.SetLockedObj(gameEngine.blockBoard!.blocksData, this);
    }

    /// <summary>Capsules may come into play later, and the goal needs them.</summary>
    public void CreateObstacleHandlerForMission(GoalPatternInfo? goal)
    {
        if (goal?.MainGoal == EMainGoalType.GOAL_KIDNAP)
            InitHandler(KIDNAP_CAPSULE);
    }

    /// <summary>Makes one obstacle; none when nothing shows its kind. isAddList: it stands on the board.</summary>
    public Obstacle? CreateObstacleHasData(ObstacleData data, bool isAddList)
    {
        if (Kinds.ViewOf(data.Kind) is not { } type)
        {
            KzmDebug.LogError($"There is no view for the obstacle {data.Kind}");
            return null;
        }
        var obstacle = new SceneObject(data.Kind.ToString(), Object)
        {
            Position2 = Coordinate.ToPosition(data.index),
        }.Add((Obstacle)Activator.CreateInstance(type)!);
        obstacle.SetData(data);
        obstacle.DrawItem();
        SetDepth(obstacle);
        InitHandler(Kinds.HandlerKey(data.Kind))?.SetData(obstacle);
        if (isAddList)
            _obstacles.Add(obstacle);
        gameEngine.UpdateMissionCount();
        return obstacle;
    }

    static void SetDepth(Obstacle obstacle)
    {
        if (Kinds.DepthOf(Kinds.HandlerKey(obstacle.Type)) is { } depth)
            obstacle.Object.Depth = depth;
    }

    ObstacleHandler? InitHandler(EObstacleType key)
    {
        if (Kinds.HandlerOf(key) is { } type)
            return _handlers.Add(key, type);
        if (!Kinds.NeedsNoHandler(key))
            KzmDebug.LogError($"[ObstacleLayer] can not find Handler Type!!! type : {key}");
        return null;
    }

    public void ActionBeforeGameStart() => _handlers.ForEach(static handler => handler.ActionBeforeGameStart());

    public void Clear()
    {
        foreach (var obstacle in _obstacles)
            obstacle.Object.Destroy();
        _obstacles.Clear();
        _handlers.Clear();
    }

    // --- the turn --------------------------------------------------------------

    public void StartFlow(EObstacleType kind, bool inForceStart, params object[] inArgs)
    {
        if (_handlers.Find(kind) is { } handler)
            handler.StartFlow(AddFlow, inForceStart, inArgs);
        else
            AddFlow(EGameFlow.FLOW_BOARD_START);
    }

    void AddFlow(EGameFlow step)
    {
        if (step != EGameFlow.FLOW_IDLE)
            gameEngine.gameFlowController!.AddFlow(step);
    }

    public void OnBeforeGameFlowExecute(EGameFlow step) =>
        _handlers.StartSubscribers(step, Handler.ESubscribeType.Before);

    public void OnAfterGameFlowExecute(EGameFlow step) =>
        _handlers.StartSubscribers(step, Handler.ESubscribeType.After);

    /// <summary>Starts the first kind that still has work; it queues the next step itself.</summary>
    public bool IsNeedExecute()
    {
        foreach (var (kind, next) in _executeOrder)
        {
            if (_handlers.Find(kind) is not { } handler || !handler.CheckFlowToStart())
                continue;
            handler.StartFlow(step => AddFlow(next ?? step), false);
            return true;
        }
        return false;
    }

    public void ResetHandler()
    {
        IsMinionHit = false;
        _handlers.ForEach(static handler => handler.Reset());
    }

    public void ResetHandlerAfterSliding() => _handlers.ForEach(static handler => handler.ResetAfterSliding());

    /// <summary>
    /// All damage to obstacles comes through here. Steam shields its cell. Boxes are hit last, so that what one sets free is not hit by the same explosion.
    /// </summary>
    public void HitObstacle(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (_handlers.Find(STEAM) is not null)
        {
            index = IsUnderSteam(index) ? -1 : index;
            for (var i = 0; i < around?.Count; i++)
                if (IsUnderSteam(around[i]))
                    around[i] = -1;
        }
        var boxes = _handlers.Find(GLASS_BOX);
        for (int i = 0, count = _handlers.Count; i < count; i++)
            if (_handlers[i] != boxes)
                _handlers[i].Hit(index, around, kind, character);
        boxes?.Hit(index, around, kind, character);
    }

    public void CheckActionInExplodeDoneStep() => _handlers.ForEach(static handler => handler.CheckDamage());

    // --- changes ---------------------------------------------------------------

    /// <summary>Takes an obstacle off the board and destroys it; with isCheckMission it counts for the goals.</summary>
    public void RemoveObstacle(Obstacle obstacle, bool isCheckMission)
    {
        var kind = obstacle.Type;
        _handlers.Find(Kinds.HandlerKey(kind))?.RemoveObstacle(obstacle);
        _obstacles.Remove(obstacle);
        obstacle.Destroy();
        if (isCheckMission)
            gameEngine.DecreaseMissionCount(kind);
    }

    /// <summary>Everything on the cell shrinks and goes without counting for the goals; without anything there the callback comes at once.</summary>
    public void RemoveObstacleWithScaleAnimation(int index, Action callback, float seconds)
    {
        var left = 1;
        foreach (var obstacle in GetObstacle(index) ?? [])
        {
            left++;
            obstacle
                .Object.ScaleTo(0.1f, seconds)
                .OnDone(() =>
                {
                    RemoveObstacle(obstacle, isCheckMission: false);
                    End();
                });
        }
        End();

        void End()
        {
            if (--left == 0)
                callback();
        }
    }

    /// <summary>Moves what stands on a cell to another one; on screen the caller moves it.</summary>
    public void ChangeTo(int fromIndex, int toIndex)
    {
        if (_obstacles.Find(obstacle => obstacle.Index == fromIndex) is { } obstacle)
            obstacle.Index = toIndex;
    }
}
