namespace ContentBuilder;

/// <summary>A recipe as it is played: when each note sounds, with swing, loose timing and echoes.</summary>
sealed class Performance
{
    /// <summary>Pan is -1 left, 1 right.</summary>
    public sealed record Played(Instrument Instrument, Note Note, float Pan);

    const int Echoes = 4;
    const float EchoPan = 0.6f;

    readonly Recipe _recipe;

    /// <summary>Seeded, so that the same recipe always gives the same sound.</summary>
    readonly Random _random = new(7);

    public Performance(Recipe recipe)
    {
        _recipe = recipe;
        foreach (var part in recipe.Form.Select(name => recipe.Parts[name]))
        {
            foreach (var voice in part.Voices)
            foreach (var note in Read(part, voice))
                Play(voice, note);
            if (recipe.IsMusic)
                Seconds += part.Bars * recipe.Beats * BeatSeconds;
            else
                Seconds = Notes.Max(played => played.Note.At + played.Note.Length);
        }
    }

    public List<Played> Notes { get; } = [];

    /// <summary>Its length, without what rings on behind the last note.</summary>
    public float Seconds { get; }

    float BeatSeconds => 60 / _recipe.Tempo;

    IEnumerable<Note> Read(Recipe.Part part, Recipe.Voice voice)
    {
        var notation = new Notation(voice.Line);
        return _recipe.IsMusic
            ? notation.ReadBars(voice.Notes, _recipe.Beats * BeatSeconds, part.Bars, part.Chords)
            : notation.ReadSteps(voice.Notes, voice.Step > 0 ? voice.Step : _recipe.Step);
    }

    /// <summary>Adds a note of the part that begins at the present length.</summary>
    void Play(Recipe.Voice voice, Note written)
    {
        var at = _recipe.Swing > 0 ? Swung(written.At / BeatSeconds) * BeatSeconds : written.At;
        var loudness = written.Loudness * voice.Volume;
        if (_recipe.Loose > 0)
        {
            at = Math.Max(0, at + (_random.NextSingle() - 0.5f) * 2 * _recipe.Loose);
            loudness *= 0.92f + _random.NextSingle() * 0.16f;
        }
        var note = written with
        {
            At = Seconds + at + voice.At,
            Key = written.Key + voice.Up,
            KeyTo = written.KeyTo + voice.Up,
            Loudness = loudness,
        };
        Notes.Add(new(voice.Instrument, note, voice.Pan));
        if (voice.Echo.Beats > 0)
            AddEchoes(voice, note);
    }

    /// <summary>Echoes come from the left and the right in turn.</summary>
    void AddEchoes(Recipe.Voice voice, Note note)
    {
        for (var number = 1; number <= Echoes; number++)
        {
            var echo = note with
            {
                At = note.At + number * voice.Echo.Beats * BeatSeconds,
                Loudness = note.Loudness * MathF.Pow(voice.Echo.Left, number),
            };
            Notes.Add(new(voice.Instrument, echo, number % 2 == 1 ? -EchoPan : EchoPan));
        }
    }

    /// <summary>Stretches the first half of each beat and shortens the second.</summary>
    float Swung(float beats)
    {
        var whole = MathF.Floor(beats);
        var part = beats - whole;
        var (stretched, shortened) = (1 + _recipe.Swing, 1 - _recipe.Swing);
        return whole + (part < 0.499f ? part * stretched : 0.5f * stretched + (part - 0.5f) * shortened);
    }
}
