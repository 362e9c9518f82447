using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Audio;

namespace Engine;

/// <summary>
/// Keeps the sound on the output that the machine uses. By itself the sound library stays with the first one that it finds,
/// and is silent for good once that is unplugged, or when there was none.
/// </summary>
public static unsafe partial class SoundOutput
{
    const string Library = "openal";
    const int MillisecondsBetweenLooks = 1000;

    // What the library can be asked for.
    const int IsConnected = 0x313,
        AllDevices = 0x1013;

    static readonly ManualResetEvent _end = new(false);
    static Thread? _thread;
    static volatile bool _isOpen;
    static nint _device;
    static string? _used;

    /// <summary>False while the sound moves to another output, since what begins meanwhile would come out later, all at once.</summary>
    public static bool IsOpen => _isOpen;

    /// <summary>An output takes its time to open, and for ever where the system's sound hangs. So a thread of its own waits for it.</summary>
    public static void Start()
    {
        if (OperatingSystem.IsLinux())
            PrepareLinux();
        _thread = new(Run) { IsBackground = true };
        _thread.Start();
    }

    /// <summary>Comes back once the library is left alone, since it crashes when the program ends while it opens an output.</summary>
    public static void Stop()
    {
        _end.Set();
        _thread?.Join();
        _isOpen = false;
    }

    /// <summary>Ends the program though the library hangs: an ordinary end would wait for it, or crash in it.</summary>
    public static void Abandon()
    {
        if (OperatingSystem.IsWindows())
            Process.GetCurrentProcess().Kill();
        else
            _exit(Environment.ExitCode);
    }

    static void Run()
    {
        try
        {
            Open();
            if (!_isOpen)
                Log.Info("This machine has no sound output, so the game is silent");
            while (!_end.WaitOne(MillisecondsBetweenLooks))
            {
                if (_device == 0)
                    Open();
                else
                    Follow();
            }
        }
        catch (Exception error)
        {
            Log.Info($"The sound library doesn't work, so the game is silent: {error.Message}");
        }
    }

    static void Open()
    {
        // The framework tries only once, so it has to wait until there is an output.
        var found = alcOpenDevice(0);
        if (found == 0)
            return;
        alcCloseDevice(found);
        _used = Preferred();
        SoundEffect.Initialize();
        SoundEffect.MasterVolume = SoundChannel.Share;
        _device = alcGetContextsDevice(alcGetCurrentContext());
        _isOpen = true;
    }

    /// <summary>Moves the sound when its output is lost, or when the machine prefers another.</summary>
    static void Follow()
    {
        alcGetIntegerv(_device, IsConnected, 1, out var isConnected);
        var preferred = Preferred();
        if (isConnected != 0 && preferred == _used)
            return;
        var reopen = (delegate* unmanaged[Cdecl]<nint, nint, nint, byte>)alcGetProcAddress(
            _device,
            "alcReopenDeviceSOFT"
        );
        _isOpen = false;
        reopen(_device, 0, 0);
        _used = preferred;
        _isOpen = true;
    }

    /// <summary>The first of all outputs. Linux moves the sound by itself, without the gap that opening anew makes.</summary>
    static string? Preferred() =>
        OperatingSystem.IsLinux() ? null : Marshal.PtrToStringUTF8(alcGetString(0, AllDevices));

    static void PrepareLinux()
    {
        // Without an output, the libraries would write their own complaints to the terminal.
        setenv("ALSOFT_LOGLEVEL", "0", 0);
        if (
            NativeLibrary.TryLoad("libasound.so.2", out var library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var set)
        )
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)set)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore() { }

    /// <summary>What .NET sets in the environment, libraries don't see.</summary>
    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int setenv(string name, string value, int replaces);

    [LibraryImport("libc")]
    private static partial void _exit(int code);

    [LibraryImport(Library)]
    private static partial nint alcOpenDevice(nint name);

    [LibraryImport(Library)]
    private static partial byte alcCloseDevice(nint device);

    [LibraryImport(Library)]
    private static partial nint alcGetCurrentContext();

    [LibraryImport(Library)]
    private static partial nint alcGetContextsDevice(nint context);

    [LibraryImport(Library)]
    private static partial void alcGetIntegerv(nint device, int what, int size, out int value);

    [LibraryImport(Library)]
    private static partial nint alcGetString(nint device, int what);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint alcGetProcAddress(nint device, string name);
}
