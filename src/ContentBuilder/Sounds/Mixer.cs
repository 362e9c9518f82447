namespace ContentBuilder;

/// <summary>Renders a recipe: every note of every voice, the room around them, and a loudness that fits the other sounds.</summary>
static class Mixer
{
    public const int EffectRate = 44100;

    /// <summary>Loudest tenth of a second, in decibels below full scale. Music stays 12 below the effects.</summary>
    const float EffectLoudness = -17,
        MusicLoudness = -29;
    const float HighestPeak = 0.89f,
        Inaudible = 1.5e-3f;

    /// <summary>Ears care little for tones below this many hertz, so they don't count as loudness.</summary>
    const float LowestCounted = 180;

    /// <summary>The samples of both channels; of an effect only the left one is used.</summary>
    public static (float[] Left, float[] Right) Render(Recipe recipe)
    {
        var rate = recipe.IsMusic ? PackedMusic.SampleRate : EffectRate;
        var decibels = (recipe.IsMusic ? MusicLoudness : EffectLoudness) + recipe.Level;
        var performance = new Performance(recipe);
        var (left, right) = Record(performance, rate, recipe.Room);

        if (recipe.IsMusic || recipe.Loops)
        {
            var length = (int)(performance.Seconds * rate);
            left = Fold(left, length);
            right = Fold(right, length);
            var gain = GainFor(left, right, rate, decibels);
            return (Amplify(left, gain), Amplify(right, gain));
        }

        float[] mono = [.. left.Zip(right, (one, other) => (one + other) / 2)];
        mono = Amplify(mono, GainFor(mono, mono, rate, decibels));
        mono = Trim(mono, rate);
        return (mono, mono);
    }

    /// <summary>All notes in their room, until the last has died away.</summary>
    static (float[] Left, float[] Right) Record(Performance performance, int rate, float room)
    {
        var end = performance.Notes.Max(played => played.Note.At + played.Note.Length + Synth.Tail(played.Instrument));
        var length = (int)((end + Room.Seconds) * rate) + rate;
        var left = new float[length];
        var right = new float[length];
        var intoRoom = new float[length];

        var synth = new Synth(rate);
        foreach (var (instrument, note, pan) in performance.Notes)
        {
            var sound = synth.Play(instrument, note);
            var start = (int)(note.At * rate);
            var angle = (pan + 1) * MathF.PI / 4;
            Add(sound, left.AsSpan(start), MathF.Cos(angle));
            Add(sound, right.AsSpan(start), MathF.Sin(angle));
            Add(sound, intoRoom.AsSpan(start), instrument.Room * room);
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

    /// <summary>The factor that brings a sound to the loudness, or as near as its peak allows.</summary>
    static float GainFor(float[] left, float[] right, int rate, float decibels)
    {
        var power = Math.Max(LoudestPower(left, right, rate), 1e-12f);
        var peak = Math.Max(left.Concat(right).Max(Math.Abs), 1e-6f);
        return Math.Min(MathF.Pow(10, decibels / 20) / MathF.Sqrt(power), HighestPeak / peak);
    }

    /// <summary>The mean square of the loudest tenth of a second.</summary>
    static float LoudestPower(float[] left, float[] right, int rate)
    {
        var window = rate / 10;
        var smoothing = 1 - MathF.Exp(-2 * MathF.PI * LowestCounted / rate);
        var squares = new float[left.Length];
        var lowTones = 0f;
        var sum = 0f;
        var loudest = 0f;
        for (var i = 0; i < left.Length; i++)
        {
            var both = (left[i] + right[i]) / 2;
            lowTones += (both - lowTones) * smoothing;
            squares[i] = (both - lowTones) * (both - lowTones);
            sum += squares[i] - (i >= window ? squares[i - window] : 0);
            loudest = Math.Max(loudest, sum / window);
        }
        return loudest;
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
