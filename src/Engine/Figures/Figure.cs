namespace Engine;

/// <summary>
/// Plays an animated figure: pictures and child figures in slots, moved by named animations.
/// The game's rules wait for its ends, so every name plays: an unknown one lasts half a second.
/// </summary>
public sealed class Figure : Behaviour
{
    /// <summary>Seconds that an animation lasts which the content lacks.</summary>
    public const double UnknownSeconds = 0.5;

    /// <summary>Which figure of the content it shows.</summary>
    public string Source { get; set; } = "";
    public string LastAnimation { get; private set; } = "";
    public bool IsPlaying { get; private set; }
    public float Speed { get; set; } = 1;
    public Color Color { get; set; } = Color.White;
    public string SortingLayer { get; set; } = "Default";
    public int SortingOrder { get; set; }

    /// <summary>After each run of an animation ("loopComplete"), after the last one ("complete") and at marked moments ("frameEvent" and others).</summary>
    public event Action<Figure, string>? Event;

    double _elapsed;
    int _playsLeft;

    /// <summary>Plays from the start; plays 0 goes on for ever, none takes the animation's own number.</summary>
    public void Play(string animation, int? plays = null)
    {
        (LastAnimation, IsPlaying, _elapsed, _playsLeft) = (animation, true, 0, plays ?? 1);
    }

    public void Stop() => IsPlaying = false;

    protected internal override void OnFrame()
    {
        if (!IsPlaying) return;
        _elapsed += Time.Delta * Speed;
        if (_elapsed < UnknownSeconds) return;
        _elapsed = 0;
        Event?.Invoke(this, "frameEvent");
        if (_playsLeft > 0 && --_playsLeft == 0) IsPlaying = false;
        Event?.Invoke(this, "loopComplete");
        if (!IsPlaying) Event?.Invoke(this, "complete");
    }
}
