namespace Zemvora2;

/// <summary>Lets its button grow, or shrink, while a finger is on it.</summary>
[Control("Scaler", Key = "grows")]
public class ButtonScaler : Behaviour
{
    const double ScaleSeconds = 0.1;

    Vector2 _restScale;
    Tween? _scaling;

    public float buttonScale { get; set; } = 1.1f;
    public bool useScaleAnim { get; set; }

    /// <summary>The buttons of layouts all grow softly.</summary>
    [Word("grows")]
    public float Grows
    {
        set => (buttonScale, useScaleAnim) = (value, true);
    }

    protected override void OnCreate()
    {
        _restScale = Object.Scale;
        FindButton()?.Pushed += Scale;
    }

    protected virtual Pressable? FindButton() => Get<Pressable>();

    void Scale(bool isPushed)
    {
        var scale = isPushed ? _restScale * buttonScale : _restScale;
        _scaling?.Kill();
        if (useScaleAnim)
            _scaling = Object.ScaleTo(scale, ScaleSeconds).RealTime();
        else
            Object.Scale = scale;
    }
}
