/*
 * Holds the easing curves for tweens, as plain functions and in a table that finds them by name
 * regardless of case. The functions don't clamp their input, so t has to stay within 0 to 1; Tween
 * sees to that and passes on 1 at the end without asking the curve.
 */
namespace Engine;

/// <summary>How a movement spreads over its time. Each maps 0..1 to 0..1 and ends exactly on 1.</summary>
public delegate float Ease(float t);

public static class Eases
{
    /// <summary>What the game means where it names no ease.</summary>
    public static readonly Ease Default = OutQuad;

    public static float Linear(float t) => t;

    public static float InQuad(float t) => t * t;

    public static float OutQuad(float t) => t * (2 - t);

    public static float InOutQuad(float t) => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);

    public static float InCubic(float t) => t * t * t;

    public static float OutCubic(float t) => 1 - InCubic(1 - t);

    public static float InSine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);

    public static float OutSine(float t) => MathF.Sin(t * MathF.PI / 2);

    public static float InOutSine(float t) => (1 - MathF.Cos(t * MathF.PI)) / 2;

    /// <summary>
    /// At 0 the power would give 2^-10, about 0.001, so 0 is set apart to start without a jump.
    /// </summary>
    public static float InExpo(float t) => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));

    public static float InCirc(float t) => 1 - MathF.Sqrt(1 - t * t);

    public static float OutCirc(float t) => MathF.Sqrt(1 - (t - 1) * (t - 1));

    /// <summary>
    /// Dips below 0 first, to about -0.1 near t = 0.42; OutBack mirrors this and rises to about
    /// 1.1.
    /// </summary>
    public static float InBack(float t) => t * t * (2.70158f * t - 1.70158f);

    public static float OutBack(float t) => 1 - InBack(1 - t);

    public static float OutElastic(float t) =>
        t <= 0 ? 0
        : t >= 1 ? 1
        : MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * MathF.PI * 2 / 3) + 1;

    /// <summary>
    /// Each later arm shifts t to its own lowest point before the second factor reads it: t = 0.5
    /// becomes about -0.045, which gives 0.016 + 0.75 = 0.766.
    /// </summary>
    public static float OutBounce(float t) =>
        t switch
        {
            < 1 / 2.75f => 7.5625f * t * t,
            < 2 / 2.75f => 7.5625f * (t -= 1.5f / 2.75f) * t + 0.75f,
            < 2.5f / 2.75f => 7.5625f * (t -= 2.25f / 2.75f) * t + 0.9375f,
            _ => 7.5625f * (t -= 2.625f / 2.75f) * t + 0.984375f,
        };

    /// <summary>By the name that layouts and figures use, such as "outBack".</summary>
    public static Ease? Find(string name) => _byName.GetValueOrDefault(name);

    public static IReadOnlyCollection<string> Names => _byName.Keys;

    /// <summary>
    /// Delegates to the same static method compare equal, so a fresh one is found too; an ease
    /// outside the table, such as a lambda, makes First throw.
    /// </summary>
    public static string NameOf(Ease ease) => _byName.First(pair => pair.Value == ease).Key;

    static readonly Dictionary<string, Ease> _byName = new(StringComparer.OrdinalIgnoreCase)
    {
        ["linear"] = Linear,
        ["inQuad"] = InQuad,
        ["outQuad"] = OutQuad,
        ["inOutQuad"] = InOutQuad,
        ["inCubic"] = InCubic,
        ["outCubic"] = OutCubic,
        ["inSine"] = InSine,
        ["outSine"] = OutSine,
        ["inOutSine"] = InOutSine,
        ["inExpo"] = InExpo,
        ["inCirc"] = InCirc,
        ["outCirc"] = OutCirc,
        ["inBack"] = InBack,
        ["outBack"] = OutBack,
        ["outElastic"] = OutElastic,
        ["outBounce"] = OutBounce,
    };
}
