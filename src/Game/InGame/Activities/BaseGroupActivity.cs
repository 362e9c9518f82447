namespace Zemvora2.InGame;

public interface IBaseGroupActivity
{
    void AddActor(TileObject? actor, BaseActivity activity);
    void StartAction();
    IEnumerator WaitForAction();
    void Clear();
}

/// <summary>The activities of one movement on the board: a handler fills it, starts it and waits for it.</summary>
public abstract class BaseGroupActivity : IBaseGroupActivity
{
    protected bool isComplete;

    public int CompleteActionCount { get; protected set; }

    /// <summary>Called when the last activity has ended. Setting it makes the group incomplete again.</summary>
    public Action? OnCompleteAllAction
    {
        get;
        set
        {
            field = value;
            isComplete = false;
        }
    }

    protected abstract int TotalCount { get; }

    public virtual void AddActor(TileObject? actor, BaseActivity activity)
    {
        activity.SetObject(actor);
        activity.OnComplete = ActionComplete;
    }

    /// <summary>Only a chain can take more than the first.</summary>
    public virtual void AddActor(TileObject? actor, BaseActivity?[] activities)
    {
        if (activities is [{ } first, ..])
            AddActor(actor, first);
    }

    public abstract void StartAction();

    public IEnumerator WaitForAction()
    {
        while (!isComplete)
            yield return null;
    }

    /// <summary>Starts the group, waits for it and clears it.</summary>
    public IEnumerator Co_Play()
    {
        StartAction();
        yield return WaitForAction();
        Clear();
    }

    public virtual void Clear()
    {
        CompleteActionCount = 0;
        isComplete = false;
    }

    protected virtual void ActionComplete(BaseActivity activity)
    {
        CompleteActionCount++;
        if (CompleteActionCount < TotalCount)
            return;
        OnCompleteAllAction?.Invoke();
        isComplete = true;
    }
}
