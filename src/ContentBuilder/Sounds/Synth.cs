/*
 * Renders a note as samples of one channel. Play lets Ring, Hold and Blow add struck partials,
 * steady waves and noise to one buffer, then filters the sum and shapes its start and end. They
 * all take their pitch from FrequencyAt, once for each block. Start phases and noise are drawn
 * from one seeded generator, so a note depends on the seed and on the notes played before it.
 */
using static ContentBuilder.Instrument;

namespace ContentBuilder;

/// <summary>Plays single notes of an instrument into a buffer.</summary>
sealed class Synth(int sampleRate, int seed)
{
    /// <summary>Pitch, filter and vibrato move in steps of so many samples.</summary>
    const int Block = 32;
    const float SilenceLog = 6.9f; // a thousandth of the loudness counts as gone

    /// <summary>
    /// The last of the 4097 entries repeats the start of the circle, so that the final step has a
    /// right neighbour to blend with.
    /// </summary>
    static readonly float[] Sines = [.. Enumerable.Range(0, 4097).Select(i => (float)Math.Sin(2 * Math.PI * i / 4096))];

    readonly Random _random = new(seed);

    /// <summary>The sine of a phase that runs from 0 to 1.</summary>
    static float Sine(double phase)
    {
        // A phase just below 1 can round up to 1 as a float, which makes left 4096; the Min below
        // keeps the neighbour inside the table.
        var at = (float)(phase - Math.Floor(phase)) * 4096;
        var left = (int)at;
        return Sines[left] + (Sines[Math.Min(left + 1, 4096)] - Sines[left]) * (at - left);
    }

    /// <summary>Seconds that a note sounds after its end.</summary>
    public static float Tail(Instrument instrument) =>
        Math.Max(
            instrument.Release,
            Math.Max(
                instrument.Partials.Select(partial => partial.Seconds).DefaultIfEmpty().Max(),
                instrument.Noises.Select(noise => noise.Seconds).DefaultIfEmpty().Max()
            )
        );

    /// <summary>
    /// The buffer covers the note and its tail, and the extra block guarantees room for the closing
    /// fade.
    /// </summary>
    public float[] Play(Instrument instrument, Note note)
    {
        var sound = new float[(int)((note.Length + Tail(instrument)) * sampleRate) + Block];
        foreach (var partial in instrument.Partials)
            Ring(sound, instrument, note, partial);
        foreach (var wave in instrument.Waves)
            Hold(sound, instrument, note, wave);
        foreach (var noise in instrument.Noises)
            Blow(sound, instrument, note, noise);
        if (instrument.Lowpass is { } lowpass)
        {
            var filter = new Filter(sampleRate);
            for (var i = 0; i < sound.Length; i++)
            {
                if (i % Block == 0)
                {
                    var (time, frequency) = ((float)i / sampleRate, FrequencyAt(instrument, note, i));
                    var (from, to) = (lowpass.From.At(frequency), lowpass.To.At(frequency));
                    // The cutoff glides from From to To, with about 5% of the way left after
                    // Seconds: from 4000 to 1000 it has then come down to about 1150.
                    filter.Tune(to + (from - to) * MathF.Exp(-3 * time / lowpass.Seconds));
                }
                sound[i] = filter.Low(sound[i]);
            }
        }
        // The first moments rise softly, whatever made them.
        var attack = Math.Max(1, (int)(instrument.Attack * sampleRate));
        for (var i = 0; i < attack && i < sound.Length; i++)
            sound[i] *= 0.5f - 0.5f * MathF.Cos(MathF.PI * i / attack);
        // The very last sample is multiplied by 0, so whatever still rings at the end of the
        // buffer stops without a click.
        for (var i = 0; i < Block; i++)
            sound[^(i + 1)] *= (float)i / Block;
        return sound;
    }

    /// <summary>
    /// The key moves in a straight line from Key to KeyTo over the note and then stays. Vibrato
    /// grows to full depth in 0.3 seconds. A drop starts at Ratio times the pitch and settles: with
    /// a ratio of 2 it is only about 1.02 times too high after Drop.Seconds.
    /// </summary>
    float FrequencyAt(Instrument instrument, Note note, int sample)
    {
        var time = (float)sample / sampleRate;
        var key = note.Key + (note.KeyTo - note.Key) * Math.Min(1, time / note.Length);
        if (instrument.Vibrato.Hertz > 0)
            key +=
                instrument.Vibrato.Cents
                / 100
                * Math.Min(1, time / 0.3f)
                * MathF.Sin(2 * MathF.PI * instrument.Vibrato.Hertz * time);
        var drop =
            instrument.Drop.Seconds > 0
                ? 1 + (instrument.Drop.Ratio - 1) * MathF.Exp(-4 * time / instrument.Drop.Seconds)
                : 1;
        return Note.Frequency(key) * drop;
    }

    /// <summary>A struck partial: high notes fade sooner, as wood and metal do.</summary>
    void Ring(float[] sound, Instrument instrument, Note note, Partial partial)
    {
        // At 440 hertz the time is as written, at 880 it is about 0.76 of that, and at 110 the
        // factor of 1.74 is held to 1.6.
        var seconds = partial.Seconds * Math.Clamp(MathF.Pow(440 / Note.Frequency(note.Key), 0.4f), 0.4f, 1.6f);
        // Multiplied in at every sample, this brings the level to a thousandth after the given
        // seconds. The end of the note plays no part in it.
        var fade = MathF.Exp(-SilenceLog / (seconds * sampleRate));
        var (level, phase) = (partial.Level * note.Loudness, 0.0);
        for (var i = 0; i < sound.Length && level > 1e-5f; i += Block)
        {
            var frequency = FrequencyAt(instrument, note, i) * partial.Ratio;
            // Near half the sample rate a tone would fold back as a false one, so the partial ends
            // here for good.
            if (frequency > sampleRate * 0.45f)
                return;
            var step = (double)frequency / sampleRate;
            for (var j = i; j < Math.Min(i + Block, sound.Length); j++, phase += step, level *= fade)
                sound[j] += Sine(phase) * level;
        }
    }

    void Hold(float[] sound, Instrument instrument, Note note, Wave wave)
    {
        var phase = _random.NextDouble();
        for (var i = 0; i < sound.Length; i += Block)
        {
            var step = FrequencyAt(instrument, note, i) * wave.Ratio / sampleRate;
            if (step > 0.45f)
                return;
            for (var j = i; j < Math.Min(i + Block, sound.Length); j++)
            {
                sound[j] +=
                    Shaped(wave.Shape, (float)phase, step) * wave.Level * note.Loudness * Envelope(instrument, note, j);
                // A step is at most 0.45 here, so taking away 1 once is enough to keep the phase
                // below 1.
                phase += step;
                if (phase >= 1)
                    phase--;
            }
        }
    }

    void Blow(float[] sound, Instrument instrument, Note note, Noise noise)
    {
        var (low, high) = (new Filter(sampleRate), new Filter(sampleRate));
        // Noise with seconds of its own fades from the start whatever the note's length; without
        // them it keeps its level and follows the Envelope.
        var fade = noise.Seconds > 0 ? MathF.Exp(-SilenceLog / (noise.Seconds * sampleRate)) : 1;
        // A narrow band holds little of the noise; it sounds as loud as a wide one all the same.
        var width = noise.High.At(Note.Frequency(note.Key)) - noise.Low.At(Note.Frequency(note.Key));
        // At a rate of 44100 a band 2205 hertz wide is raised about 3.2 times, and from 882 hertz
        // down the limit of 5 holds.
        var level = noise.Level * note.Loudness * Math.Min(5, MathF.Sqrt(sampleRate / 2 / Math.Max(width, 50)));
        for (var i = 0; i < sound.Length; i++, level *= fade)
        {
            if (i % Block == 0)
            {
                var frequency = FrequencyAt(instrument, note, i);
                low.Tune(noise.Low.At(frequency));
                high.Tune(noise.High.At(frequency));
            }
            // The filters are named after their cutoffs: low takes away what lies below the band,
            // then high what lies above it.
            sound[i] +=
                high.Low(low.High((float)_random.NextDouble() * 2 - 1))
                * level
                * (noise.Seconds > 0 ? 1 : Envelope(instrument, note, i));
        }
    }

    /// <summary>
    /// Starts at 1, sinks towards Sustain once the attack is over, and after the note's end falls
    /// to a thousandth within Release. The rise of the attack is missing here because Play applies
    /// it to the whole sound.
    /// </summary>
    float Envelope(Instrument instrument, Note note, int sample)
    {
        var time = (float)sample / sampleRate;
        var held =
            instrument.Sustain
            + (1 - instrument.Sustain) * MathF.Exp(-3 * Math.Max(0, time - instrument.Attack) / instrument.Decay);
        return time <= note.Length ? held : held * MathF.Exp(-SilenceLog * (time - note.Length) / instrument.Release);
    }

    /// <summary>Corners are rounded, so that high notes don't rasp.</summary>
    static float Shaped(Shape shape, float phase, float step) =>
        shape switch
        {
            Shape.Sine => Sine(phase),
            Shape.Triangle => 0.81f
                * (Sine(phase) - (step < 0.15f ? Sine(3 * phase) / 9 : 0) + (step < 0.09f ? Sine(5 * phase) / 25 : 0)),
            Shape.Saw => 2 * phase - 1 - Corner(phase, step),
            _ => (phase < 0.5f ? 1 : -1) + Corner(phase, step) - Corner((phase + 0.5f) % 1, step),
        };

    /// <summary>
    /// Smooths a jump at phase 0 over one step on either side. It runs from 0 up to 1 just before
    /// the jump and from -1 back to 0 after it, so a saw, which takes it away, meets at 0 from both
    /// sides.
    /// </summary>
    static float Corner(float phase, float step)
    {
        if (phase < step)
        {
            var t = phase / step;
            return t + t - t * t - 1;
        }
        if (phase > 1 - step)
        {
            var t = (phase - 1) / step;
            return t * t + t + t + 1;
        }
        return 0;
    }

    /// <summary>A gentle two-pole filter.</summary>
    sealed class Filter(int sampleRate)
    {
        const float Damping = 1.2f;
        /// <summary>
        /// _first and _second carry the signal's past, so each signal needs a filter of its own.
        /// </summary>
        float _g,
            _a,
            _first,
            _second,
            _high,
            _low;

        /// <summary>
        /// Must come before the first sample, since an untuned filter gives only silence. Tuning
        /// again keeps the past, which lets the cutoff glide. The limit stays clear of half the
        /// sample rate, where the tangent has no bound.
        /// </summary>
        public void Tune(float frequency)
        {
            _g = MathF.Tan(MathF.PI * Math.Clamp(frequency, 20, sampleRate * 0.45f) / sampleRate);
            _a = 1 / (1 + _g * (_g + Damping));
        }

        /// <summary>
        /// Low and High both move the filter on by one sample, so call just one of them for each
        /// input.
        /// </summary>
        public float Low(float input)
        {
            Step(input);
            return _low;
        }

        public float High(float input)
        {
            Step(input);
            return _high;
        }

        void Step(float input)
        {
            // The high part is solved first, because the band and low parts follow from it.
            _high = (input - (_g + Damping) * _first - _second) * _a;
            var band = _g * _high + _first;
            _first = _g * _high + band;
            _low = _g * band + _second;
            _second = _g * band + _low;
        }
    }
}
