/*
 * Builds short recipes, loads the resulting clip and judges it by its peaks instead of by exact
 * samples. Record does this for all tests: it cuts the clip into equal parts of a second and takes
 * the highest swing of each channel. The tests then either turn the peaks into a readable list of
 * strokes, or require that two recipes give the same peaks.
 */
using Engine;

namespace ContentBuilder.Tests;

/// <summary>What comes out of the loudspeakers for what a recipe says.</summary>
public sealed class SoundRecipeTests
{
    /// <summary>At 60 beats a minute. Each stroke is heard at a beat, so loud in percent of the loudest, and on a side.</summary>
    [Theory]
    [InlineData(
        "bell : C6? . C6 . | % | C6! . . .",
        "0 45 middle, 2 75 middle, 4 45 middle, 6 75 middle, 8 100 middle"
    )]
    [InlineData("bell echo 1 : C6 . . . | . . . .", "0 100 middle, 1 45 left, 2 20 right, 3 10 left, 4 5 right")]
    [InlineData(
        "bell pan -1 vol 0.5 : C6 . . .\n  bell pan 1 : . C6 . . | . . . .",
        "0 50 left, 1 100 right, 4 50 left"
    )]
    [InlineData("bell at 0.5 : C6 . (C6 C6) .", "0.5 100 middle, 2.5 100 middle, 3 100 middle")]
    [InlineData("swing 0.5\n  bell : C6 . (C6 C6) .", "0 100 middle, 2 100 middle, 2.75 100 middle")]
    public void Strokes_sound_when_and_where_their_voice_says(string voices, string heard)
    {
        // At 60 beats a minute a beat lasts one second, so four peaks a second are one for each
        // quarter of a beat, and the part i starts at beat i / 4. That is fine enough to see the
        // swing move a stroke from 2.5 to 2.75.
        var quarters = Record("bgm", $"music tune\n  tempo 60\n  {voices}", peaksPerSecond: 4)
            .Peaks.Select(
                static (peak, i) => (Beat: i / 4f, peak.Left, peak.Right, Loudness: float.Hypot(peak.Left, peak.Right))
            )
            .ToList();
        var loudest = quarters.Max(static quarter => quarter.Loudness);
        // Loudness is rounded to steps of 5 percent, and what rounds to 0 counts as silence. The
        // side is near -1 with all sound on the left, 0 with both alike and 1 on the right.
        var strokes =
            from quarter in quarters
            let percent = 5 * MathF.Round(20 * quarter.Loudness / loudest)
            where percent > 0
            let side = MathF.Round((quarter.Right - quarter.Left) / quarter.Loudness)
            select FormattableString.Invariant(
                $"{quarter.Beat} {percent} {(side < 0 ? "left" : side > 0 ? "right" : "middle")}"
            );
        Assert.Equal(heard, string.Join(", ", strokes));
    }

    [Theory]
    [InlineData("", 1.8, 2)] // it dies away
    [InlineData("loop", 1.5, 1.5)]
    public void A_looping_effect_sounds_on_over_its_seam(string loops, double shortest, double longest)
    {
        // Three places of half a second make 1.5 seconds. The loop must keep to that length, while
        // the plain effect goes on for its fading end.
        var (seconds, peaks) = Record(
            "ingame",
            $"sound hum\n  step 0.5\n  {loops}\n  hum : C4 - -",
            peaksPerSecond: 50
        );
        Assert.InRange(seconds, shortest - 0.001, longest + 0.001);
        // The last fiftieth of a second must be louder than half the middle of the clip only if it
        // loops; otherwise the note has faded by then.
        Assert.Equal(loops != "", peaks[^1].Left > peaks[peaks.Count / 2].Left / 2);
    }

    [Theory]
    [InlineData("hum up 12 : C4>G4 E4", "hum : C5>G5 E5")]
    [InlineData("hum up -12 at 0.5 : C5>G4", "hum : . C4>G3")]
    public void A_voice_that_is_raised_sounds_as_if_it_was_written_so(string raised, string written) =>
        Assert.Equal(Hear(written), Hear(raised));

    [Fact]
    public void A_series_climbs_as_its_notes_do()
    {
        // The $ takes one entry of the series at a time, and the group in brackets is one entry.
        // This gives three sounds, tone1 to tone3.
        const string Series = "series tone : C4 E4 (G4 C5)\n  hum : $ C4";
        foreach (var (i, notes) in ((string[])["C4 C4", "E4 C4", "(G4 C5) C4"]).Index())
        {
            var name = $"tone{i + 1}";
            Assert.Equal(
                Record("ingame", $"sound {name}\n  hum : {notes}", 2000).Peaks,
                Record("ingame", Series, 2000, name).Peaks
            );
        }
    }

    /// <summary>
    /// So many peaks a second follow the course of the wave closely enough to tell pitches apart,
    /// which a coarse volume curve would not.
    /// </summary>
    static List<(float, float)> Hear(string voice) =>
        Record("ingame", $"sound tone\n  step 0.5\n  {voice}", peaksPerSecond: 2000).Peaks;

    /// <summary>Builds a sound, and gives its length and how far both channels swing in each part of a second.</summary>
    static (double Seconds, List<(float Left, float Right)> Peaks) Record(
        string group,
        string recipe,
        int peaksPerSecond,
        string? name = null
    )
    {
        using var content = new TestContent(
            (
                "sounds/instruments.txt",
                "instrument bell\n  partial 1 1 0.1\n  room 0\ninstrument hum\n  sine 1\n  envelope 0.002 0.1 1 0.5\n  room 0"
            ),
            ($"sounds/sound/{group}/a.txt", recipe)
        );
        // A recipe with a mistake fails here with its message, before a missing archive could hide
        // the reason.
        Assert.Empty(content.Build());
        // Without a name, the second word of the recipe is used: "music tune" gives tune. A series
        // needs the name, as its sounds carry a number.
        var clip = new Archive(content.Built("sound_*")).Load<AudioClip>(name ?? recipe.Split(' ', '\n')[1])!;
        // Two bytes make a sample, and the channels alternate. The cast to float comes before Abs,
        // which would throw for the short -32768.
        var peaks = clip.ReadSamples()
            .Chunk(2)
            .Select(static sample => Math.Abs((float)BitConverter.ToInt16(sample)))
            .Chunk(clip.Channels * clip.SampleRate / peaksPerSecond)
            .Select(part => (Highest(part, 0), Highest(part, clip.Channels - 1)));
        return (clip.Seconds, [.. peaks]);

        // With a single channel both calls read channel 0, so left and right are equal.
        float Highest(float[] part, int channel) => part.Where((_, i) => i % clip.Channels == channel).Max();
    }
}
