using System.Numerics;

namespace Engine;

/// <summary>
/// A rectangle inside its parent's: anchors say which part of the parent it holds on to,
/// <see cref="Size"/> is what it has beyond the stretch between them, <see cref="Anchored"/> the pivot's distance from the anchor.
/// </summary>
public sealed class Rect
{
    readonly SceneObject _owner;
    Vector2 _anchorMin = new(0.5f),
        _anchorMax = new(0.5f),
        _pivot = new(0.5f),
        _anchored,
        _delta;

    internal Rect(SceneObject owner) => _owner = owner;

    public SceneObject Owner => _owner;

    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Set(ref _anchorMin, value);
    }
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Set(ref _anchorMax, value);
    }
    public Vector2 Pivot
    {
        get => _pivot;
        set => Set(ref _pivot, value);
    }
    public Vector2 Anchored
    {
        get => _anchored;
        set => Set(ref _anchored, value);
    }
    public Vector2 SizeDelta
    {
        get => _delta;
        set => Set(ref _delta, value);
    }

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        _owner.Moved();
    }

    Rect? Above => _owner.Parent?.Rect;

    /// <summary>The real size; setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get => Above is { } above ? above.Size * (_anchorMax - _anchorMin) + _delta : _delta;
        set => SizeDelta = Above is { } above ? value - above.Size * (_anchorMax - _anchorMin) : value;
    }

    public float Width
    {
        get => Size.X;
        set => Size = new(value, Size.Y);
    }
    public float Height
    {
        get => Size.Y;
        set => Size = new(Size.X, value);
    }

    /// <summary>Lower left corner as seen from the pivot.</summary>
    public Vector2 Min => -_pivot * Size;
    public Vector2 Max => (Vector2.One - _pivot) * Size;

    /// <summary>Distance of the lower left corner from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => _anchored - _delta * _pivot;
        set
        {
            var grow = OffsetMin - value;
            SizeDelta = _delta + grow;
            Anchored = _anchored - grow * (Vector2.One - _pivot);
        }
    }

    public Vector2 OffsetMax
    {
        get => _anchored + _delta * (Vector2.One - _pivot);
        set
        {
            var grow = value - OffsetMax;
            SizeDelta = _delta + grow;
            Anchored = _anchored + grow * _pivot;
        }
    }

    Vector2 AnchorPlace =>
        Above is { } above ? above.Min + above.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot) : Vector2.Zero;

    /// <summary>Where the pivot lies in the parent's space.</summary>
    internal Vector2 LocalPlace
    {
        get => AnchorPlace + _anchored;
        set => Anchored = value - AnchorPlace;
    }

    /// <summary>Holds on to the whole parent with these margins.</summary>
    public void Fill(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new(-left - right, -bottom - top);
        Anchored = new Vector2(left, bottom) + SizeDelta * _pivot;
    }

    /// <summary>What it takes up of the world; true for all that isn't turned.</summary>
    public Box InWorld => new(_owner.ToWorld(Min), _owner.ToWorld(Max));

    public bool Contains(Vector2 world)
    {
        var local = _owner.ToLocal(world);
        return local.X >= Min.X && local.Y >= Min.Y && local.X < Max.X && local.Y < Max.Y;
    }
}
