namespace Engine;

/// <summary>Writes a file so that a crash or a full disk leaves the old one whole. What a crash leaves beside it, the next write replaces.</summary>
public static class SafeFile
{
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        var fresh = path + ".new";
        try
        {
            using (var file = new FileStream(fresh, FileMode.Create, FileAccess.Write))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            File.Move(fresh, path, overwrite: true);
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

    public static void Write(string path, string text) => Write(path, global::System.Text.Encoding.UTF8.GetBytes(text));
}
