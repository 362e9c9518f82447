using Zemvora2.InGame;
using static Zemvora2.EGameFlow;

namespace Zemvora2;

/// <summary>
/// Runs the turn: a set of waiting steps, of which the lowest runs, one a frame. Whoever wants the turn to go on adds the next step;
/// a step that already waits is not added twice.
/// </summary>
public sealed class GameFlowController
{
    /// <summary>Kinds of floor that act among the obstacles.</summary>
    static readonly (EBoardType Kind, EGameFlow Step)[] _boardStepsAmongObstacles =
    [
        (EBoardType.WATERWAY, FLOW_BOARD_WATERWAY),
        (EBoardType.CONVEYOR_BELT_CIRCULAR, FLOW_BOARD_CONVEYOR_BELT_CIRCULAR),
    ];

    readonly GameEngine _gameEngine;
    readonly GameFlow?[] _gameFlowListeners = new GameFlow?[(int)COUNT + 1];
    readonly List<IGameFlowSubscriber> _subscribers = [];
    readonly List<EGameFlow> _obstacleFlowList = [];
    readonly AutoFlowRunner _boardFlowRunner,
        _otherFlowRunner;
    ulong _waiting; // one bit for each step

    public GameFlowController(GameEngine engine)
    {
        _gameEngine = engine;
        _boardFlowRunner = new(this);
        _otherFlowRunner = new(this);
        ListenWith(engine);
    }

    /// <summary>The steps that the engine itself carries out.</summary>
    void ListenWith(GameEngine engine)
    {
        AddListener(FLOW_CHECK_MATCH, engine.FLOW_CHECK_MATCH);
        AddListener(FLOW_CHANGE_SPECIAL_BLOCK, engine.FLOW_CHANGE_SPECIAL_BLOCK);
        AddListener(FLOW_LAST_BLIV_STEP1, engine.FLOW_LAST_BLIV_STEP1);
        AddListener(FLOW_EXPLODE_BLOCK, engine.FLOW_EXPLODE_BLOCK);
        AddListener(FLOW_EXPLODE_DONE, engine.FLOW_EXPLODE_DONE);
        AddListener(FLOW_SLIDING_EXIST_BLOCK, engine.FLOW_SLIDING_EXIST_BLOCK);
        AddListener(FLOW_MAKE_NEW_BLOCK, engine.FLOW_MAKE_NEW_BLOCK);
        AddListener(FLOW_SLIDING_ALL_BLOCK, engine.FLOW_SLIDING_ALL_BLOCK);
        AddListener(FLOW_SLIDING_ANIMATION, engine.FLOW_SLIDING_ANIMATION);
        AddListener(FLOW_LIGHTNING_ATTACK, engine.FLOW_LIGHTNING_ATTACK);
        AddListener(FLOW_CREATE_SPECIAL_LIGHTNING, engine.FLOW_CREATE_SPECIAL_LIGHTNING);
        AddListener(FLOW_OBSTACLE_START, engine.FLOW_OBSTACLE_START);
        AddListener(FLOW_BOARD_WATERWAY, engine.FLOW_BOARD_WATERWAY);
        AddListener(FLOW_BOARD_CONVEYOR_BELT_CIRCULAR, engine.FLOW_BOARD_CONVEYOR_BELT_CIRCULAR);
        AddListener(FLOW_BOARD_START, engine.FLOW_BOARD_START);
        AddListener(FLOW_OTHER_START, engine.FLOW_OTHER_START);
        AddListener(FLOW_CHECK_BLOCK_AND_OTHERS_EXECUTE, engine.FLOW_CHECK_BLOCK_AND_OTHERS_EXECUTE);
        AddListener(FLOW_CHECK_MISSION, engine.FLOW_CHECK_MISSION);
        AddListener(FLOW_CHECK_SHUFFLE, engine.FLOW_CHECK_SHUFFLE);
        AddListener(FLOW_SHUFFLE, engine.FLOW_SHUFFLE);
        AddListener(FLOW_COMPLETE, engine.FLOW_COMPLETE);
        AddListener(FLOW_END, engine.FLOW_END);
    }

    /// <summary>What runs when a step comes up.</summary>
    public delegate void GameFlow();

    /// <summary>The stage's mission has been met.</summary>
    public bool isMissionComplete { get; set; }

    /// <summary>While set, no step runs.</summary>
    public bool isPlayingFlowAnimation { get; set; }

    /// <summary>Hears every step just before it runs.</summary>
    public event Action<EGameFlow>? StepStarting;

    public void RegistSubscriber(IGameFlowSubscriber subscriber)
    {
        if (!_subscribers.Contains(subscriber))
            _subscribers.Add(subscriber);
    }

    public void RemoveSubscriber(IGameFlowSubscriber subscriber) => _subscribers.Remove(subscriber);

    /// <summary>The listeners of a step run in the order in which they were added.</summary>
    public void AddListener(EGameFlow step, GameFlow listener) => _gameFlowListeners[(int)step] += listener;

    public void RemoveListener(EGameFlow step, GameFlow listener) => _gameFlowListeners[(int)step] -= listener;

    public void ClearGameFlowListener() => Array.Clear(_gameFlowListeners);

    public void AddFlow(EGameFlow step) => _waiting |= 1UL << (int)step;

    /// <summary>Takes a waiting step back.</summary>
    public void RemoveFlow(EGameFlow step) => _waiting &= ~(1UL << (int)step);

    /// <summary>Runs the lowest waiting step, if there is one. What it adds runs in a later frame.</summary>
    public void UpdateProcess()
    {
        if (isPlayingFlowAnimation || _waiting == 0)
            return;
        var step = (EGameFlow)BitOperations.TrailingZeroCount(_waiting);
        _waiting &= _waiting - 1;
        if (step == FLOW_COMPLETE)
            _boardFlowRunner.IsStart = _otherFlowRunner.IsStart = false;
        StepStarting?.Invoke(step);

        if (_gameFlowListeners[(int)step] is { } run)
        {
            for (var i = 0; i < _subscribers.Count; i++)
                _subscribers[i].OnBeforeGameFlowExecute(step);
            LogStart(step);
            run();
            for (var i = 0; i < _subscribers.Count; i++)
                _subscribers[i].OnAfterGameFlowExecute(step);
        }
        else if (step is > FLOW_OBSTACLE_START and < FLOW_OBSTACLE_END)
        {
            LogStart(step);
            _gameEngine.ExecuteObstacleBasicAction(step);
        }
        else if (step is > FLOW_BOARD_START and < FLOW_BOARD_END)
        {
            LogStart(step);
            _gameEngine.ExecuteBoardBasicAction(step);
        }
        else if (step is > FLOW_OTHER_START and < FLOW_OTHER_END)
        {
            LogStart(step);
            _gameEngine.ExecuteOtherBasicAction(step);
        }
    }

    [System.Diagnostics.Conditional("DEBUG")]
    static void LogStart(EGameFlow step) => KzmDebug.Log($"[GameFlowController] {step} start");

    public void Clear()
    {
        ClearGameFlowListener();
        _subscribers.Clear();
    }

    // --- the objects' turn -------------------------------------------------

    /// <summary>Lists the steps of the kinds that are on the stage. The king acts twice: it clears its minions, then calls new ones.</summary>
    public void AddObstacleFlow(List<EObstacleType> kinds)
    {
        for (var step = FLOW_OBSTACLE_START + 1; step < FLOW_OBSTACLE_END; step++)
        {
            if (!kinds.Contains(FlowSteps.ObstacleOf(step)))
                continue;
            _obstacleFlowList.Add(step);
            if (step == FLOW_KING_MINION)
                _obstacleFlowList.Add(step);
        }
        AddExceptionBoardFlow();
    }

    public void AddExceptionBoardFlow()
    {
        var place = _obstacleFlowList.FindIndex(static step => step > FLOW_BOARD_CONVEYOR_BELT_CIRCULAR);
        AddExsitBoardHandler(place, addAtLast: place < 0);
    }

    public void AddExsitBoardHandler(int place, bool addAtLast)
    {
        foreach (var (kind, step) in _boardStepsAmongObstacles)
        {
            if (_gameEngine.boardLayer?.GetHandler(kind) is null)
                continue;
            _obstacleFlowList.Insert(addAtLast ? _obstacleFlowList.Count : place, step);
        }
    }

    /// <summary>Does nothing: the first of these steps comes up like the others.</summary>
    public void FlowObstacleStart() { }

    public void FlowObstacleNext()
    {
        if (_obstacleFlowList.Count == 0)
        {
            AddFlow(FLOW_BOARD_START);
            return;
        }
        AddFlow(_obstacleFlowList.Shift());
    }

    public void FlowBoardStart()
    {
        Collect(_boardFlowRunner, FLOW_BOARD_START, FLOW_BOARD_END, _gameEngine.boardLayer?.GetHandlerNames());
        _boardFlowRunner.Excute(FLOW_OTHER_START);
    }

    public void FlowOtherStart()
    {
        Collect(_otherFlowRunner, FLOW_OTHER_START, FLOW_OTHER_END, _gameEngine.OthersLayer?.GetHandlerNames());
        _otherFlowRunner.Excute(FLOW_CHECK_BLOCK_AND_OTHERS_EXECUTE);
    }

    /// <summary>Gives a runner the steps between two marks whose handlers are present, once a turn.</summary>
    static void Collect(AutoFlowRunner runner, EGameFlow start, EGameFlow end, IReadOnlyCollection<string>? present)
    {
        if (runner.IsStart)
            return;
        runner.IsStart = true;
        for (var step = start + 1; step < end; step++)
            if (present?.Contains(step.ToString()) == true)
                runner.AddFlow(step);
    }

    /// <summary>Hands out its steps one at a time, and then the step that follows them.</summary>
    sealed class AutoFlowRunner(GameFlowController controller)
    {
        readonly Queue<EGameFlow> _flowQueue = [];

        /// <summary>This turn's steps have been collected.</summary>
        public bool IsStart { get; set; }

        public void AddFlow(EGameFlow step) => _flowQueue.Enqueue(step);

        public void Excute(EGameFlow next) => controller.AddFlow(_flowQueue.TryDequeue(out var step) ? step : next);
    }
}
