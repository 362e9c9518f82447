/*
 * Measures the built sounds and gives a text table, quietest first within each group, with a
 * summary line after each group. Tell drives it: Measure decodes a file and feeds its samples to a
 * loudness meter, and Line sets the figures in columns. The lines are made only as the caller asks
 * for them, so the sounds must be built by then.
 */
using System.Runtime.InteropServices;

namespace ContentBuilder;

/// <summary>Tells how loud each sound came out, so that a new one can be held against the others.</summary>
static class SoundList
{
    sealed record Row(string Name, float Level, double Loudness, double Peak, double Seconds);

    public static IEnumerable<string> Tell(SoundFolder sounds)
    {
        yield return $"{"sound", -44}{"asked", 7}{"loudness", 10}{"peak", 8}{"seconds", 9}";
        foreach (var group in sounds.Rendered.GroupBy(static sound => sound.Group))
        {
            var rows = group.AsParallel().Select(Measure).OrderBy(static row => row.Loudness).ToList();
            foreach (var row in rows)
                yield return Line($"{row.Name}@{group.Key}", row.Level, row.Loudness, row.Peak, row.Seconds);
            // GroupBy gives no empty groups, so this row exists; of four rows it is the third,
            // index 2. Only the peak in the summary is taken from the whole group.
            var middle = rows[rows.Count / 2];
            yield return Line(
                $"{group.Key}: the middle of {rows.Count}, the highest peak",
                middle.Level,
                middle.Loudness,
                rows.Max(static row => row.Peak),
                middle.Seconds
            );
        }
    }

    /// <summary>
    /// The widths must match those of the heading in Tell.
    /// </summary>
    static string Line(string name, float level, double loudness, double peak, double seconds) =>
        FormattableString.Invariant($"{name, -44}{level, 7:0}{loudness, 10:0.0}{peak, 8:0.0}{seconds, 9:0.0}");

    /// <summary>As it comes out of the loudspeakers: music as a whole, an effect by its loudest stroke.</summary>
    static Row Measure((string Group, Recipe Recipe, CachedFile File) sound)
    {
        var bytes = sound.File.Read();
        var clip = new AudioClip(sound.Recipe.Id, new MemoryStream(bytes), bytes.Length, () => bytes);
        var samples = MemoryMarshal.Cast<byte, short>(clip.ReadSamples());
        var share = SoundChannel.Share * (clip.Channels == 1 ? SoundChannel.ShareOfOneChannel : 1) / short.MaxValue;
        var meter = new LoudnessMeter(clip.SampleRate);
        // With one channel both arguments are the same sample; with two they are neighbours, left
        // and right.
        for (var i = 0; i < samples.Length; i += clip.Channels)
            meter.Add(samples[i] * share, samples[i + clip.Channels - 1] * share);
        // The floor of 1e-6 makes silence -120 decibels instead of minus infinity.
        return new(
            sound.Recipe.Id,
            sound.Recipe.Level,
            sound.Recipe.IsMusic ? meter.Whole : meter.Loudest,
            20 * Math.Log10(Math.Max(meter.Peak, 1e-6)),
            clip.Seconds
        );
    }
}
