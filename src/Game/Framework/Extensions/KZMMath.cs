/*
 * Holds stateless geometry for points, curves and line stretches. HasIntersectPoint only asks
 * whether GetIntersectPoint finds a point, so both follow the same rules.
 */
namespace Zemvora2;

/// <summary>Angles, curves and crossings.</summary>
public static class KZMMath
{
    public static long Max(long a, long b) => Math.Max(a, b);

    public static long Min(long a, long b) => Math.Min(a, b);

    /// <summary>The direction from a to b, in degrees.</summary>
    public static float GetBetweenAngle(Vector2 a, Vector2 b) =>
        float.RadiansToDegrees(MathF.Atan2(b.Y - a.Y, b.X - a.X));

    /// <summary>The two bounds may come in either order.</summary>
    public static bool CheckInnerValue(float value, float c1, float c2, bool includingMin, bool includingMax)
    {
        // The flags belong to the smaller and the larger bound, not to c1 and c2: value 5 with
        // bounds 5 and 1 passes when includingMax is set.
        var isAbove = includingMin ? value >= Math.Min(c1, c2) : value > Math.Min(c1, c2);
        var isBelow = includingMax ? value <= Math.Max(c1, c2) : value < Math.Max(c1, c2);
        return isAbove && isBelow;
    }

    public static Vector2 Bezier2(Vector2 start, Vector2 control, Vector2 end, float t) =>
        Vector2.Lerp(Vector2.Lerp(start, control, t), Vector2.Lerp(control, end, t), t);

    /// <summary>
    /// The cubic curve, multiplied out by powers of t: t = 0 leaves start, and at t = 1 the terms
    /// add up to end.
    /// </summary>
    public static Vector3 Bezier3(Vector3 start, Vector3 first, Vector3 second, Vector3 end, float t) =>
        (((end - start + 3 * (first - second)) * t + 3 * (start + second - 2 * first)) * t + 3 * (first - start)) * t
        + start;

    public static bool HasIntersectPoint(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2) =>
        GetIntersectPoint(a1, a2, b1, b2) is not null;

    /// <summary>Where two stretches cross; none when they are parallel or only start together.</summary>
    public static Vector2? GetIntersectPoint(Vector2 a1, Vector2 a2, Vector2 b1, Vector2 b2)
    {
        // Zero when the directions are parallel or a stretch has no length; it is the divisor
        // below.
        var across = Vector2.Cross(a2 - a1, b2 - b1);
        if (across == 0 || a1 == b1)
            return null;
        // Shares of the way along each stretch. For (0,0)-(2,2) and (0,2)-(2,0), across is -8 and
        // both shares are -4 / -8 = 0.5, which gives (1,1).
        var alongA = Vector2.Cross(b2 - b1, a1 - b1) / across;
        var alongB = Vector2.Cross(a2 - a1, a1 - b1) / across;
        return alongA is >= 0 and <= 1 && alongB is >= 0 and <= 1 ? Vector2.Lerp(a1, a2, alongA) : null;
    }
}
