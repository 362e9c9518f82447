namespace ContentBuilder;

/// <summary>One sound as a person wrote it: an effect of a few notes, or a piece of music in parts.</summary>
public sealed class Recipe
{
    /// <summary>An instrument's line: what it plays, and how it stands in the sound.</summary>
    public sealed record Voice(TextLine Line, Instrument Instrument, string Notes)
    {
        public float Volume { get; set; } = 1;

        /// <summary>-1 left, 1 right.</summary>
        public float Pan { get; set; }
        public float At { get; set; }
        public float Up { get; set; }

        /// <summary>Seconds for each token of an effect.</summary>
        public float Step { get; set; }

        /// <summary>Repeats of each note: the time between them and what is left of the loudness each time.</summary>
        public (float Beats, float Left) Echo { get; set; }
    }

    public TextLine Line { get; }
    public string Id { get; }

    /// <summary>Makes its noise differ from that of other sounds, and be the same in every build.</summary>
    public int Seed => Id.Aggregate(17, static (seed, letter) => unchecked(seed * 31 + letter));
    public bool IsMusic => Line.Words[0] == "music";

    /// <summary>All that it was made from; the name counts, since each sound has noise of its own.</summary>
    public string Source { get; }

    /// <summary>Decibels above or below what is usual.</summary>
    public float Level { get; private set; }
    public float Step { get; private set; } = 0.08f;
    public float Room { get; private set; } = 1;
    public string Method { get; private set; } = "";
    public bool Loops { get; private set; }
    public float Tempo { get; private set; } = 100;
    public int Beats { get; private set; } = 4;

    /// <summary>How much the second half of each beat comes late, 0..1.</summary>
    public float Swing { get; private set; }

    /// <summary>Seconds by which players miss the beat.</summary>
    public float Loose { get; private set; }
    public List<string> Form { get; } = [];
    public Dictionary<string, Part> Parts { get; } = [];

    /// <summary>A stretch of music: its voices, and a chord for each bar where they ask for chord tones.</summary>
    public sealed class Part
    {
        public List<Voice> Voices { get; } = [];
        public List<Chord> Chords { get; } = [];
        public int Bars => Math.Max(Chords.Count, Voices.Max(voice => new Notation(voice.Line).CountBars(voice.Notes)));
    }

    static readonly string[] Options =
    [
        "level",
        "step",
        "room",
        "method",
        "loop",
        "tempo",
        "beats",
        "swing",
        "loose",
        "form",
        "part",
        "chords",
    ];

    /// <summary>All sounds of a file. "series name_ : a b c" makes name_1, name_2, name_3 with "$" standing for a, b and c.</summary>
    public static List<Recipe> Read(string file, Dictionary<string, Instrument> instruments)
    {
        var recipes = new List<Recipe>();
        var block = new List<TextLine>();
        foreach (var line in TextLine.Read(file))
        {
            if (!line.IsIndented)
                Close();
            block.Add(line);
        }
        Close();
        return recipes;

        void Close()
        {
            if (block is not [var head, .. var body])
                return;
            switch (head.Words[0])
            {
                case "sound" or "music":
                    recipes.Add(new(head, head.Word(1), body, instruments, ""));
                    break;
                case "series":
                    var values = new Notation(head).Tokens(
                        head.Text.Split(':', 2).ElementAtOrDefault(1)
                            ?? throw head.Mistake("write \"series name_ : C5 D5 E5\"")
                    );
                    for (var i = 0; i < values.Count; i++)
                        recipes.Add(new(head, head.Word(1) + (i + 1), body, instruments, values[i]));
                    break;
                default:
                    throw head.Mistake($"a recipe starts with sound, series or music, not with {head.Words[0]}");
            }
            block.Clear();
        }
    }

    Recipe(TextLine head, string id, List<TextLine> lines, Dictionary<string, Instrument> instruments, string value)
    {
        (Line, Id, Source) = (head, id, string.Join('\n', lines.Select(line => line.Text).Append(value).Prepend(id)));
        var part = Parts[""] = new();
        foreach (var line in lines)
        {
            if (line.Text.IndexOf(':') is >= 0 and var colon)
            {
                part.Voices.Add(
                    ReadVoice(
                        line,
                        line.Text[..colon].Split(' ', StringSplitOptions.RemoveEmptyEntries),
                        line.Text[(colon + 1)..].Replace("$", value),
                        instruments
                    )
                );
                continue;
            }
            switch (line.Words[0])
            {
                case "level":
                    Level = line.Number(1);
                    break;
                case "step":
                    Step = line.Number(1);
                    break;
                case "room":
                    Room = line.Number(1);
                    break;
                case "loop":
                    Loops = true;
                    break;
                case "method":
                    Method = line.Word(1) is "unique" or "overwrite" or "overlay"
                        ? line.Word(1)
                        : throw line.Mistake("a method is unique, overwrite or overlay");
                    break;
                case "tempo":
                    Tempo = line.Number(1);
                    break;
                case "beats":
                    Beats = line.Whole(1);
                    break;
                case "swing":
                    Swing = line.Number(1);
                    break;
                case "loose":
                    Loose = line.Number(1);
                    break;
                case "form":
                    Form.AddRange(line.Words[1..]);
                    break;
                case "part":
                    part = Parts[line.Word(1)] = new();
                    break;
                case "chords":
                    part.Chords.AddRange(line.Words[1..].Select(name => new Chord(line, name)));
                    break;
                default:
                    throw line.Mistake($"a sound knows no {line.Words[0]}{Spelling.Hint(line.Words[0], Options)}");
            }
        }
        if (Form.Count == 0)
            Form.Add("");
        foreach (var name in Form)
            if (!Parts.TryGetValue(name, out var named) || named.Voices.Count == 0)
                throw head.Mistake($"the part {name} is empty");
    }

    static Voice ReadVoice(TextLine line, string[] words, string notes, Dictionary<string, Instrument> instruments)
    {
        if (words.Length == 0 || !instruments.TryGetValue(words[0], out var instrument))
            throw line.Mistake(
                $"there is no instrument {words.FirstOrDefault()}{Spelling.Hint(words.FirstOrDefault() ?? "", instruments.Keys)}"
            );
        var voice = new Voice(line, instrument, notes);
        for (var i = 1; i < words.Length; i += 2)
        {
            var number =
                i + 1 < words.Length ? line.Number(words[i + 1]) : throw line.Mistake($"{words[i]} needs a number");
            switch (words[i])
            {
                case "vol":
                    voice.Volume = number;
                    break;
                case "pan":
                    voice.Pan = number;
                    break;
                case "at":
                    voice.At = number;
                    break;
                case "up":
                    voice.Up = number;
                    break;
                case "step":
                    voice.Step = number;
                    break;
                case "echo":
                    voice.Echo = (number, 0.45f);
                    break;
                default:
                    throw line.Mistake($"a voice knows vol, pan, at, up, step and echo, no {words[i]}");
            }
        }
        return voice;
    }
}
