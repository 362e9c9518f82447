/*
 * Rebuilds the sound of each frame from the clips and the state of their channels, and feeds it to
 * three loudness meters. OnFrame mixes the audible channels into two stereo buffers, packed clips
 * as music and the others as effects, while Record resamples one clip to the meters' rate.
 * Converted samples stay in a static dictionary, so a clip is read only once, but its samples are
 * held until the process ends.
 */
using System.Runtime.InteropServices;
using ContentBuilder;
using Engine;
using Zemvora2;

namespace Bench;

/// <summary>
/// Hears what the game's channels play, frame by frame, as it comes out of the loudspeakers; the music and the effects apart,
/// and both together.
/// </summary>
sealed class Microphone : Behaviour
{
    /// <summary>
    /// Whole-number division: a frame rate that does not divide 48,000 would lose a little sound
    /// each frame.
    /// </summary>
    const int Rate = 48_000,
        SamplesOfFrame = Rate / Time.FramesPerSecond;

    static readonly Dictionary<AudioClip, float[]> _samples = [];

    /// <summary>
    /// Left and right alternate, hence twice the samples of a frame.
    /// </summary>
    readonly float[] _music = new float[2 * SamplesOfFrame],
        _effects = new float[2 * SamplesOfFrame];

    public LoudnessMeter Music { get; } = new(Rate);
    public LoudnessMeter Effects { get; } = new(Rate);
    public LoudnessMeter All { get; } = new(Rate);

    /// <summary>The most tunes that sounded at once.</summary>
    public int Tunes { get; private set; }

    protected override void OnFrame()
    {
        // Record adds to the buffers, so the last frame has to be wiped first.
        Array.Clear(_music);
        Array.Clear(_effects);
        var tunes = 0;
        foreach (var channel in SoundManager.Instance.Object.AllInChildren<SoundChannel>())
        {
            if (channel is not { IsPlaying: true, IsMuted: false, Clip: { } clip })
                continue;
            tunes += clip.IsPacked ? 1 : 0;
            Record(channel, clip, clip.IsPacked ? _music : _effects);
        }
        Tunes = Math.Max(Tunes, tunes);
        for (var i = 0; i < _music.Length; i += 2)
        {
            Music.Add(_music[i], _music[i + 1]);
            Effects.Add(_effects[i], _effects[i + 1]);
            All.Add(_music[i] + _effects[i], _music[i + 1] + _effects[i + 1]);
        }
    }

    /// <summary>Adds what the channel has played since the last frame.</summary>
    static void Record(SoundChannel channel, AudioClip clip, float[] track)
    {
        var samples = SamplesOf(clip);
        var share = channel.Volume * SoundChannel.Share * (clip.Channels == 1 ? SoundChannel.ShareOfOneChannel : 1);
        // Samples of the clip for each one heard: a clip of 24,000 a second at pitch 1 gives 0.5,
        // at pitch 2 it gives 1.
        var step = (double)clip.SampleRate / Rate * Math.Clamp(channel.Pitch, 0.5f, 2);
        // The channel's position is where the frame ended, so reading begins one frame's worth
        // earlier.
        var at = channel.Position * clip.SampleRate - SamplesOfFrame * step;
        for (var i = 0; i < track.Length; i += 2, at += step)
        {
            var before = (int)at;
            // Skips what lies before the clip's start or lacks a following sample to blend with.
            // The sign is tested on the fraction, because the cast turns -0.4 into 0.
            if (at < 0 || (before + 2) * clip.Channels > samples.Length)
                continue;
            // For one channel both indices are the same sample; for two, sample 10 gives 20 and
            // 21.
            var (left, right) = (before * clip.Channels, (before + 1) * clip.Channels - 1);
            // Blends neighbours in a straight line: at 10.25, a quarter of the way from sample 10
            // to 11.
            var part = (float)(at - before);
            track[i] += share * (samples[left] + (samples[left + clip.Channels] - samples[left]) * part);
            track[i + 1] += share * (samples[right] + (samples[right + clip.Channels] - samples[right]) * part);
        }
    }

    static float[] SamplesOf(AudioClip clip)
    {
        if (_samples.TryGetValue(clip, out var known))
            return known;
        var read = MemoryMarshal.Cast<byte, short>(clip.ReadSamples());
        var samples = new float[read.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = read[i] / (float)short.MaxValue;
        return _samples[clip] = samples;
    }
}
