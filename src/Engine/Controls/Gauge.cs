using System.Numerics;

namespace Engine;

/// <summary>A bar that is full to a part, from the left.</summary>
[Control("Gauge", Prefix = "GAU", With = "Image")]
public sealed class Gauge : Behaviour
{
    float _left,
        _right,
        _ownWidth;

    /// <summary>From 0 to 1. A sliced picture keeps its ends, so a little always shows above 0.</summary>
    [Word("value")]
    public float Value
    {
        get;
        set => field = Math.Clamp(value, 0, 1);
    }

    public Tween FillTo(float value, double seconds) =>
        Tween.Value(Object, () => Value, now => Value = now, value, seconds);

    protected internal override void OnCreate()
    {
        // A bar that holds on to both sides of its frame keeps these distances; any other one its width.
        var rect = Object.Rect!;
        (_left, _right) = (rect.OffsetMin.X, -rect.OffsetMax.X);
        if (rect.AnchorMin.X == rect.AnchorMax.X)
            _ownWidth = rect.Width;
        rect.AnchorMin = rect.AnchorMin with { X = 0 };
        rect.AnchorMax = rect.AnchorMax with { X = 0 };
        rect.Pivot = rect.Pivot with { X = 0 };
        rect.Anchored = rect.Anchored with { X = _ownWidth > 0 ? rect.Anchored.X : _left };
        OnLateFrame();
    }

    protected internal override void OnLateFrame()
    {
        var image = Get<Image>()!;
        var ends = image.Sprite is { } sprite ? sprite.Slice.X + sprite.Slice.Z : 0;
        var full = _ownWidth > 0 ? _ownWidth : Object.Parent!.Rect!.Width - _left - _right;
        image.IsEnabled = Value > 0;
        Object.Rect!.Width = Math.Max(ends, full * Value);
    }
}
