namespace ContentBuilder;

/// <summary>Writing that never leaves half a file behind, and touches nothing that is already right.</summary>
public static class Files
{
    public static void Write(string path, byte[] bytes)
    {
        if (
            File.Exists(path)
            && new FileInfo(path).Length == bytes.Length
            && File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes)
        )
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var beside = $"{path}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}.new";
        File.WriteAllBytes(beside, bytes);
        File.Move(beside, path, overwrite: true);
    }

    /// <summary>Waits until no other build writes to the folder, and keeps it until disposed.</summary>
    public static IDisposable TakeTurn(string folder)
    {
        Directory.CreateDirectory(folder);
        while (true)
        {
            try
            {
                return new FileStream(
                    Path.Combine(folder, ".lock"),
                    FileMode.OpenOrCreate,
                    FileAccess.Write,
                    FileShare.None
                );
            }
            catch (IOException)
            {
                Thread.Sleep(100);
            }
        }
    }

    /// <summary>All files below a folder with that ending, in an order that is the same on every machine.</summary>
    public static List<string> Below(string folder, string ending) =>
        !Directory.Exists(folder)
            ? []
            :
            [
                .. Directory
                    .EnumerateFiles(folder, "*" + ending, SearchOption.AllDirectories)
                    .Order(StringComparer.Ordinal),
            ];

    public static List<string> FoldersIn(string folder) =>
        !Directory.Exists(folder) ? [] : [.. Directory.EnumerateDirectories(folder).Order(StringComparer.Ordinal)];
}
