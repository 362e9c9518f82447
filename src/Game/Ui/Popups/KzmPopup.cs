using Zemvora2;

namespace KzmPopupManager;

/// <summary>
/// A popup. Only a popup stack creates one, through <c>Show</c>; it grows into view, works, shrinks away, and then its closed
/// callback gets the table of parameters with which it was opened and into which it wrote its results.
/// </summary>
public abstract class KzmPopup : Behaviour, IAssignable, IKzmClickEventable, ILayoutFrame
{
    public delegate void Callback(Hashtable param);

    public sealed record SoundData(string clipName, string groupName);

    const double OpenSeconds = 0.5,
        CloseSeconds = 0.3;

    SceneObject _bg = null!,
        _dimmed = null!;
    Image _dimmedImage = null!;
    CanvasGroup _dimmedGroup = null!;
    CanvasGroup? _canvasGroup;
    Tween? _openTween;
    bool _animating = true,
        _isShown;

    protected Callback? _callback;
    protected Hashtable _param = [];

    /// <summary>Wants a dark layer behind itself.</summary>
    [Word("dimmed")]
    public bool isDimmed { get; set; } = true;

    [Word("dimmedAlpha")]
    public float dimmedAlpha { get; set; } = 225 / 255f;

    /// <summary>How many sorting orders it claims above the popup below it.</summary>
    [Word("sortingDepth")]
    public int usableSortingLayerDepth { get; set; } = 50;

    /// <summary>"clip@group"; empty for none.</summary>
    [Word("openSound")]
    public string openSound { get; set; } = "popup@ui";

    [Word("closeSound")]
    public string closeSound { get; set; } = "";

    public Canvas canvas { get; private set; } = null!;
    public int sortingOrder
    {
        get => canvas.SortingOrder;
        set => canvas.SortingOrder = value;
    }
    public Camera? viewCamera
    {
        get => canvas.Camera;
        set => canvas.Camera = value;
    }
    public bool isOpend { get; private set; }
    public bool isClosed { get; private set; }

    /// <summary>It has grown to its size and does not yet close.</summary>
    public bool TakesInput => isOpend && !_animating;

    /// <summary>False while the popup must not be dismissed by the back key.</summary>
    public bool isBackButtonUsable { get; set; } = true;
    public KzmPopupManager? popupManager { get; set; }

    /// <summary>How much of its dark layer shows, from 0 to 1. The layer's picture keeps its own alpha.</summary>
    internal float Darkness
    {
        set => _dimmedGroup.Alpha = value;
    }

    /// <summary>Its place in the order in which the stack made its popups.</summary>
    internal int Number { get; set; }

    /// <summary>The latest popup that goes along when this one closes. What comes afterwards, such as the reason, stays.</summary>
    internal int? LastToTakeAlong { get; set; }

    // --- hooks -----------------------------------------------------------

    /// <summary>The popup is about to show: fill its parts here.</summary>
    protected virtual void PrevOpen() { }

    /// <summary>The popup is open and takes input.</summary>
    protected virtual void PostOpen() { }

    protected virtual void PrevClose() { }

    /// <summary>The popup is gone from sight, not yet from its stack.</summary>
    protected virtual void PostClose() { }

    /// <summary>Another popup of the stack comes above this one.</summary>
    public virtual void OnOtherPopupCreating() { }

    public virtual void OnOtherPopupDestorying() { }

    public virtual void OnButtonEvent(Button button) { }

    public virtual void OnToggleEvent(Toggle toggle) { }

    /// <summary>Hears that the open or close sound has started. It plays nothing: that is <see cref="SoundManager"/>'s work.</summary>
    public virtual void PlaySound(string inClip, string inGroup) { }

    // --- life ------------------------------------------------------------

    void ILayoutFrame.Surround(SceneObject root)
    {
        root.AddRect().Size = Camera.Frame;
        canvas = root.Add(new Canvas());
        _dimmed = new SceneObject("Dimmed", root);
        _dimmed.AddRect().Fill();
        _dimmedGroup = _dimmed.Add(new CanvasGroup());
        _dimmedImage = _dimmed.Add(new Image { Color = Color.Parse("#07202E00"), TakesTouches = true });
    }

    protected override void OnCreate()
    {
        _bg = Object.Find("Background")!;
        _canvasGroup = _bg.Get<CanvasGroup>();
        _dimmed.SetActive(isDimmed);
    }

    /// <summary>Called by the stack when the popup has been filled.</summary>
    public void Open(Callback? callback, Hashtable? param, bool inIsEnableOpenAnimation)
    {
        if (isOpend)
            return;
        if (isClosed)
        {
            callback?.Invoke(param ?? []); // closed before it could open: whoever waits must still hear of it
            return;
        }
        if (_canvasGroup is null)
        {
            Log.Error($"[KzmPopup.Open] Do not found _canvasGroup. popup:{Name}");
            return;
        }
        isOpend = true;
        _canvasGroup.IsInteractable = false;
        _callback = callback;
        _param = param ?? [];
        PrevOpen();
        if (isClosed)
            return; // some find nothing to show
        _isShown = true;
        Layout.Arrange(Object);
        SoundManager.Instance.PlayWithClipAtGroup(openSound);
        _bg.SetScale(inIsEnableOpenAnimation ? 0 : 1);
        if (inIsEnableOpenAnimation)
            _openTween = _bg.ScaleTo(1, OpenSeconds).Ease(Eases.OutBack).RealTime().OnDone(FinishOpen);
        else
            FinishOpen();
        popupManager?.FadeDark(inIsEnableOpenAnimation);
        PlaySound(openSound);
    }

    void FinishOpen()
    {
        LastOpen();
        Broker.Publish(new Message(GetType(), _param, EState.OPENED));
    }

    protected virtual void LastOpen()
    {
        _canvasGroup!.IsInteractable = true;
        PostOpen();
        _animating = isClosed;
        KzmVYQAnalytics.SendSelectContent(GetType().Name, "");
    }

    public void Close(bool isCallbackEnabled = true, bool isAnimationEnabled = true, bool isCanceledNext = false)
    {
        if (isClosed)
            return;
        BeginClose(isCallbackEnabled);
        if (isAnimationEnabled)
            _bg.ScaleTo(0, _isShown ? CloseSeconds : 0).Ease(Eases.InBack).RealTime().OnDone(LastClose);
        else
            LastClose();
        PlaySound(closeSound);
    }

    protected void BeginClose(bool isCallbackEnabled)
    {
        isClosed = _animating = true;
        LastToTakeAlong ??= popupManager?.topPopup?.Number;
        _openTween?.Kill(); // or it would switch the popup on again while it closes
        _canvasGroup?.IsInteractable = false;
        if (!isCallbackEnabled)
            _callback = null;
        popupManager?.FadeDark();
        SoundManager.Instance.PlayWithClipAtGroup(closeSound);
        PrevClose();
    }

    void LastClose()
    {
        PostClose();
        popupManager?.Remove(this, false);
        FinishClose();
    }

    protected void FinishClose()
    {
        _callback?.Invoke(_param);
        Broker.Publish(new Message(GetType(), _param, EState.CLOSED));
    }

    /// <summary>What the back key and the close button do.</summary>
    public virtual void Exit() => Close();

    /// <summary>True when the popup took the key; not while it opens, closes or has the key switched off.</summary>
    public virtual bool OnCloseBackButton()
    {
        if (!isBackButtonUsable || !TakesInput)
            return false;
        Exit();
        return true;
    }

    public virtual void ShowDimmed() => _dimmedImage.Alpha = dimmedAlpha;

    public void HideDimmed() => _dimmedImage.Alpha = 0;

    public void PlaySound(string clipNameAtGroupName)
    {
        if (clipNameAtGroupName.Split('@') is [{ Length: > 0 } clip, { Length: > 0 } group])
            PlaySound(clip, group);
    }
}
