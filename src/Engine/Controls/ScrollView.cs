using System.Numerics;

namespace Engine;

public enum Movement
{
    Elastic,
    Clamped,
}

/// <summary>Shows a part of a larger content, which follows the finger and the wheel, along one axis.</summary>
[Control("Scroll", Prefix = "SR")]
public sealed class ScrollView : Touchable, ILayoutParent
{
    /// <summary>What is left of the speed after a second.</summary>
    const float Glide = 0.135f;

    /// <summary>How fast it comes back from beyond its end; more is faster.</summary>
    const float Pull = 12;
    const float WheelStep = 90,
        RestSpeed = 8;

    /// <summary>A list that is slower looks still: a tap on a cell means the cell.</summary>
    const float VisibleSpeed = 80;

    SceneObject? _viewport,
        _content;
    float _speed;
    bool _isDragged;

    /// <summary>Else up and down.</summary>
    [Word("sideways")]
    public bool IsHorizontal
    {
        get;
        set
        {
            field = value;
            if (_content is not null)
                Attach(_content.Rect!);
        }
    }

    [Word("movement")]
    public Movement Movement { get; set; }

    [Word("inertia")]
    public bool HasInertia { get; set; } = true;

    /// <summary>False: it can't be moved by hand.</summary>
    public bool CanScroll { get; set; } = true;

    /// <summary>The content is as large as what lies in it; else whoever fills it says how large it is.</summary>
    public bool FitsContent { get; set; } = true;
    public event Action? Moved;

    /// <summary>A finger came down on it (true) or left it (false).</summary>
    public event Action<bool>? Touched;

    /// <summary>The player moved it, by finger or wheel.</summary>
    public event Action? Steered;

    public SceneObject Viewport => _viewport ?? Make().Viewport;
    public SceneObject Content => _content ?? Make().Content;
    public bool IsMoving => _isDragged || _speed != 0;

    (SceneObject Viewport, SceneObject Content) Make()
    {
        _viewport = new SceneObject("Viewport", Object);
        _viewport.AddRect().Fill();
        _viewport.Add(new Mask());
        _content = new SceneObject("Content", _viewport);
        Attach(_content.AddRect());
        return (_viewport, _content);
    }

    /// <summary>The content is as wide as the view, or as high, and starts at its upper left corner.</summary>
    void Attach(Rect content)
    {
        (content.AnchorMin, content.AnchorMax) = IsHorizontal
            ? (Vector2.Zero, Vector2.UnitY)
            : (Vector2.UnitY, Vector2.One);
        content.Pivot = new(0, 1);
        content.SizeDelta = content.Anchored = Vector2.Zero;
    }

    float ViewSize => Along(Viewport.Rect!.Size);

    float Along(Vector2 size) => IsHorizontal ? size.X : size.Y;

    public float ContentSize
    {
        get => Along(Content.Rect!.Size);
        set
        {
            if (IsHorizontal)
                Content.Rect!.Width = value;
            else
                Content.Rect!.Height = value;
        }
    }

    /// <summary>How far it can go.</summary>
    public float Range => Math.Max(0, ContentSize - ViewSize);

    /// <summary>How far the content has gone past the front edge.</summary>
    public float Location
    {
        get => IsHorizontal ? -Content.Rect!.Anchored.X : Content.Rect!.Anchored.Y;
        set
        {
            if (value == Location)
                return;
            Content.Rect!.Anchored = IsHorizontal
                ? new(-value, Content.Rect.Anchored.Y)
                : new(Content.Rect.Anchored.X, value);
            Moved?.Invoke();
        }
    }

    /// <summary>0 at the front, 1 at the end.</summary>
    public float Progress
    {
        get => Range > 0 ? Location / Range : 0;
        set => Location = value * Range;
    }

    public void Stop() => _speed = 0;

    protected internal override bool WantsDrag => CanScroll;
    protected internal override bool WantsPress => MathF.Abs(_speed) > VisibleSpeed;

    protected internal override void OnTouchDown(Touch touch)
    {
        Stop();
        Touched?.Invoke(true);
    }

    protected internal override void OnTouchUp(Touch touch) => Touched?.Invoke(false);

    protected internal override void OnDragStart(Touch touch) => (_isDragged, _speed) = (true, 0);

    protected internal override void OnDragEnd(Touch touch)
    {
        _isDragged = false;
        Touched?.Invoke(false);
    }

    protected internal override void OnDrag(Touch touch)
    {
        Steered?.Invoke();
        var way = IsHorizontal ? -touch.Way.X : touch.Way.Y;
        var beyond = Location - Math.Clamp(Location, 0, Range);
        // Beyond its end it follows ever more slowly.
        if (beyond != 0 && MathF.Sign(way) == MathF.Sign(beyond))
            way *= Math.Max(0, 1 - MathF.Abs(beyond) / (ViewSize * 0.4f));
        Location = Movement == Movement.Clamped ? Math.Clamp(Location + way, 0, Range) : Location + way;
        _speed = _speed * 0.6f + way / Time.FrameSeconds * 0.4f;
    }

    protected internal override bool OnWheel(Vector2 notches)
    {
        if (!CanScroll || Range == 0)
            return false;
        Steered?.Invoke();
        _speed = 0;
        Location = Math.Clamp(
            Location - (IsHorizontal && notches.X != 0 ? -notches.X : notches.Y) * WheelStep,
            0,
            Range
        );
        return true;
    }

    protected internal override void OnLateFrame()
    {
        if (FitsContent)
            FitContent();
        if (_isDragged)
            return;
        var target = Math.Clamp(Location, 0, Range);
        var beyond = Location - target;
        if (beyond != 0)
        {
            _speed = 0;
            Location =
                Movement == Movement.Clamped || MathF.Abs(beyond) < 0.5f
                    ? target
                    : target + beyond * MathF.Exp(-Pull * Time.FrameSeconds);
            return;
        }
        if (_speed == 0)
            return;
        if (!HasInertia || MathF.Abs(_speed) < RestSpeed)
        {
            _speed = 0;
            return;
        }
        _speed *= MathF.Pow(Glide, Time.FrameSeconds);
        var next = Location + _speed * Time.FrameSeconds;
        // Past an end the list is pulled back from the next frame on.
        Location = Movement == Movement.Clamped ? Math.Clamp(next, 0, Range) : next;
    }

    void FitContent()
    {
        float size = 0;
        foreach (var child in Content.ChildList)
            if (child is { ActiveSelf: true, Rect: { } rect })
                size = Math.Max(size, Along(rect.Size));
        if (size != ContentSize)
            ContentSize = size;
    }
}
