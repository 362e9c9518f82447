namespace Engine;

/// <summary>A bar that is full to a part: the picture fills its rectangle from the left.</summary>
[Control("Gauge", Prefix = "GAU", With = "Image")]
public sealed class Gauge : Behaviour
{
    float _value;
    float _fullWidth;

    /// <summary>From 0 to 1. A sliced picture keeps its ends, so a little always shows above 0.</summary>
    [Word("value")] public float Value
    {
        get => _value;
        set
        {
            _value = Math.Clamp(value, 0, 1);
            if (IsCreated) Show();
        }
    }

    public Tween FillTo(float value, double seconds) => Tween.Value(Object, () => Value, now => Value = now, value, seconds);

    protected internal override void OnCreate()
    {
        _fullWidth = Object.Rect!.Width;
        Show();
    }

    void Show()
    {
        var image = Get<Image>();
        var ends = image?.Sprite is { } sprite ? sprite.Slice.X + sprite.Slice.Z : 0;
        if (image is not null) image.IsEnabled = _value > 0;
        // The left end stays where it is, whatever the pivot.
        var rect = Object.Rect!;
        var width = Math.Max(ends, _fullWidth * _value);
        rect.Anchored = rect.Anchored with { X = rect.Anchored.X + (width - rect.Width) * rect.Pivot.X };
        rect.Width = width;
    }
}
