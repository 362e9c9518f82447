namespace ContentBuilder;

/// <summary>How a tone is made: struck partials, held waves and puffs of noise, through a filter.</summary>
public sealed class Instrument
{
    /// <summary>A number of Hz, or of times the note's own frequency.</summary>
    public readonly record struct Pitch(float Value, bool IsRelative)
    {
        public float At(float frequency) => IsRelative ? Value * frequency : Value;
    }

    /// <summary>A sine at a multiple of the note, gone after so many seconds.</summary>
    public readonly record struct Partial(float Ratio, float Level, float Seconds);

    public enum Shape
    {
        Sine,
        Triangle,
        Square,
        Saw,
    }

    /// <summary>A wave that lasts as long as the note.</summary>
    public readonly record struct Wave(Shape Shape, float Level, float Ratio);

    /// <summary>Noise between two pitches; 0 seconds lasts as long as the note.</summary>
    public readonly record struct Noise(float Level, Pitch Low, Pitch High, float Seconds);

    public List<Partial> Partials { get; } = [];
    public List<Wave> Waves { get; } = [];
    public List<Noise> Noises { get; } = [];

    public float Attack { get; private set; } = 0.002f;
    public float Decay { get; private set; } = 0.1f;

    /// <summary>What a held tone settles on, as a part of its loudness.</summary>
    public float Sustain { get; private set; } = 1;
    public float Release { get; private set; } = 0.1f;

    /// <summary>The filter falls from one pitch to another within some seconds; none lets everything through.</summary>
    public (Pitch From, Pitch To, float Seconds)? Lowpass { get; private set; }
    public (float Hertz, float Cents) Vibrato { get; private set; }

    /// <summary>The tone starts at so many times its pitch and falls to it: drums and drops.</summary>
    public (float Ratio, float Seconds) Drop { get; private set; } = (1, 0);

    /// <summary>How much of it goes into the room around it.</summary>
    public float Room { get; private set; } = 0.15f;

    public static Dictionary<string, Instrument> Read(string file)
    {
        var instruments = new Dictionary<string, Instrument>();
        Instrument? current = null;
        foreach (var line in TextLine.Read(file))
        {
            if (line.Words[0] == "instrument")
            {
                if (!instruments.TryAdd(line.Word(1), current = new()))
                    throw line.Mistake($"there are two instruments called {line.Word(1)}");
            }
            else if (current is null)
                throw line.Mistake("the file starts with \"instrument\" and a name");
            else
                current.Add(line);
        }
        return instruments;
    }

    void Add(TextLine line)
    {
        switch (line.Words[0])
        {
            case "partial":
                Partials.Add(new(line.Number(1), line.Number(2), line.Number(3)));
                break;
            case "sine" or "triangle" or "square" or "saw":
                Waves.Add(new(Enum.Parse<Shape>(line.Words[0], ignoreCase: true), line.Number(1), line.Number(2, 1)));
                break;
            case "noise":
                Noises.Add(new(line.Number(1), PitchOf(line, 2), PitchOf(line, 3), line.Number(4, 0)));
                break;
            case "envelope":
                (Attack, Decay, Sustain, Release) = (line.Number(1), line.Number(2), line.Number(3), line.Number(4));
                break;
            case "lowpass":
                Lowpass = (
                    PitchOf(line, 1),
                    line.Words.Length > 2 ? PitchOf(line, 2) : PitchOf(line, 1),
                    line.Number(3, 0.1f)
                );
                break;
            case "vibrato":
                Vibrato = (line.Number(1), line.Number(2));
                break;
            case "drop":
                Drop = (line.Number(1), line.Number(2));
                break;
            case "room":
                Room = line.Number(1);
                break;
            default:
                throw line.Mistake(
                    $"an instrument knows no {line.Words[0]}{Spelling.Hint(line.Words[0], ["partial", "sine", "triangle", "square", "saw", "noise", "envelope", "lowpass", "vibrato", "drop", "room"])}"
                );
        }
    }

    static Pitch PitchOf(TextLine line, int at) =>
        line.Word(at) is ['x', ..] word ? new(line.Number(word[1..]), true) : new(line.Number(at), false);
}
