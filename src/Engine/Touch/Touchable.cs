using System.Numerics;

namespace Engine;

/// <summary>A touch as a control sees it: where it is in the control's own space, and how far it went since the last frame.</summary>
public readonly record struct Touch(Vector2 Place, Vector2 Way, bool IsInside);

/// <summary>
/// Takes the touches on its object's rectangle. The nearest one above what was hit gets a press and all that follows,
/// until the touch turns into a drag for which another one, further up, has waited.
/// </summary>
public abstract class Touchable : Behaviour
{
    /// <summary>A group above it has switched its controls off, as a popup does while it opens and closes.</summary>
    public bool IsLocked
    {
        get
        {
            for (var at = Object; at is not null; at = at.Parent)
                if (at.Get<CanvasGroup>() is { IsInteractable: false })
                    return true;
            return false;
        }
    }

    /// <summary>Moves that begin on it or on its children belong to it.</summary>
    protected internal virtual bool WantsDrag => false;

    /// <summary>It glides: the next press stops it, whichever of its children lies under the finger.</summary>
    protected internal virtual bool WantsPress => false;

    protected internal virtual void OnTouchDown(Touch touch) { }

    /// <summary>The pressed touch came back onto it or left it.</summary>
    protected internal virtual void OnTouchEnter(Touch touch) { }

    protected internal virtual void OnTouchExit(Touch touch) { }

    /// <summary>The end of the press, wherever it is, and also when a drag takes it away.</summary>
    protected internal virtual void OnTouchUp(Touch touch) { }

    /// <summary>Went down and up on it.</summary>
    protected internal virtual void OnClick() { }

    /// <summary>Its press was taken away by a drag, which has ended above it.</summary>
    protected internal virtual void OnDrop() { }

    protected internal virtual void OnDragStart(Touch touch) { }

    protected internal virtual void OnDrag(Touch touch) { }

    protected internal virtual void OnDragEnd(Touch touch) { }

    /// <summary>The mouse wheel turned above it; false: not for it.</summary>
    protected internal virtual bool OnWheel(Vector2 notches) => false;
}

/// <summary>Makes any object hear touches: <c>item.Touch().Clicked += …</c></summary>
public sealed class TouchArea : Touchable
{
    public event Action<Touch>? Pressed,
        Released,
        Entered,
        Left,
        Dragged;
    public event Action? Clicked;

    protected internal override bool WantsDrag => Dragged is not null;

    protected internal override void OnTouchDown(Touch touch) => Pressed?.Invoke(touch);

    protected internal override void OnTouchUp(Touch touch) => Released?.Invoke(touch);

    protected internal override void OnTouchEnter(Touch touch) => Entered?.Invoke(touch);

    protected internal override void OnTouchExit(Touch touch) => Left?.Invoke(touch);

    protected internal override void OnDrag(Touch touch) => Dragged?.Invoke(touch);

    protected internal override void OnClick() => Clicked?.Invoke();
}

public static class TouchAreas
{
    public static TouchArea Touch(this SceneObject item) => item.GetOrAdd<TouchArea>();
}
