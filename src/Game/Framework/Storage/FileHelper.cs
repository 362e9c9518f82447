/*
 * Wraps file and directory calls so that expected failures become a false result and a message
 * instead of an exception. FileHelper and DirectoryHelper both run their work through
 * FileWork.Try, and each keeps the message of its own last call in a static property, so it has to
 * be read before the next call replaces it. PathManager supplies the base paths.
 */
namespace KZMFramework;

/// <summary>Whole files, with failures as results: false, and the reason in <see cref="lastErrorMsg"/>.</summary>
public static class FileHelper
{
    /// <summary>Why the last call failed; none after a success.</summary>
    public static string? lastErrorMsg { get; private set; }

    public static bool Exists(string path)
    {
        lastErrorMsg = null;
        return File.Exists(path);
    }

    /// <summary>
    /// A file that is already gone counts as deleted, so the result is true.
    /// </summary>
    public static bool Delete(string path) =>
        Try(() =>
        {
            if (File.Exists(path))
                File.Delete(path);
        });

    public static bool WriteAllText(string path, string text) => Try(() => SafeFile.Write(path, text));

    public static bool WriteAllBytes(string path, byte[] bytes) => Try(() => SafeFile.Write(path, bytes));

    public static bool TryReadAllText(string path, out string text) =>
        TryRead(() => File.ReadAllText(path), "", out text);

    public static bool TryReadAllLine(string path, out string[] lines) =>
        TryRead(() => File.ReadAllLines(path), [], out lines);

    public static bool TryReadAllBytes(string path, out byte[] bytes) =>
        TryRead(() => File.ReadAllBytes(path), [], out bytes);

    static bool TryRead<T>(Func<T> read, T failed, out T result)
    {
        // The fallback stays in place if read throws, because the assignment is then never
        // reached; callers get an empty text or array, not null. The local is needed since a
        // lambda can't capture an out parameter.
        var value = failed;
        var done = Try(() => value = read());
        result = value;
        return done;
    }

    /// <summary>
    /// Assigning on each call also clears the message of an earlier failure when this one succeeds.
    /// </summary>
    static bool Try(Action work) => (lastErrorMsg = FileWork.Try(work)) is null;
}

public static class DirectoryHelper
{
    public static string? errorMsg { get; private set; }

    public static bool Exists(string path)
    {
        errorMsg = null;
        return Directory.Exists(path);
    }

    public static bool CreateDirectory(string path) =>
        (errorMsg = FileWork.Try(() => Directory.CreateDirectory(path))) is null;
}

/// <summary>
/// Turns only the four listed kinds of exception, and those derived from them, into a message;
/// others pass through to the caller. An empty path is an ArgumentException and so is reported as a
/// failure.
/// </summary>
static class FileWork
{
    /// <summary>None when the work was done, else the reason.</summary>
    public static string? Try(Action work)
    {
        try
        {
            work();
            return null;
        }
        catch (Exception error)
            when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            Log.Exception(error, "A file operation failed");
            return error.Message;
        }
    }
}

public static class PathManager
{
    public static string localSavePath => Device.DataFolder;
    public static string streamingAssetPath =>
        Device.ShippedFolder.Contains("://") ? Device.ShippedFolder : "file://" + Device.ShippedFolder;
}
