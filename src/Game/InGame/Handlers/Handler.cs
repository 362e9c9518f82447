using Zemvora2.InGame.Layer;

namespace Zemvora2.InGame;

/// <summary>
/// Acts for all objects of one kind. A layer starts it when the turn reaches the kind's step; it runs one or more processes
/// and, when the last has ended, hands back the step that follows.
/// </summary>
public abstract class Handler
{
    public enum EProcessResult
    {
        No,
        Yes,
        YesButSelfProcess,
    }

    public enum ESubscribeType
    {
        Before,
        After,
    }

    Action<EGameFlow>? _flowCompleteCallback;
    int _processCompleteCount;

    /// <summary>Processes started in this cycle; a kind's <see cref="RunFlow"/> raises it for each.</summary>
    protected int PROCESS_COUNT;

    /// <summary>The flow has completed in this cycle.</summary>
    protected bool alreadyWorked;

    public bool IsRunning { get; private set; }

    /// <summary>What the run was started with; none without arguments.</summary>
    public object[]? Params { get; set; }

    /// <summary>The layer that owns it and runs its sequences.</summary>
    public Behaviour Parent { get; set; } = null!;
    public GameEngine GameEngine { get; set; } = null!;

    /// <summary>The step that follows its run.</summary>
    public EGameFlow NextFlow { get; set; } = EGameFlow.FLOW_CHECK_MATCH;

    public BoardLayer? LayerBoard => GameEngine?.boardLayer;
    public BlockBoard? LayerBlock => GameEngine?.blockBoard;
    public ObstacleLayer? LayerObstacle => GameEngine?.obstacleLayer;
    public OthersLayer? LayerOthers => GameEngine?.OthersLayer;
    public StageDataManager? StageData => GameEngine?.StageData;

    /// <summary>The kind's work: at once, or by processes.</summary>
    protected virtual void RunFlow() { }

    protected virtual IEnumerator Co_Running(object[] args)
    {
        yield return null;
    }

    protected virtual void FlowComleteFunction() { }

    /// <summary>Whether the kind has anything on the board to act on.</summary>
    public abstract bool IsExist();

    public virtual bool CheckFlowToStart() => IsExist() && !alreadyWorked;

    public virtual void Dispose() { }

    /// <summary>Whether it wants to run before or after a step of the turn.</summary>
    public virtual EProcessResult IsProcess(EGameFlow flow, ESubscribeType type) => EProcessResult.No;

    public virtual void Reset()
    {
        alreadyWorked = IsRunning = false;
        _flowCompleteCallback = null;
        PROCESS_COUNT = _processCompleteCount = 0;
    }

    /// <summary>Starts the kind's run; a kind that has nothing to do answers at once.</summary>
    public void StartFlow(Action<EGameFlow>? callback, bool inForceStart, params object[] args)
    {
        if (!CheckFlowToStart() && !inForceStart)
        {
            callback?.Invoke(NextFlow);
            return;
        }
        _flowCompleteCallback = callback;
        Params = args.Length > 0 ? [.. args] : null;
        RunFlow();
    }

    public void StartCoroutineFlow(params object[] args) => GameEngine.RunTurn(Co_Process(args), Parent);

    IEnumerator Co_Process(object[] args)
    {
        IsRunning = true;
        yield return Parent.Run(Co_Running(args));
        CheckFlowComplete(false);
        IsRunning = false;
    }

    /// <summary>Runs sequences side by side, to the end of the last.</summary>
    protected IEnumerator Co_Together(IEnumerable<IEnumerator> sequences)
    {
        foreach (var step in sequences.Select(sequence => GameEngine.RunTurn(sequence, Parent)).ToList())
            yield return step;
    }

    /// <summary>Counts the end of one process; the last one ends the run.</summary>
    public void CheckFlowComplete(bool inForceComplete)
    {
        if (alreadyWorked)
            return;
        _processCompleteCount++;
        if (_processCompleteCount < PROCESS_COUNT && !inForceComplete)
            return;
        alreadyWorked = true;
        FlowComleteFunction();
        _flowCompleteCallback?.Invoke(NextFlow);
    }
}
