using Zemvora2;

namespace KzmPopupManager;

/// <summary>Names the address of a popup's layout. Those under "LocalPopup/" are needed before any download.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PopupAttribute(string address) : Attribute
{
    public string address { get; } = address;
}

/// <summary>
/// A popup. Only a popup stack creates one, through <c>Show</c>; it grows into view, works, shrinks away, and then its closed
/// callback gets the table of parameters with which it was opened and into which it wrote its results.
/// </summary>
public abstract class KzmPopup : Behaviour, IClickListener, ILayoutFrame
{
    public delegate void Callback(Hashtable param);

    protected Hashtable _param = [];

    /// <summary>False while the popup must not be dismissed by the back key.</summary>
    public bool isBackButtonUsable { get; set; } = true;
    public bool isClosed { get; private set; }

    /// <summary>The popup is about to show: fill its parts here.</summary>
    protected virtual void PrevOpen() { }
    /// <summary>The popup is open and takes input.</summary>
    protected virtual void PostOpen() { }
    protected virtual void PrevClose() { }
    /// <summary>The popup is gone from sight, not yet from its stack.</summary>
    protected virtual void PostClose() { }

    public void Close(bool isCallbackEnabled = true, bool isAnimationEnabled = true, bool isCanceledNext = false) => throw new NotImplementedException();
    /// <summary>What the back key and the close button do.</summary>
    public virtual void Exit() => Close();
    public virtual bool OnCloseBackButton() => throw new NotImplementedException();

    public virtual void OnButtonEvent(Button button) { }
    public virtual void OnToggleEvent(Toggle toggle) { }

    void ILayoutFrame.Surround(SceneObject root) => throw new NotImplementedException();
}
