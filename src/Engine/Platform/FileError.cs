namespace Engine;

/// <summary>Failures of file work for which a player needs another word than the system's.</summary>
public static class FileError
{
    const int WindowsDiskFull = 112,
        UnixDiskFull = 28;
    const int WindowsFileInUse = 32,
        LinuxFileInUse = 11,
        MacFileInUse = 35;

    public static bool IsDiskFull(Exception error) =>
        error is IOException && CodeOf(error) == (OperatingSystem.IsWindows() ? WindowsDiskFull : UnixDiskFull);

    public static bool IsFileInUse(Exception error) =>
        error is IOException
        && CodeOf(error)
            == (
                OperatingSystem.IsWindows() ? WindowsFileInUse
                : OperatingSystem.IsMacOS() ? MacFileInUse
                : LinuxFileInUse
            );

    /// <summary>Windows puts more around the system's own number.</summary>
    static int CodeOf(Exception error) => error.HResult & 0xFFFF;
}
