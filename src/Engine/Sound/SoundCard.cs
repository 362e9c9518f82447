using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Audio;

namespace Engine;

/// <summary>The machine's sound output, if it has one.</summary>
static unsafe class SoundCard
{
    static bool? _works;

    static bool IsSilent => App.IsHeadless || _works == false;

    /// <summary>Starts to unpack music on a worker, and says whether that still goes on.</summary>
    public static bool IsUnpacking(AudioClip clip)
    {
        if (IsSilent || !clip.IsPacked || clip.Loaded is not null)
            return false;
        clip.Reading ??= Task.Run(clip.ReadSamples);
        return !clip.Reading.IsCompleted;
    }

    /// <summary>The sound as the driver keeps it; none when nothing can be heard.</summary>
    public static SoundEffect? Load(AudioClip clip)
    {
        if (IsSilent)
            return null;
        if (clip.Loaded is { } known)
            return known;
        try
        {
            if (_works is null)
                KeepQuiet();
            var samples = clip.Reading?.GetAwaiter().GetResult() ?? clip.ReadSamples();
            clip.Loaded = new(
                samples.Array,
                samples.Offset,
                samples.Count,
                clip.SampleRate,
                (AudioChannels)clip.Channels,
                0,
                samples.Count / 2 / clip.Channels
            );
            if (_works is null)
                SoundEffect.MasterVolume = SoundChannel.Share;
            _works = true;
        }
        catch (Exception error)
            when (error is NoAudioHardwareException or DllNotFoundException or TypeInitializationException)
        {
            _works = false;
            Log.Info("This machine has no sound output, so the game is silent");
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

    /// <summary>Without a card, Linux's sound library would write its own complaints to the terminal.</summary>
    static void KeepQuiet()
    {
        if (
            OperatingSystem.IsLinux()
            && NativeLibrary.TryLoad("libasound.so.2", out var library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var set)
        )
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)set)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(System.Runtime.CompilerServices.CallConvCdecl)])]
    static void Ignore() { }
}
