/*
 * Changes values over time by calling an action with eased progress until a length has passed. The
 * constructor enters a tween in a shared list, and AdvanceAll moves that list on and drops what is
 * done. Advance adds the time, and Apply runs begin once, then apply, update and, at the end,
 * done. A TweenSequence is itself a tween that takes others over and advances them by its own
 * clock, so a part's delay has to be set before it is added.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// A value on its way. It ends exactly on its target, silently when its owner is gone, and can be waited on.
/// The start value is read when the tween begins, after its delay.
/// </summary>
public class Tween : IWait
{
    static readonly List<Tween> _running = [];

    readonly Action<float> _apply;
    Action? _begin,
        _done;
    Action<float>? _updated;
    Ease _ease = Eases.Default;
    double _elapsed;
    bool _begun,
        _realTime,
        _isPart;

    protected Tween(SceneObject? owner, double seconds, Action? begin, Action<float> apply)
    {
        (Owner, Length, _begin, _apply) = (owner, seconds, begin, apply);
        _running.Add(this);
    }

    public SceneObject? Owner { get; }
    public bool IsDone { get; private set; }
    protected double Length { get; set; }
    protected double Elapsed => _elapsed;

    /// <summary>Calls apply with the eased progress, 0 to 1.</summary>
    public static Tween Run(SceneObject? owner, double seconds, Action<float> apply) =>
        new(owner, seconds, null, apply);

    /// <summary>
    /// The begin action reads the start at the first Apply, not here. At 1 the target itself is
    /// set, because the sum could miss it by rounding.
    /// </summary>
    public static Tween Value(SceneObject? owner, Func<float> get, Action<float> set, float to, double seconds)
    {
        float from = 0;
        return new(owner, seconds, () => from = get(), t => set(t == 1 ? to : from + (to - from) * t));
    }

    public static Tween Value(SceneObject? owner, Func<Vector2> get, Action<Vector2> set, Vector2 to, double seconds)
    {
        var from = Vector2.Zero;
        return new(owner, seconds, () => from = get(), t => set(t == 1 ? to : from + (to - from) * t));
    }

    public static Tween Value(SceneObject? owner, Func<Vector3> get, Action<Vector3> set, Vector3 to, double seconds)
    {
        var from = Vector3.Zero;
        return new(owner, seconds, () => from = get(), t => set(t == 1 ? to : from + (to - from) * t));
    }

    /// <summary>Tweens one after another; Join puts one beside the last.</summary>
    public static TweenSequence Sequence(SceneObject? owner = null) => new(owner);

    public Tween Ease(Ease ease)
    {
        _ease = ease;
        return this;
    }

    public Tween Delay(double seconds)
    {
        _elapsed = -seconds;
        return this;
    }

    public Tween OnUpdate(Action<float> call)
    {
        _updated += call;
        return this;
    }

    public Tween OnDone(Action call)
    {
        _done += call;
        return this;
    }

    /// <summary>Goes on while play is paused.</summary>
    public Tween RealTime()
    {
        _realTime = true;
        return this;
    }

    /// <summary>Ends it where it is; with complete it jumps to its target and reports its end.</summary>
    public void Kill(bool complete = false)
    {
        if (IsDone)
            return;
        if (complete)
        {
            // Skips what is left of a delay as well; Apply then runs begin if it hasn't run yet,
            // sets the target and marks the tween done.
            _elapsed = Length;
            Apply();
            return;
        }
        IsDone = true;
    }

    public static void KillAll(SceneObject owner, bool complete = false)
    {
        // Completing a tween runs callbacks that may start others and so change the list, hence
        // the copy. Parts are left to their sequence.
        foreach (var tween in _running.ToArray())
            if (tween.Owner == owner && !tween._isPart)
                tween.Kill(complete);
    }

    /// <summary>Ends every tween whose owner is this object or lies below it.</summary>
    public static void KillTree(SceneObject top)
    {
        // Only marks them, so no callback runs and the list can be walked directly.
        foreach (var tween in _running)
            for (var at = tween.Owner; at is not null; at = at.Parent)
                if (at == top)
                {
                    tween.IsDone = true;
                    break;
                }
    }

    internal static void Clear() => _running.Clear();

    internal static void AdvanceAll()
    {
        // The count is taken first, so tweens started by callbacks wait for the next call.
        for (int i = 0, count = _running.Count; i < count; i++)
            if (!_running[i]._isPart)
                _running[i].Advance();
        _running.RemoveAll(static tween => tween.IsDone || tween._isPart);
    }

    /// <summary>From now on a sequence drives this tween.</summary>
    internal Tween Detach()
    {
        _isPart = true;
        return this;
    }

    /// <summary>
    /// Length plus the delay still left: 2 seconds behind a delay of 0.5 give 2.5.
    /// </summary>
    internal double Total => Length - Math.Min(0, _elapsed);

    /// <summary>
    /// Only this overload picks a clock, so RealTime has no effect on a part, which its sequence
    /// advances by seconds.
    /// </summary>
    internal void Advance() => Advance(_realTime ? Time.FrameSeconds : Time.Delta);

    internal void Advance(double seconds)
    {
        if (IsDone)
            return;
        if (Owner is { IsDestroyed: true })
        {
            IsDone = true;
            return;
        }
        _elapsed += seconds;
        if (_elapsed < 0)
            return;
        Apply();
    }

    /// <summary>
    /// A length of 0 ends on the first call, before anything is divided by it.
    /// </summary>
    void Apply()
    {
        try
        {
            if (!_begun)
            {
                _begun = true;
                _begin?.Invoke();
            }
            // The tolerance keeps a length of whole frames from taking one frame more.
            var t = _elapsed >= Length - 1e-4 ? 1 : _ease((float)(_elapsed / Length));
            var ends = _elapsed >= Length - 1e-4;
            _apply(t);
            _updated?.Invoke(t);
            if (!ends)
                return;
            IsDone = true;
            _done?.Invoke();
        }
        catch (Exception error)
        {
            // Marked done so that it is dropped and doesn't fail again each frame.
            IsDone = true;
            Log.Exception(error, $"A tween of {Owner?.Name ?? "nobody"} failed");
        }
    }
}

/// <summary>Tweens in a row, advanced as one.</summary>
public sealed class TweenSequence : Tween
{
    readonly List<(double Start, Tween Tween)> _parts = [];
    double _lastStart,
        _end,
        _played;

    /// <summary>
    /// Play is the first update handler and goes by Elapsed, not by the eased value, so an ease on
    /// the sequence doesn't change the pace of its parts.
    /// </summary>
    internal TweenSequence(SceneObject? owner)
        : base(owner, 0, null, static _ => { }) => OnUpdate(_ => Play());

    public TweenSequence Append(Tween tween) => Insert(_end, tween);

    public TweenSequence Join(Tween tween) => Insert(_lastStart, tween);

    public TweenSequence Interval(double seconds)
    {
        _lastStart = _end += seconds;
        Length = Math.Max(Length, _end);
        return this;
    }

    public TweenSequence Call(Action call) => Append(Run(Owner, 0, static _ => { }).OnDone(call));

    /// <summary>
    /// With A of 2 seconds appended and B of 3 joined, both start at 0 and _end is 3, where the
    /// next Append begins.
    /// </summary>
    public TweenSequence Insert(double start, Tween tween)
    {
        _parts.Add((start, tween.Detach()));
        _lastStart = start;
        _end = Math.Max(_end, start + tween.Total);
        Length = Math.Max(Length, _end);
        return this;
    }

    void Play()
    {
        var now = Math.Min(Elapsed, Length);
        // A part gets just the time since its own start or the last call, whichever is later: with
        // a start of 1, _played at 0.9 and now at 1.1 it gets 0.1.
        foreach (var (start, tween) in _parts)
            if (now >= start - 1e-4)
                tween.Advance(now - Math.Max(start, _played));
        _played = now;
    }
}
