namespace Engine;

/// <summary>
/// Random numbers. <see cref="Game"/> decides what happens on the board and repeats with its seed;
/// <see cref="Looks"/> serves effects and pictures, so that a new sparkle changes no seeded game.
/// </summary>
public sealed class Rand(int seed)
{
    Random _random = new(seed);

    public static Rand Game { get; } = new(Environment.TickCount);
    public static Rand Looks { get; } = new(Environment.TickCount);

    public void Seed(int seed) => _random = new Random(seed);

    /// <summary>From min up to, not including, max; min when the range is empty.</summary>
    public int Range(int min, int max) => max <= min ? min : _random.Next(min, max);

    public float Range(float min, float max) => min + _random.NextSingle() * (max - min);

    public T Pick<T>(IReadOnlyList<T> list) => list[Range(0, list.Count)];

    public void Shuffle<T>(IList<T> list)
    {
        for (var i = list.Count - 1; i > 0; i--)
        {
            var j = Range(0, i + 1);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }
}
