using Zemvora2.InGame;
using Zemvora2.InGame.Handlers.Obstacles;
using static Zemvora2.EObstacleType;

namespace Zemvora2;

/// <summary>Owns every obstacle of the played stage and the handler of each kind.</summary>
public sealed partial class ObstacleLayer : Behaviour, IGameFlowSubscriber
{
    /// <summary>Who may still have work when all steps of the turn are done, in this order, and what follows; none: what the handler says.</summary>
    static readonly (EObstacleType Kind, EGameFlow? Next, string Logged)[] _executeOrder =
    [
        (BILLIARD_BALL, EGameFlow.FLOW_SLIDING_EXIST_BLOCK, "BILLIARD_BALL start"),
        (SNOW_MAN, null, "SNOW_BALL start"),
        (ENERGY_LOCK, EGameFlow.FLOW_SLIDING_EXIST_BLOCK, "ENERGY_LOCK"),
        (LOCK, EGameFlow.FLOW_SLIDING_EXIST_BLOCK, "LOCK"),
        (LAZER, null, "LAZER"),
        (TURTLE, null, "TURTLE"),
        (GERM, EGameFlow.FLOW_SLIDING_EXIST_BLOCK, "GERM"),
        (SPACE_PLANT, EGameFlow.FLOW_SLIDING_EXIST_BLOCK, "SPACE_PLANT"),
        (STEAM_MACHINE, EGameFlow.FLOW_SLIDING_EXIST_BLOCK, "STEAM_MACHINE"),
    ];

    readonly List<Obstacle> _obstacles = [];
    readonly HandlerSet<EObstacleType, ObstacleHandler> _handlers;

    public ObstacleLayer() => _handlers = new(this);

    public GameEngine gameEngine { get; private set; } = null!;
    public IReadOnlyList<Obstacle> Obstacles => _obstacles;

    /// <summary>The levels and looks of one kind share its record class.</summary>
    public static EObstacleType ChangeTypeException(EObstacleType kind) =>
        kind switch
        {
            ICE_2 => ICE_1,
            >= GLASS_BOX and <= GIFT_BOX_3 => GLASS_BOX,
            _ => kind,
        };

    /// <summary>Under which kind an obstacle's handler is created and found.</summary>
    public static EObstacleType ChangeTypeExceptionAfterBiding(Obstacle obstacle) =>
        obstacle.Type switch
        {
            LOCK when obstacle.Data is LockData { IsEnergyLock: true } => ENERGY_LOCK,
            WARP_CONVEYOR_GATE => CONVEYOR_GATE,
            var kind => ChangeTypeException(ObstacleTraits.FirstLevelOf(kind)),
        };

    // --- set-up ----------------------------------------------------------------

    public void Init(GameEngine engine)
    {
        gameEngine = _handlers.GameEngine = engine;
        // The stage before may have been left in the middle of a turn.
        MinionHandler.isHit = false;
    }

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

    /// <summary>Shows a record on its cell, without anything acting for it; none when nothing shows its kind.</summary>
    public Obstacle? CreateView(ObstacleData data)
    {
        if (Kinds.ViewOf(data.Kind) is not { } type)
        {
            KzmDebug.LogError($"There is no view for the obstacle {data.Kind}");
            return null;
        }
        var obstacle = new SceneObject(data.Kind.ToString(), Object)
        {
            Position2 = Coordinate.ToPosition(data.index, excludeMinusIndex: false),
        }.Add((Obstacle)Activator.CreateInstance(type)!);
        obstacle.SetData(data);
        obstacle.DrawItem();
        SetDepth(ChangeTypeExceptionAfterBiding(obstacle), obstacle);
        return obstacle;
    }

    /// <summary>Makes one obstacle; none when its record is of no use. isAddList: it stands on the board.</summary>
    public Obstacle? CreateObstacleHasData(ObstacleData data, bool isAddList)
    {
        if (data.Defect is { } defect)
        {
            KzmDebug.LogError($"The obstacle {data.Kind} on cell {data.index} is left out: {defect}");
            return null;
        }
        if (CreateView(data) is not { } obstacle)
            return null;
        InitHandler(ChangeTypeExceptionAfterBiding(obstacle))?.SetData(obstacle);
        if (isAddList)
            _obstacles.Add(obstacle);
        gameEngine.blockBoard?.LightningHandler?.SetPriority(
            LightningHandler.LIGHTNING_TARGET_TYPE_OBSTACLE,
            (int)KindForLightning(obstacle)
        );
        gameEngine.UpdateMissionCount();
        return obstacle;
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
        foreach (var (kind, next, logged) in _executeOrder)
        {
            if (_handlers.Find(kind) is not { } handler || !Execute(handler, next))
                continue;
            if (KzmBuildSettings.INCLUDE_DEBUG_INFO)
                KzmDebug.Log($"[GameFlowController] FLOW_EXECUTE_{logged}");
            return true;
        }
        return false;
    }

    bool Execute(ObstacleHandler handler, EGameFlow? next)
    {
        if (handler is SnowManHandler snowMen)
            return snowMen.CheckSnowBall();
        if (!handler.CheckFlowToStart())
            return false;
        handler.StartFlow(step => AddFlow(next ?? step), false);
        return true;
    }

    public void ResetHandler() => _handlers.ForEach(static handler => handler.Reset());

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

    public void CheckActionInExplodeDoneStep()
    {
        GetHandler<LockHandler>()?.ReduceBlockCount();
        _handlers.ForEach(static handler => handler.CheckDamage());
    }
}
