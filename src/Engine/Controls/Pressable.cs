using System.Numerics;

namespace Engine;

/// <summary>Hears the buttons and toggles below it; the nearest one above a control takes the event.</summary>
public interface IClickListener
{
    void OnButtonEvent(Button button);
    void OnToggleEvent(Toggle toggle);
}

/// <summary>What buttons and toggles share: it gives way under the finger, sounds, and turns grey when it is deaf.</summary>
public abstract class Pressable : Touchable
{
    const double ScaleSeconds = 0.1;

    bool _isInteractable = true,
        _isPressed,
        _isLow;
    Vector2 _restScale = Vector2.One;
    Tween? _scaling;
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

    /// <summary>How large it grows while it is held down; 1 for those with a picture of their own for it.</summary>
    [Word("grows")]
    public float Grows { get; set; } = 1;

    /// <summary>The picture while it is deaf; none: its own in grey.</summary>
    [Word("disabled")]
    public Sprite? DisabledSprite { get; set; }

    [Word("disabledOutline")]
    public Color? DisabledOutline { get; set; }

    /// <summary>"clip@group", heard at a click.</summary>
    [Word("sound")]
    public string Sound { get; set; } = "";

    /// <summary>Takes the events instead of the view above: a copy in another place can report to the original's view.</summary>
    public IClickListener? Listener { get; set; }

    protected IClickListener? Hearer => Listener ?? GetInParents<IClickListener>();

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
        if (_scaling is null or { IsDone: true })
            _restScale = Object.Scale;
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
        if (Grows != 1)
        {
            _scaling?.Kill();
            _scaling = Object.ScaleTo(isLow ? _restScale * Grows : _restScale, ScaleSeconds).RealTime();
        }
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
