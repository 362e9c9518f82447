namespace ContentBuilder;

/// <summary>A chord by its usual name, such as Am7 or G/B, laid so that neighbours lie close together. A ninth lies on top, or it would rub against the third.</summary>
public sealed class Chord
{
    const int Lowest = 55,
        LowestBass = 40; // G3 and E2

    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["6"] = [0, 4, 7, 9],
        ["add9"] = [0, 4, 7, 14],
        ["m9"] = [0, 3, 7, 14],
        ["sus2"] = [0, 2, 7],
        ["sus4"] = [0, 5, 7],
        ["dim"] = [0, 3, 6],
    };

    readonly int[] _keys;

    public int Bass { get; }

    public Chord(TextLine line, string name)
    {
        var (body, bass) = name.Split('/') is [var left, var right] ? (left, right) : (name, "");
        var root = Root(line, body, out var kind);
        if (!Kinds.TryGetValue(kind, out var steps))
            throw line.Mistake(
                $"{name} is no chord known here; after the root stands one of {string.Join(" ", Kinds.Keys)}"
            );
        _keys = [.. steps.Select(step => From(Lowest, root + step) + step / 12 * 12).Order()];
        Bass = From(LowestBass, bass == "" ? root : Root(line, bass, out _));
    }

    /// <summary>The chord's tones from the lowest, 1, on; beyond the last they go on an octave higher.</summary>
    public int this[int tone] => _keys[(tone - 1) % _keys.Length] + 12 * ((tone - 1) / _keys.Length);

    static int From(int lowest, int key) => lowest + ((key - lowest) % 12 + 12) % 12;

    static int Root(TextLine line, string name, out string rest)
    {
        var step = name == "" ? -1 : "C D EF G A B".IndexOf(name[0]);
        if (step < 0)
            throw line.Mistake($"{name} is no chord");
        var sign =
            name.Length > 1 && name[1] is '#' ? 1
            : name.Length > 1 && name[1] is 'b' ? -1
            : 0;
        rest = name[(sign == 0 ? 1 : 2)..];
        return step + sign;
    }
}
