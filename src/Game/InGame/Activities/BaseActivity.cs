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

    public void Start()
    {
        if (state == ActivityState.None)
            NextState();
    }

    public void NextState()
    {
        if (state == ActivityState.End)
            return;
        state++;
        switch (state)
        {
            case ActivityState.WaitForStartDirection:
                OnWaitForStartDirection();
                break;
            case ActivityState.Running:
                if (OnRunning())
                    NextState();
                break;
            case ActivityState.WaitForEndDirection:
                OnWaitForEndDirection();
                break;
            default:
                OnEnd();
                break;
        }
    }

    /// <summary>True when the work is done at once; otherwise the activity calls <see cref="NextState"/> when it is.</summary>
    protected abstract bool OnRunning();

    protected virtual void OnWaitForStartDirection() => NextState();

    protected virtual void OnWaitForEndDirection() => NextState();

    protected virtual void OnEnd() => OnComplete?.Invoke(this);
}
