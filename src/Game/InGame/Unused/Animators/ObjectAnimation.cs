namespace Zemvora2;

/// <summary>
/// Turns the state of a board object into a state of its figure, which is called like the class. It holds no rules:
/// its owner says what to show and hears of the moments that the animations mark with the names of its operations.
/// </summary>
public abstract class ObjectAnimation : ClipListener
{
    /// <summary>No table has this group, so these sounds are silent.</summary>
    protected const string Sounds = "sfx_ingame";

    protected Action? _callback;

    /// <summary>False, and the callback isn't kept, when there is no figure.</summary>
    protected bool Play(string state, Action? callback = null)
    {
        if (Animator is not { } figure)
            return false;
        _callback = callback;
        figure.Play(state);
        return true;
    }

    protected void CallBackOnce()
    {
        var callback = _callback;
        _callback = null;
        callback?.Invoke();
    }

    /// <summary>Tells the owner and takes its object away.</summary>
    protected void Remove(SceneObject? parent)
    {
        if (!parent.Exists())
            return;
        CallBackOnce();
        parent.SetParent(null);
        parent.Destroy();
    }

    /// <summary>The operation that a marked moment asks for.</summary>
    protected virtual Action? OperationOf(string moment) => null;

    protected sealed override void OnClipEvent(string name) => OperationOf(name)?.Invoke();
}
