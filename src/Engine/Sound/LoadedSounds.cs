using Microsoft.Xna.Framework.Audio;

namespace Engine;

/// <summary>The sounds as the sound library keeps them.</summary>
static class LoadedSounds
{
    /// <summary>Starts to unpack music on a worker, and says whether that still goes on.</summary>
    public static bool IsUnpacking(AudioClip clip)
    {
        if (!clip.IsPacked || clip.Loaded is not null)
            return false;
        clip.Reading ??= Task.Run(clip.ReadSamples);
        return !clip.Reading.IsCompleted;
    }

    /// <summary>None when the file can't be read. There has to be an output.</summary>
    public static SoundEffect? Load(AudioClip clip)
    {
        if (clip.Loaded is { } known)
            return known;
        try
        {
            var samples = clip.Reading?.GetAwaiter().GetResult() ?? clip.ReadSamples();
            clip.Loaded = new(samples, clip.SampleRate, (AudioChannels)clip.Channels);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ObjectDisposedException)
        {
            Log.Error($"The sound {clip.Name} can't be read: {error.Message}");
        }
        clip.Reading = null;
        return clip.Loaded;
    }

    /// <summary>Unpacked tunes are large, and one sounds at a time. It is unpacked anew when it is wanted again.</summary>
    public static void Unload(AudioClip tune)
    {
        tune.Loaded?.Dispose();
        tune.Loaded = null;
        tune.Reading = null; // it may have stopped before it could begin
    }
}
