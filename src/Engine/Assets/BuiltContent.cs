namespace Engine;

/// <summary>Where the built content lies: beside the program when it was published, else where the build of its sources puts it.</summary>
public static class BuiltContent
{
    static string? _folder;

    /// <summary>Setting none lets it be searched for again.</summary>
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public static string Folder
    {
        get => _folder ??= Search();
        set => _folder = value;
    }

    /// <summary>An archive that ships with the program.</summary>
    public static string Shipped(string archive) => Path.Combine(Folder, "shipped", "AssetBundles", archive);

    /// <summary>A downloadable file of the content server by its key, whatever its version; none when there is none.</summary>
    public static string? Download(string key) =>
        !Directory.Exists(Path.Combine(Folder, "cdn"))
            ? null
            : Directory
                .EnumerateFiles(Path.Combine(Folder, "cdn"), key + "_*")
                .FirstOrDefault(file =>
                    Path.GetFileName(file).AsSpan(key.Length + 1).IndexOfAnyExceptInRange('0', '9') < 0
                );

    static string Search()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
        {
            if (Directory.Exists(Path.Combine(at.FullName, "content", "shipped")))
                return Path.Combine(at.FullName, "content");
            var built = Path.Combine(at.FullName, "artifacts", "content");
            if (Directory.Exists(Path.Combine(built, "shipped")))
                return built;
        }
        throw new DirectoryNotFoundException(
            "The folder 'content' is missing beside the program. Copy the game as a whole, or build it with its content (dotnet build src/Desktop)."
        );
    }
}
