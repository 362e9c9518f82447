/*
 * Maps trigger words to named clips and plays them by fading, moving and scaling its own object.
 * SetTrigger looks up the clip, Play puts the object into the clip's first pose and starts a
 * tween, and each step of the tween hands a blended pose to Take. Position and scale change only
 * by the difference from the last pose, so other code may move the object meanwhile.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// Answers triggers with small movements of its object: <c>triggers="reset:hidden show:dropIn hide:liftOut"</c>.
/// A figure on the same object plays its animation of the trigger's name too. What has faded out takes no touches.
/// </summary>
[Control("Animator", Prefix = "ANI", Key = "triggers")]
public sealed class Animator : Behaviour
{
    /// <summary>How the object stands compared with its rest.</summary>
    readonly record struct Pose(float Alpha, Vector2 Offset = default, float Scale = 1);

    sealed record Clip(Pose From, Pose To, double Seconds, Ease Ease);

    static readonly Pose _rest = new(1),
        _gone = new(0),
        _above = new(0, new(0, 120)),
        _below = new(0, new(0, -120)),
        _left = new(0, new(-240, 0)),
        _small = new(0, Scale: 0.5f);

    static readonly Dictionary<string, Clip> _clips = new()
    {
        ["hidden"] = new(_gone, _gone, 0, Eases.Linear),
        ["shown"] = new(_rest, _rest, 0, Eases.Linear),
        ["fadeIn"] = new(_gone, _rest, 0.2, Eases.InSine),
        ["fadeOut"] = new(_rest, _gone, 0.2, Eases.Linear),
        ["dropIn"] = new(_above, _rest, 0.3, Eases.OutBack),
        ["liftOut"] = new(_rest, _above, 0.3, Eases.InSine),
        ["riseIn"] = new(_below, _rest, 0.3, Eases.OutBack),
        ["sinkOut"] = new(_rest, _below, 0.3, Eases.InSine),
        ["slideIn"] = new(_left, _rest, 0.3, Eases.OutBack),
        ["slideOut"] = new(_rest, _left, 0.3, Eases.InSine),
        ["popIn"] = new(_small, _rest, 0.3, Eases.OutBack),
        ["popOut"] = new(_rest, _small, 0.3, Eases.InBack),
        ["squeeze"] = new(new(1, Scale: 0.85f), _rest, 0.25, Eases.OutBack),
    };

    readonly Dictionary<string, string> _clipOfTrigger = [];
    /// <summary>
    /// The pose already worked into the object's position and scale; Take needs it to work out the
    /// next difference.
    /// </summary>
    Pose _pose = _rest;
    Tween? _playing;

    [Word("triggers")]
    public string Triggers
    {
        set
        {
            foreach (var pair in LayoutStyles.Words(value))
            {
                if (pair.Split(':') is not [var trigger, var clip] || !_clips.ContainsKey(clip))
                    throw new ArgumentException(
                        $"'{pair}' is no trigger:clip; clips are {string.Join(", ", _clips.Keys)}"
                    );
                // A repeated trigger takes the later clip, and pairs from an earlier assignment
                // stay.
                _clipOfTrigger[trigger] = clip;
            }
        }
    }

    public IEnumerable<string> Parameters => _clipOfTrigger.Keys;
    public IEnumerable<string> Clips => _clipOfTrigger.Values;

    /// <summary>A trigger that it doesn't know changes nothing.</summary>
    public void SetTrigger(string trigger)
    {
        if (!IsEnabled)
            return;
        if (Get<Figure>() is { } figure && figure.Has(trigger))
            figure.Play(trigger);
        if (_clipOfTrigger.TryGetValue(trigger, out var clip))
            Play(_clips[clip]);
    }

    void Play(Clip clip)
    {
        // Two running tweens would both call Take and pull the object between their poses.
        _playing?.Kill();
        // A clip of zero seconds, such as "hidden", is finished with this step.
        Take(clip.From);
        if (clip.Seconds > 0)
            _playing = Tween
                .Run(Object, clip.Seconds, part => Take(Between(clip.From, clip.To, part)))
                .Ease(clip.Ease)
                .RealTime();
    }

    /// <summary>
    /// The Back eases overshoot: at part 1.1 dropIn has an offset of -12, a small bounce past rest,
    /// while its alpha of 1.1 is held at 1.
    /// </summary>
    static Pose Between(Pose from, Pose to, float part) =>
        new(
            Math.Clamp(float.Lerp(from.Alpha, to.Alpha, part), 0, 1),
            Vector2.Lerp(from.Offset, to.Offset, part),
            float.Lerp(from.Scale, to.Scale, part)
        );

    void Take(Pose pose)
    {
        var group = Object.GetOrAdd<CanvasGroup>();
        group.Alpha = pose.Alpha;
        group.BlocksTouches = pose.Alpha > 0;
        Object.Position2 += pose.Offset - _pose.Offset;
        // From scale 0.5 to 1 the object's own scale is doubled. A pose of scale 0 would make the
        // next call divide by zero.
        Object.Scale *= pose.Scale / _pose.Scale;
        _pose = pose;
    }
}
