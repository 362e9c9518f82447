using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Sees to it that the memory of textures goes back to the system as soon as the graphics driver frees it.</summary>
static partial class DriverMemory
{
    const int MmapThreshold = -3,
        LargePiece = 1 << 18;

    public static void GoesBackWhenFreed() => Call(static () => mallopt(MmapThreshold, LargePiece));

    /// <summary>The same for the many small pieces: worth its milliseconds after a change of scene.</summary>
    public static void GiveSmallPiecesBack() => Call(static () => malloc_trim(0));

    static void Call(Func<int> work)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            work();
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Only one kind of Linux keeps freed memory, and that one has the calls.
        }
    }

    [LibraryImport("libc")]
    private static partial int mallopt(int option, int value);

    [LibraryImport("libc")]
    private static partial int malloc_trim(nint kept);
}
