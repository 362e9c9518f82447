namespace ContentBuilder.Tests;

/// <summary>A small content folder of its own, built where nothing else lies.</summary>
sealed class TestContent : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;

    public string Sources => Path.Combine(_folder, "content");
    public string Output => Path.Combine(_folder, "built");

    public TestContent(params (string File, string Text)[] files)
    {
        Add("settings/keys.json", """{"map_data_password": "k"}""");
        foreach (var (file, text) in files)
            Add(file, text);
    }

    public void Add(string file, string text)
    {
        var path = Path.Combine(Sources, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>What the builder complains about, with file names as they stand in the content folder.</summary>
    public string[] Build()
    {
        var build = new ContentBuild(Sources, Output);
        build.Run();
        return
        [
            .. build.Mistakes.Sorted.Select(mistake =>
                mistake.ToString().Replace(Sources + Path.DirectorySeparatorChar, "").Replace('\\', '/')
            ),
        ];
    }

    public string Built(string pattern) =>
        Directory.GetFiles(Output, pattern, SearchOption.AllDirectories).Single(file => !file.Contains(".cache"));

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
