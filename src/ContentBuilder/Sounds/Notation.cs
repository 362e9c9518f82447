namespace ContentBuilder;

/// <summary>A tone: when it starts and how long it lasts in seconds, its pitch as a key number (60 is C4), where it slides to, and its loudness.</summary>
public readonly record struct Note(float At, float Length, float Key, float KeyTo, float Loudness)
{
    public static float Frequency(float key) => 440 * MathF.Pow(2, (key - 69) / 12);
}

/// <summary>
/// Notes as text. Tokens share the time of their bar evenly: a pitch such as C4 or F#3, a tone of the bar's chord (1, 2, 3 …
/// from below, 0 its bass), "." for silence, "-" to hold on, [C4 E4 G4] together, (C4 D4) within one token's time, C4>G4 slides,
/// ! is loud and ? is soft, x is a beat without pitch, "|" ends a bar and % repeats the bar before.
/// </summary>
public sealed class Notation(TextLine line)
{
    const float BeatKey = 60,
        Loud = 1.3f,
        Soft = 0.6f;

    readonly List<Note> _notes = [];
    Chord? _chord;

    /// <summary>An effect: each token takes the time of one step.</summary>
    public List<Note> ReadSteps(string text, float stepSeconds)
    {
        var tokens = Tokens(text);
        Place(tokens, 0, stepSeconds);
        return _notes;
    }

    public int CountBars(string text) =>
        text.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Length;

    /// <summary>Music: fewer bars than the part has are played again and again.</summary>
    public List<Note> ReadBars(string text, float barSeconds, int count, IReadOnlyList<Chord> chords)
    {
        var bars = text.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        if (bars.Length == 0 || count % bars.Length != 0)
            throw line.Mistake($"{bars.Length} bars don't fill the part's {count} evenly");
        List<string>? before = null;
        for (var i = 0; i < count; i++)
        {
            var tokens = Tokens(bars[i % bars.Length]);
            if (tokens is ["%"])
                tokens = before ?? throw line.Mistake("% repeats the bar before, but there is none");
            before = tokens;
            _chord = i < chords.Count ? chords[i] : null;
            Place(tokens, i * barSeconds, barSeconds / tokens.Count);
        }
        return _notes;
    }

    /// <summary>What stands between blanks, brackets kept together.</summary>
    public List<string> Tokens(string text)
    {
        var (tokens, depth, from) = (new List<string>(), 0, -1);
        for (var i = 0; i <= text.Length && depth >= 0; i++)
        {
            var letter = i < text.Length ? text[i] : ' ';
            if (letter is '[' or '(')
                depth++;
            if (letter is ']' or ')')
                depth--;
            if (char.IsWhiteSpace(letter) && depth == 0)
            {
                if (from >= 0)
                    tokens.Add(text[from..i]);
                from = -1;
            }
            else if (from < 0)
                from = i;
        }
        return depth == 0 && tokens.Count > 0
            ? tokens
            : throw line.Mistake($"a bracket is open or closed too often in \"{text}\"");
    }

    void Place(List<string> tokens, float start, float length)
    {
        for (var i = 0; i < tokens.Count; i++)
        {
            var (token, at) = (tokens[i], start + i * length);
            if (token is ".")
                continue;
            if (token is "-")
            {
                // Everything that ended here goes on.
                for (
                    var last = _notes.Count - 1;
                    last >= 0 && _notes[last].At + _notes[last].Length > at - length / 4;
                    last--
                )
                    _notes[last] = _notes[last] with { Length = _notes[last].Length + length };
                continue;
            }
            if (token[0] is '(')
            {
                var inner = Tokens(token[1..^1]);
                Place(inner, at, length / inner.Count);
                continue;
            }
            var loudness = 1f;
            if (token[^1] is '!' or '?')
                (loudness, token) = (token[^1] is '!' ? Loud : Soft, token[..^1]);
            foreach (var part in token[0] is '[' ? Tokens(token[1..^1]) : [token])
            {
                var ends = part.Split('>');
                var key = KeyOf(ends[0]);
                _notes.Add(new(at, length, key, ends.Length > 1 ? KeyOf(ends[1]) : key, loudness));
            }
        }
    }

    float KeyOf(string name)
    {
        if (name == "x")
            return BeatKey;
        if (int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var tone))
            return _chord is null
                    ? throw line.Mistake($"{name} is a tone of a chord, but this bar has none; add a line \"chords\"")
                : tone == 0 ? _chord.Bass
                : _chord[tone];
        var step = name == "" || name[0] == ' ' ? -1 : "C D EF G A B".IndexOf(name[0]);
        var (key, rest) = (step, name.Length > 1 ? name[1..] : "");
        if (rest.StartsWith('#'))
            (key, rest) = (key + 1, rest[1..]);
        else if (rest.StartsWith('b'))
            (key, rest) = (key - 1, rest[1..]);
        return step >= 0 && int.TryParse(rest, NumberStyles.None, CultureInfo.InvariantCulture, out var octave)
            ? key + 12 * (octave + 1)
            : throw line.Mistake($"\"{name}\" is no note; write for example C4, F#3 or Bb5");
    }
}
