namespace Zemvora2.Play;

static class Links
{
    /// <summary>Gives one folder a link to each file of another that it lacks.</summary>
    public static void Mirror(string from, string to)
    {
        foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            var link = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(link)!);
            if (!File.Exists(link))
                Make(link, file);
        }
    }

    /// <summary>Windows allows links to administrators and developers alone; a copy serves as well.</summary>
    public static void Make(string link, string file)
    {
        try
        {
            File.CreateSymbolicLink(link, file);
        }
        catch (IOException) when (OperatingSystem.IsWindows())
        {
            File.Copy(file, link);
        }
    }
}
