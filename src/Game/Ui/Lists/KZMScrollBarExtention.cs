namespace Zemvora2;

/// <summary>Fades the bar on its object in while <see cref="Show"/> keeps coming, and out a moment after.</summary>
[Control("ListBar", With = "ScrollBar")]
public sealed class KZMScrollBarExtention : Behaviour
{
    const float FadePerFrame = 0.1f;

    float _remaining;

    [Word("showTime")]
    public float ShowTime { get; set; } = 0.1f;

    public void Show() => _remaining = ShowTime;

    protected override void OnFrame()
    {
        _remaining = Math.Max(0, _remaining - Time.FrameSeconds);
        var group = Get<ScrollBar>()!.Group;
        group.Alpha = Math.Clamp(group.Alpha + (_remaining > 0 ? FadePerFrame : -FadePerFrame), 0, 1);
    }
}
