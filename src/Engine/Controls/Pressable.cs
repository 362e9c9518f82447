using System.Numerics;

namespace Engine;

/// <summary>Hears the buttons and toggles below it; the nearest one above a control takes the event.</summary>
public interface IKzmClickEventable
{
    void OnButtonEvent(Button button);
    void OnToggleEvent(Toggle toggle);
}

/// <summary>What buttons and toggles share: it gives way under the finger and turns grey when it is deaf.</summary>
public abstract class Pressable : Touchable
{
    bool _isInteractable = true,
        _isPressed,
        _isLow;
    Sprite? _ownSprite,
        _shownSprite;
    Color? _ownOutline;

    /// <summary>False: grey and deaf.</summary>
    [Word("interactable")]
    public bool IsInteractable
    {
        get => _isInteractable;
        set
        {
            _isInteractable = value;
            Refresh();
        }
    }

    /// <summary>The picture while it is held down.</summary>
    [Word("pressed")]
    public Sprite? PressedSprite { get; set; }

    /// <summary>How far text and icons sink with the pressed picture.</summary>
    [Word("sinks")]
    public float Sinks { get; set; }

    /// <summary>The picture while it is deaf; none: its own in grey.</summary>
    [Word("disabled")]
    public Sprite? DisabledSprite { get; set; }

    [Word("disabledOutline")]
    public Color? DisabledOutline { get; set; }

    /// <summary>A finger went down on it.</summary>
    public event Action? PressBegan;

    /// <summary>True while the finger that pressed it is on it, false when it slides off or lifts.</summary>
    public event Action<bool>? Pushed;

    /// <summary>The player used it; comes before whatever that does.</summary>
    public event Action? Used;

    protected void ReportUse() => Used?.Invoke();

    /// <summary>Takes the events instead of the view above: a copy in another place can report to the view of its model.</summary>
    public IKzmClickEventable? Listener { get; set; }

    protected IKzmClickEventable? Hearer => Listener ?? GetInParents<IKzmClickEventable>();

    /// <summary>The picture at rest, if it isn't the image's own.</summary>
    protected virtual Sprite? StateSprite => null;

    protected internal override void OnCreate() => Refresh();

    protected internal override void OnDisable()
    {
        if (_isPressed)
            Release();
    }

    protected internal override void OnTouchDown(Touch touch)
    {
        if (!IsInteractable)
            return;
        _isPressed = true;
        PressBegan?.Invoke();
        Push(true);
    }

    protected internal override void OnTouchEnter(Touch touch)
    {
        if (_isPressed)
            Push(true);
    }

    protected internal override void OnTouchExit(Touch touch)
    {
        if (_isPressed)
            Push(false);
    }

    protected internal override void OnTouchUp(Touch touch)
    {
        if (_isPressed)
            Release();
    }

    void Release()
    {
        Push(false);
        _isPressed = false;
    }

    void Push(bool isLow)
    {
        if (_isLow == isLow)
            return;
        _isLow = isLow;
        Refresh();
        Pushed?.Invoke(isLow);
        if (Sinks == 0)
            return;
        var way = new Vector2(0, isLow ? -Sinks : Sinks);
        foreach (var child in Object.ChildList)
            child.Position2 += way;
        if (Get<Label>() is { } label)
            label.Inset += new Vector4(0, -way.Y, 0, way.Y);
    }

    /// <summary>Gives picture and letters the look of its state.</summary>
    protected void Refresh()
    {
        if (!IsCreated)
            return;
        if (Get<Image>() is { } image)
        {
            // A picture that the code gave it meanwhile is its own from now on.
            if (_shownSprite is null || image.Sprite != _shownSprite)
                _ownSprite = image.Sprite;
            image.Sprite = _shownSprite =
                !IsInteractable && DisabledSprite is not null ? DisabledSprite
                : _isLow && PressedSprite is not null ? PressedSprite
                : StateSprite ?? _ownSprite;
            image.IsGrey = !IsInteractable && DisabledSprite is null;
        }
        if (DisabledOutline is { } grey && Get<Label>() is { } label)
        {
            if (label.OutlineColor != grey)
                _ownOutline = label.OutlineColor;
            label.OutlineColor = IsInteractable ? _ownOutline ?? label.OutlineColor : grey;
        }
    }
}
