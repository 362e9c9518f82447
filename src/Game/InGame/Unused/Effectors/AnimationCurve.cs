/*
 * Gives the value of a keyed curve at a time. Evaluate first lets Wrapped bring the time back
 * between the first and last key for Loop and PingPong, then finds the two keys around it and
 * blends them by a cubic that respects their slopes. Outside the keys, the other modes hold the
 * nearest end value.
 */
namespace Zemvora2;

/// <summary>What a curve or a step does beyond its ends.</summary>
public enum WrapMode
{
    Default = 0,
    Once = 1,
    Loop = 2,
    PingPong = 4,
    ClampForever = 8,
}

/// <summary>A smooth curve through keys, which are in the order of their times. Without keys it is 0.</summary>
public sealed class AnimationCurve(params AnimationCurve.Key[] keys)
{
    public readonly record struct Key(float Time, float Value, float Slope = 0);

    public float Evaluate(float time, WrapMode wrap)
    {
        if (keys.Length == 0)
            return 0;
        time = Wrapped(time, wrap);
        var next = 0;
        // Stops at the first key later than the time, so the span below is above 0 even when two
        // keys share a time.
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (next == 0 || next == keys.Length)
            return next == 0 ? keys[0].Value : keys[^1].Value;
        var (from, to) = (keys[next - 1], keys[next]);
        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        var bySlopes = span * t * (1 - t) * ((1 - t) * from.Slope - t * to.Slope);
        return float.Lerp(from.Value, to.Value, t * t * (3 - 2 * t)) + bySlopes;
    }

    float Wrapped(float time, WrapMode wrap)
    {
        var (start, length) = (keys[0].Time, keys[^1].Time - keys[0].Time);
        var isInside = time >= start && time <= start + length;
        if (isInside || length <= 0 || wrap is not (WrapMode.Loop or WrapMode.PingPong))
            return time;
        // With keys from 0 to 1, time 1.25 is pass 1 and 0.25 into it: Loop gives 0.25, PingPong
        // 0.75. Floor makes times before the start work too: -0.25 is pass -1, 0.75 into it.
        var pass = MathF.Floor((time - start) / length);
        var into = time - start - pass * length;
        return start + (wrap == WrapMode.PingPong && pass % 2 != 0 ? length - into : into);
    }
}
