using Microsoft.Xna.Framework.Audio;

namespace Engine;

/// <summary>The sounds as the sound library keeps them.</summary>
static class SoundCard
{
    /// <summary>Music waits for an output, and then for a worker that unpacks it.</summary>
    public static bool HasToWait(AudioClip clip)
    {
        if (!clip.IsPacked || clip.Loaded is not null)
            return false;
        if (SoundOutput.IsOpen)
            clip.Reading ??= Task.Run(clip.ReadSamples);
        return clip.Reading is not { IsCompleted: true };
    }

    /// <summary>None when nothing can be heard.</summary>
    public static SoundEffect? Load(AudioClip clip)
    {
        if (!SoundOutput.IsOpen || clip.Loaded is not null)
            return clip.Loaded;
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
