namespace Zemvora2.Util;

/// <summary>Compares by a function; without one nothing is equal.</summary>
public sealed class EqualityComparerHelper<T> : IEqualityComparer<T>
    where T : notnull
{
    public Func<T?, T?, bool>? EqualAction { get; set; }

    public bool Equals(T? x, T? y) => EqualAction?.Invoke(x, y) ?? false;

    public int GetHashCode(T x) => x.GetHashCode();
}
