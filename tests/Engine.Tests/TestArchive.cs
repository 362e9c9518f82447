namespace Engine.Tests;

/// <summary>A folder with a few assets, opened as an archive until the test ends.</summary>
sealed class TestArchive : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("archive").FullName;

    public TestArchive(params FigureData[] figures)
    {
        Directory.CreateDirectory(System.IO.Path.Combine(Path, Archive.Figures));
        foreach (var figure in figures)
        {
            using var writer = new BinaryWriter(
                File.Create(System.IO.Path.Combine(Path, Archive.Figures, figure.Name + ".figure"))
            );
            figure.Write(writer);
        }
        Assert.NotNull(Assets.Open(Path));
    }

    public void Dispose()
    {
        Assets.Close(Path);
        Directory.Delete(Path, recursive: true);
    }
}
