namespace Zemvora2;

/// <summary>Changes the pitch of a sound that has just begun, if one has.</summary>
public static class SoundPitch
{
    public const int StepsOfOctave = 5;

    /// <summary>Either way. It stays below a quarter of a tone, since most sounds have notes.</summary>
    const float Variation = 0.015f;

    /// <summary>The scale that cascades climb and the music is written in; in semitones.</summary>
    static readonly int[] _scale = [0, 2, 4, 7, 9];

    /// <summary>So many steps up the scale, or down; it sounds up to an octave away.</summary>
    public static void Raise(this SoundChannel? channel, int steps)
    {
        var octave = (int)Math.Floor((double)steps / StepsOfOctave);
        channel?.Pitch = MathF.Pow(2, octave + _scale[steps - octave * StepsOfOctave] / 12f);
    }

    /// <summary>What is heard all the time is never quite the same.</summary>
    public static void Vary(this SoundChannel? channel) =>
        channel?.Pitch *= Rand.Looks.Range(1 - Variation, 1 + Variation);
}
