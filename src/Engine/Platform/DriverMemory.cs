using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Sees to it that the memory of textures goes back to the system as soon as the graphics driver frees it.</summary>
static partial class DriverMemory
{
    const int MmapThreshold = -3,
        LargePiece = 1 << 18;

    public static void GoesBackWhenFreed()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            mallopt(MmapThreshold, LargePiece);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Only one kind of Linux keeps large pieces, and that one has the call.
        }
    }

    [LibraryImport("libc")]
    private static partial int mallopt(int option, int value);
}
