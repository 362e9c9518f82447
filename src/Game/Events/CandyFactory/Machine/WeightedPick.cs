using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>The rule of all draws in the candy factory.</summary>
static class WeightedPick
{
    /// <summary>The type's default when nothing has a weight.</summary>
    public static T? From<T>(IReadOnlyCollection<T> candidates, Func<T, int> weightOf)
    {
        var drawn = RandomHelper.Range(0, Math.Max(0, candidates.Sum(weightOf)));
        var sum = 0;
        foreach (var candidate in candidates)
        {
            sum += weightOf(candidate);
            if (drawn < sum)
                return candidate;
        }
        return default;
    }
}
