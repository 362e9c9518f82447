namespace ContentBuilder;

/// <summary>Renders a recipe: every note of every voice, the room around them, and a loudness that fits the other sounds.</summary>
static class Mixer
{
    public const int EffectRate = 44100;

    /// <summary>
    /// Decibels below full scale, as they come out of the loudspeakers: the strokes of effects, and tunes as a whole. In play,
    /// where effects come one upon another, the music then lies 6 to 8 under them.
    /// </summary>
    const float EffectLoudness = -15.5f,
        MusicLoudness = -26;
    const float HighestPeak = 0.89f,
        Inaudible = 1.5e-3f;

    /// <summary>The peaks of effects are rounded from the one level up and never pass the other, and a sound that would need more is softer.</summary>
    const float RoundFrom = 0.25f,
        RoundTo = 0.5f,
        MostRounded = 1.8f * RoundTo;

    /// <summary>The samples of both channels; of an effect only the left one is used.</summary>
    public static (float[] Left, float[] Right) Render(Recipe recipe)
    {
        var rate = recipe.IsMusic ? PackedMusic.SampleRate : EffectRate;
        var performance = new Performance(recipe);
        var (left, right) = Record(recipe, performance, rate);

        if (recipe.IsMusic || recipe.Loops)
        {
            var length = (int)(performance.Seconds * rate);
            left = Fold(left, length);
            right = Fold(right, length);
            var gain = Math.Min(MissingGain(recipe, left, right, rate), HighestPeak / PeakOf([.. left, .. right]));
            return (Amplify(left, gain), Amplify(right, gain));
        }

        float[] mono = [.. left.Zip(right, (one, other) => (one + other) / 2)];
        mono = Trim(LevelStrokes(recipe, mono, rate), rate);
        return (mono, mono);
    }

    /// <summary>All notes in their room, until the last has died away.</summary>
    static (float[] Left, float[] Right) Record(Recipe recipe, Performance performance, int rate)
    {
        var end = performance.Notes.Max(played => played.Note.At + played.Note.Length + Synth.Tail(played.Instrument));
        var length = (int)((end + Room.Seconds) * rate) + rate;
        var left = new float[length];
        var right = new float[length];
        var intoRoom = new float[length];

        var synth = new Synth(rate, recipe.Seed);
        foreach (var (instrument, note, pan) in performance.Notes)
        {
            var sound = synth.Play(instrument, note);
            var start = (int)(note.At * rate);
            var angle = (pan + 1) * MathF.PI / 4;
            Add(sound, left.AsSpan(start), MathF.Cos(angle));
            Add(sound, right.AsSpan(start), MathF.Sin(angle));
            Add(sound, intoRoom.AsSpan(start), instrument.Room * recipe.Room);
        }
        new Room(rate).AddTo(left, right, intoRoom);
        return (left, right);
    }

    static void Add(float[] sound, Span<float> track, float gain)
    {
        for (var i = 0; i < sound.Length && i < track.Length; i++)
            track[i] += sound[i] * gain;
    }

    /// <summary>What still sounds at the end sounds on at the start: the loop has no seam.</summary>
    static float[] Fold(float[] sound, int length)
    {
        var folded = new float[length];
        for (var i = 0; i < sound.Length; i++)
            folded[i % length] += sound[i];
        return folded;
    }

    /// <summary>
    /// Effects that begin in the same frame add up by their peaks, while the ear goes by what follows. So the first
    /// milliseconds are rounded off, and there is room for the rest.
    /// </summary>
    static float[] LevelStrokes(Recipe recipe, float[] sound, int rate)
    {
        const int Passes = 3; // what is rounded is softer than it was
        var (gain, most) = (1f, MostRounded / PeakOf(sound));
        var rounded = sound;
        for (var pass = 0; pass < Passes; pass++)
        {
            gain = Math.Min(gain * MissingGain(recipe, rounded, rounded, rate), most);
            rounded = Array.ConvertAll(sound, sample => Round(sample * gain));
        }
        return rounded;
    }

    static float Round(float sample)
    {
        const float Room = RoundTo - RoundFrom;
        var over = Math.Abs(sample) - RoundFrom;
        return over <= 0 ? sample : MathF.CopySign(RoundFrom + Room * MathF.Tanh(over / Room), sample);
    }

    static float PeakOf(float[] sound) => Math.Max(sound.Max(Math.Abs), 1e-6f);

    /// <summary>The factor that brings a sound to its loudness.</summary>
    static float MissingGain(Recipe recipe, float[] left, float[] right, int rate)
    {
        var share = SoundChannel.Share * (recipe.IsMusic ? 1 : SoundChannel.ShareOfOneChannel);
        var meter = new LoudnessMeter(rate);
        for (var i = 0; i < left.Length; i++)
            meter.Add(left[i] * share, right[i] * share);
        var missing = recipe.Level + (recipe.IsMusic ? MusicLoudness - meter.Whole : EffectLoudness - meter.Loudest);
        return (float)Math.Pow(10, missing / 20);
    }

    static float[] Amplify(float[] sound, float gain) => Array.ConvertAll(sound, sample => sample * gain);

    /// <summary>Cuts off the inaudible end, with a short fade.</summary>
    static float[] Trim(float[] sound, int rate)
    {
        var end = Array.FindLastIndex(sound, sample => Math.Abs(sample) > Inaudible) + 1;
        var fade = Math.Min(end, rate / 16);
        var trimmed = sound[..end];
        for (var i = 0; i < fade; i++)
            trimmed[end - 1 - i] *= (float)i / fade;
        return trimmed;
    }
}
