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
    readonly Action?[] _gameFlowListeners = new Action?[(int)COUNT];
    readonly List<IGameFlowSubscriber> _subscribers = [];
    readonly List<EGameFlow> _obstacleFlowList = [];
    readonly AutoFlowRunner _boardFlowRunner,
        _otherFlowRunner;
    ulong _waiting; // one bit for each step

    public GameFlowController(GameEngine engine)
    {
        _gameEngine = engine;
        _boardFlowRunner = new(this, FLOW_BOARD_START, FLOW_BOARD_END, FLOW_OTHER_START);
        _otherFlowRunner = new(this, FLOW_OTHER_START, FLOW_OTHER_END, FLOW_CHECK_BLOCK_AND_OTHERS_EXECUTE);
        foreach (var (step, run) in engine.FlowOperations)
            _gameFlowListeners[(int)step] = run;
    }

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
            run();
            for (var i = 0; i < _subscribers.Count; i++)
                _subscribers[i].OnAfterGameFlowExecute(step);
        }
        else if (step is > FLOW_OBSTACLE_START and < FLOW_OBSTACLE_END)
            _gameEngine.ExecuteObstacleBasicAction(step);
        else if (step is > FLOW_BOARD_START and < FLOW_BOARD_END)
            _gameEngine.ExecuteBoardBasicAction(step);
        else if (step is > FLOW_OTHER_START and < FLOW_OTHER_END)
            _gameEngine.ExecuteOtherBasicAction(step);
    }

    public void Clear()
    {
        Array.Clear(_gameFlowListeners);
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

    void AddExceptionBoardFlow()
    {
        var place = _obstacleFlowList.FindIndex(static step => step > FLOW_BOARD_CONVEYOR_BELT_CIRCULAR);
        foreach (var (kind, step) in _boardStepsAmongObstacles)
        {
            if (_gameEngine.boardLayer?.GetHandler(kind) is null)
                continue;
            _obstacleFlowList.Insert(place < 0 ? _obstacleFlowList.Count : place, step);
        }
    }

    public void FlowObstacleNext()
    {
        if (_obstacleFlowList.Count == 0)
        {
            AddFlow(FLOW_BOARD_START);
            return;
        }
        AddFlow(_obstacleFlowList.Shift());
    }

    public void FlowBoardStart() => _boardFlowRunner.Next(_gameEngine.boardLayer?.GetHandlerNames());

    public void FlowOtherStart() => _otherFlowRunner.Next(_gameEngine.OthersLayer?.GetHandlerNames());

    /// <summary>Hands out the steps between two marks, each once a turn, and then the step that follows them.</summary>
    sealed class AutoFlowRunner(GameFlowController controller, EGameFlow start, EGameFlow end, EGameFlow next)
    {
        readonly Queue<EGameFlow> _flowQueue = [];

        /// <summary>This turn's steps have been collected.</summary>
        public bool IsStart { get; set; }

        public void Next(IReadOnlyCollection<string>? present)
        {
            if (!IsStart)
            {
                IsStart = true;
                for (var step = start + 1; step < end; step++)
                    if (present?.Contains(step.ToString()) == true)
                        _flowQueue.Enqueue(step);
            }
            controller.AddFlow(_flowQueue.TryDequeue(out var waiting) ? waiting : next);
        }
    }
}
