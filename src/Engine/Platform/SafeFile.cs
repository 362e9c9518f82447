using System.Globalization;

namespace Engine;

/// <summary>Writes a file so that a crash or a full disk leaves the old one whole. What a crash leaves beside it, the next write replaces.</summary>
public static class SafeFile
{
    /// <summary>Without the flush it is faster, and a crash of the machine may leave it empty.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes, bool flushes = true)
    {
        var fresh = path + ".new";
        ClearWay(path);
        try
        {
            using (var file = new FileStream(fresh, FileMode.Create, FileAccess.Write))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: flushes);
            }
            Replace(path, fresh);
        }
        catch
        {
            try
            {
                File.Delete(fresh);
            }
            catch (IOException) { }
            throw;
        }
    }

    /// <summary>A virus scanner may hold either file for a moment, and Windows then moves nothing.</summary>
    static void Replace(string path, string fresh)
    {
        const int Tries = 5;
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                File.Move(fresh, path, overwrite: true);
                return;
            }
            catch (Exception error)
                when (OperatingSystem.IsWindows()
                    && attempt < Tries
                    && error is (IOException or UnauthorizedAccessException)
                )
            {
                Thread.Sleep(20 * attempt);
            }
        }
    }

    public static void Write(string path, string text, bool flushes = true) =>
        Write(path, global::System.Text.Encoding.UTF8.GetBytes(text), flushes);

    /// <summary>A folder in a file's place would keep the file from ever being written.</summary>
    public static void ClearWay(string path)
    {
        if (Directory.Exists(path))
            SetAside(path);
    }

    /// <summary>Keeps what can't be used, damaged bytes or a folder in the file's place, for whoever wants to rescue more from it.</summary>
    public static void SetAside(string path)
    {
        var time = DateTime.UtcNow.ToString("yyyyMMdd-HHmmss-fff", CultureInfo.InvariantCulture);
        var aside = $"{path}.damaged-{time}";
        Directory.Move(path, aside); // files too
        Log.Warning($"{path} can't be used; it is kept as {aside}");
    }
}
