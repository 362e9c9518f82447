/*
 * Draws from Rand.Looks, with the upper bound of the number ranges left out.
 */
namespace Zemvora2;

/// <summary>Draws of its own, which change no seeded game.</summary>
public static class RandomHelper
{
    public static int Range(int min, int max)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(min, max);
        return Rand.Looks.Range(min, max);
    }

    public static T Range<T>(IReadOnlyList<T> list) => Rand.Looks.Pick(list);

    public static bool Half() => Range(0, 2) == 0;

    public static int RangeExcept(int min, int max, int excluded)
    {
        if (excluded < min || excluded >= max)
            return Range(min, max);
        // Draws from one value fewer and steps over the gap: for 0 to 5 without 2, drawn 0, 1, 2,
        // 3 become 0, 1, 3, 4.
        var drawn = Range(min, max - 1);
        return drawn >= excluded ? drawn + 1 : drawn;
    }
}
