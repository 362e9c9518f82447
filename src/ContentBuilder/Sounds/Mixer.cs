namespace ContentBuilder;

/// <summary>Renders a recipe: every note of every voice, the room around them, and a loudness that fits the other sounds.</summary>
public static class Mixer
{
    public const int EffectRate = 44100,
        MusicRate = 32000;

    /// <summary>Loudest tenth of a second, in decibels below full scale. Music stays 12 below the effects.</summary>
    const float EffectLoudness = -17,
        MusicLoudness = -29;
    const float HighestPeak = 0.89f,
        Inaudible = 1.5e-3f;

    public sealed record Sound(float[] Left, float[] Right, int SampleRate, bool IsStereo);

    public static Sound Render(Recipe recipe)
    {
        var rate = recipe.IsMusic ? MusicRate : EffectRate;
        var synth = new Synth(rate);
        var random = new Random(7);
        var beat = 60 / recipe.Tempo;
        var played = new List<(Recipe.Voice Voice, Note Note, float Pan)>();
        var length = 0f;
        foreach (var part in recipe.Form.Select(name => recipe.Parts[name]))
        {
            foreach (var voice in part.Voices)
            {
                var notes = new Notation(voice.Line);
                foreach (
                    var note in recipe.IsMusic
                        ? notes.ReadBars(voice.Notes, recipe.Beats * beat, part.Bars, part.Chords)
                        : notes.ReadSteps(voice.Notes, voice.Step > 0 ? voice.Step : recipe.Step)
                )
                    Place(voice, note);
            }
            length = recipe.IsMusic
                ? length + part.Bars * recipe.Beats * beat
                : played.Max(item => item.Note.At + item.Note.Length);
        }

        void Place(Recipe.Voice voice, Note note)
        {
            var at = recipe.Swing > 0 ? Swung(note.At / beat, recipe.Swing) * beat : note.At;
            if (recipe.Loose > 0)
                at = Math.Max(0, at + (random.NextSingle() - 0.5f) * 2 * recipe.Loose);
            var loudness = note.Loudness * voice.Volume * (recipe.Loose > 0 ? 0.92f + random.NextSingle() * 0.16f : 1);
            note = note with
            {
                At = length + at + voice.At,
                Key = note.Key + voice.Up,
                KeyTo = note.KeyTo + voice.Up,
                Loudness = loudness,
            };
            played.Add((voice, note, voice.Pan));
            for (var (echo, side) = (1, -1); voice.Echo.Beats > 0 && echo <= 4; echo++, side = -side)
                played.Add(
                    (
                        voice,
                        note with
                        {
                            At = note.At + echo * voice.Echo.Beats * beat,
                            Loudness = loudness * MathF.Pow(voice.Echo.Left, echo),
                        },
                        side * 0.6f
                    )
                );
        }

        var end =
            played.Max(item => item.Note.At + item.Note.Length + Synth.Tail(item.Voice.Instrument)) + Room.Seconds;
        var (left, right, send) = (
            new float[(int)(end * rate) + rate],
            new float[(int)(end * rate) + rate],
            new float[(int)(end * rate) + rate]
        );
        foreach (var (voice, note, pan) in played)
        {
            var sound = synth.Play(voice.Instrument, note);
            var (toLeft, toRight) = (MathF.Cos((pan + 1) * MathF.PI / 4), MathF.Sin((pan + 1) * MathF.PI / 4));
            var (start, room) = ((int)(note.At * rate), voice.Instrument.Room * recipe.Room);
            for (var i = 0; i < sound.Length && start + i < left.Length; i++)
            {
                left[start + i] += sound[i] * toLeft;
                right[start + i] += sound[i] * toRight;
                send[start + i] += sound[i] * room;
            }
        }
        new Room(rate).AddTo(left, right, send);

        if (recipe.IsMusic || recipe.Loops)
        {
            // What still sounds at the end sounds on at the start: the loop has no seam.
            var whole = (int)(length * rate);
            (left, right) = (Fold(left, whole), Fold(right, whole));
        }
        else if (!recipe.IsMusic)
        {
            for (var i = 0; i < left.Length; i++)
                left[i] = right[i] = (left[i] + right[i]) / 2;
        }
        Level(left, right, rate, (recipe.IsMusic ? MusicLoudness : EffectLoudness) + recipe.Level);
        if (!recipe.IsMusic && !recipe.Loops)
            left = right = Trim(left, rate);
        return new(left, right, rate, recipe.IsMusic);
    }

    static float Swung(float beats, float swing)
    {
        var (whole, part) = (MathF.Floor(beats), beats - MathF.Floor(beats));
        return whole + (part < 0.499f ? part * (1 + swing) : 0.5f * (1 + swing) + (part - 0.5f) * (1 - swing));
    }

    static float[] Fold(float[] sound, int length)
    {
        var folded = new float[length];
        for (var i = 0; i < sound.Length; i++)
            folded[i % length] += sound[i];
        return folded;
    }

    static void Level(float[] left, float[] right, int rate, float decibels)
    {
        // Ears care little for the lowest tones, so they don't count.
        var (loudest, window, sum, low) = (0f, rate / 10, 0f, 0f);
        var soft = 1 - MathF.Exp(-2 * MathF.PI * 180 / rate);
        var squares = new float[left.Length];
        for (var i = 0; i < left.Length; i++)
        {
            var both = (left[i] + right[i]) / 2;
            low += (both - low) * soft;
            squares[i] = (both - low) * (both - low);
            sum += squares[i] - (i >= window ? squares[i - window] : 0);
            loudest = Math.Max(loudest, sum / window);
        }
        var peak = Math.Max(left.Max(Math.Abs), right.Max(Math.Abs));
        var gain = Math.Min(
            MathF.Pow(10, decibels / 20) / MathF.Sqrt(Math.Max(loudest, 1e-12f)),
            HighestPeak / Math.Max(peak, 1e-6f)
        );
        for (var i = 0; i < left.Length; i++)
        {
            left[i] *= gain;
            if (left != right)
                right[i] *= gain;
        }
    }

    static float[] Trim(float[] sound, int rate)
    {
        var end = Array.FindLastIndex(sound, sample => Math.Abs(sample) > Inaudible) + 1;
        var fade = Math.Min(end, rate / 16);
        var trimmed = sound[..end];
        for (var i = 0; i < fade; i++)
            trimmed[end - 1 - i] *= (float)i / fade;
        return trimmed;
    }

    /// <summary>A plain wave file with 16 bits a sample.</summary>
    public static byte[] ToWave(Sound sound)
    {
        var channels = sound.IsStereo ? 2 : 1;
        var length = sound.Left.Length * channels * 2;
        using var stream = new MemoryStream(length + 44);
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        writer.Write(length + 36);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)channels);
        writer.Write(sound.SampleRate);
        writer.Write(sound.SampleRate * channels * 2);
        writer.Write((short)(channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(length);
        for (var i = 0; i < sound.Left.Length; i++)
        {
            writer.Write((short)MathF.Round(sound.Left[i] * short.MaxValue));
            if (sound.IsStereo)
                writer.Write((short)MathF.Round(sound.Right[i] * short.MaxValue));
        }
        writer.Flush();
        return stream.ToArray();
    }
}
