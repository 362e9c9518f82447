namespace Zemvora2.InGame;

public enum ActivityState
{
    None = 0,
    WaitForStartDirection = 1,
    Running = 2,
    WaitForEndDirection = 3,
    End = 4,
}

/// <summary>One thing that an object of the board does: a move, a fade, or the change of its cell. It runs once.</summary>
public abstract class BaseActivity
{
    readonly Dictionary<ActivityState, Action> _steps = [];
    ActivityState state;

    protected TileObject? actor;

    /// <summary>Its chain in a <see cref="GroupChainActivity"/>.</summary>
    public int GroupID { get; set; }

    public Action<BaseActivity>? OnComplete { get; set; }

    /// <summary>Called in each frame of a curved move.</summary>
    public Action<BaseActivity>? OnUpdate { get; set; }

    /// <summary>The scene object of its actor, for the kinds that can't do without one.</summary>
    protected SceneObject Body => actor!.Object;

    public virtual void SetObject(TileObject? actor) => this.actor = actor;

    public TileObject? GetActor() => actor;

    public bool IsCurrentState(ActivityState asked) => state == asked;

    /// <summary>Gives each state its step.</summary>
    public void Init()
    {
        _steps[ActivityState.WaitForStartDirection] = OnWaitForStartDirection;
        _steps[ActivityState.Running] = Work;
        _steps[ActivityState.WaitForEndDirection] = OnWaitForEndDirection;
        _steps[ActivityState.End] = OnEnd;
    }

    public void Start()
    {
        if (state != ActivityState.None)
            return;
        Init();
        NextState();
    }

    /// <summary>Enters the next state and takes its step at once.</summary>
    public void NextState()
    {
        if (state == ActivityState.End)
            return;
        state++;
        _steps.GetValueOrDefault(state)?.Invoke();
    }

    void Work()
    {
        if (OnRunning())
            NextState();
    }

    /// <summary>True when the work is done at once; otherwise the activity calls <see cref="NextState"/> when it is.</summary>
    protected abstract bool OnRunning();

    protected virtual void OnWaitForStartDirection() => NextState();

    protected virtual void OnWaitForEndDirection() => NextState();

    protected virtual void OnEnd() => OnComplete?.Invoke(this);
}
