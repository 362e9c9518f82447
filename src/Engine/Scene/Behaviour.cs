using System.Collections;

namespace Engine;

/// <summary>What a scene object does. Override what is needed; only behaviours that override a frame call are asked each frame.</summary>
public abstract class Behaviour
{
    bool _enabled = true;
    internal bool IsCreated,
        IsListening,
        HasStarted;

    public SceneObject Object { get; internal set; } = null!;
    public string Name
    {
        get => Object.Name;
        set => Object.Name = value;
    }

    /// <summary>False once the object is being destroyed.</summary>
    public bool IsAlive => Object is { IsDestroyed: false };
    public bool IsActiveAndEnabled => IsCreated && _enabled && Object.IsActive;

    /// <summary>Switches the frame calls; the object itself stays.</summary>
    public bool IsEnabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            SyncListening();
        }
    }

    /// <summary>The object exists and its layout fields are filled; comes at once, or when the object first becomes active.</summary>
    protected internal virtual void OnCreate() { }

    protected internal virtual void OnEnable() { }

    /// <summary>Just before the first frame.</summary>
    protected internal virtual void OnStart() { }

    protected internal virtual void OnFrame() { }

    protected internal virtual void OnLateFrame() { }

    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>The window was minimised (true) or is back (false).</summary>
    protected internal virtual void OnAway(bool away) { }

    protected internal virtual void OnQuit() { }

    /// <summary>Starts a sequence; its first part runs inside this call. It ends with the object, or when the object is switched off.</summary>
    public Step Run(IEnumerator sequence) => StepRunner.Start(this, sequence);

    public void StopSteps() => StepRunner.StopAll(this);

    public T? Get<T>()
        where T : class => Object.Get<T>();

    public T? GetInChildren<T>()
        where T : class => Object.GetInChildren<T>();

    public T? GetInParents<T>()
        where T : class => Object.GetInParents<T>();

    internal void SyncListening()
    {
        var listen = IsActiveAndEnabled && !Object.IsDestroyed;
        if (listen == IsListening)
            return;
        IsListening = listen;
        SceneObject.Revision++;
        if (listen)
            FrameList.Add(this);
        else
            FrameList.Remove(this);
        try
        {
            if (listen)
                OnEnable();
            else
                OnDisable();
        }
        catch (Exception error)
        {
            Log.Exception(error, $"{GetType().Name} failed as it was switched {(listen ? "on" : "off")}");
        }
    }
}
