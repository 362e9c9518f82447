namespace Zemvora2;

/// <summary>An obstacle that plays the label named like its state, and tells its handler when that has ended.</summary>
public abstract class StateObstacle<TView, TState> : AnimatedObstacle
    where TView : StateObstacle<TView, TState>
    where TState : struct, Enum
{
    TState state;

    public TState State
    {
        get => state;
        set => SetState(value);
    }

    /// <summary>Labels that loop never raise it.</summary>
    public Action<TView>? AnimationCompleteEvent { get; set; }

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        dragon_bone_object!.AddEventListener(DBEvent.COMPLETE, OnDragonBoneEvent);
    }

    /// <summary>Without a skeleton the end is reported at once.</summary>
    public void SetState(TState next)
    {
        state = next;
        if (dragon_bone_object is null)
            AnimationCompleteEvent?.Invoke((TView)this);
        else
            dragon_bone_object.GotoAndPlay(next.ToString().ToLowerInvariant());
    }

    void OnDragonBoneEvent(string type, Figure figure)
    {
        if (!figure.IsPlaying)
            AnimationCompleteEvent?.Invoke((TView)this);
    }
}
