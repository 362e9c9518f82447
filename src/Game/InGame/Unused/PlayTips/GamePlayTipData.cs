namespace Zemvora2;

/// <summary>The tips of one stage: the cell they point at, and their events in the order in which they must happen.</summary>
public sealed class GamePlayTipData
{
    public int stage { get; init; }
    public int index { get; init; } = -1;
    public List<int> events { get; init; } = [];

    /// <summary>The events that show a twinkle in the place of the finger.</summary>
    public List<int>? twinkles { get; init; }

    public GamePlayTipData Clone() =>
        new()
        {
            stage = stage,
            index = index,
            events = [.. events],
            twinkles = twinkles?.ToList(),
        };
}
