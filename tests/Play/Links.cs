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
                File.CreateSymbolicLink(link, file);
        }
    }
}
