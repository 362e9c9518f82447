using System.IO.Compression;

namespace Engine.Tests;

public class ArchiveTests
{
    static List<string> LogOf(Action work)
    {
        var lines = new List<string>();
        void Note(LogLevel level, string text, string place) => lines.Add(text);
        Log.Written += Note;
        try
        {
            work();
        }
        finally
        {
            Log.Written -= Note;
        }
        return lines;
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("empty")]
    [InlineData("cut off")]
    [InlineData("no archive")]
    public void A_damaged_archive_is_named_and_can_be_opened_once_it_is_whole(string state)
    {
        var path = Path.Combine(Directory.CreateTempSubdirectory("archive").FullName, "things_1");
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        using (var to = zip.CreateEntry("texts/hello.txt").Open())
            to.Write("good day"u8);
        var whole = stream.ToArray();
        if (state != "missing")
            File.WriteAllBytes(
                path,
                state switch
                {
                    "empty" => [],
                    "cut off" => whole[..^30],
                    _ => [.. "<html>not found</html>"u8],
                }
            );

        var log = LogOf(() => Assert.Null(Assets.Open(path)));
        Assert.Contains(path, Assert.Single(log));

        File.WriteAllBytes(path, whole);
        Assert.Equal("good day", Assets.Open(path)?.Load<string>("some/folder/hello.json"));
        Assets.Close(path);
    }

    [Fact]
    public void A_damaged_asset_is_named_and_costs_only_itself()
    {
        using var archive = new TestArchive();
        Directory.CreateDirectory(Path.Combine(archive.Path, "sounds"));
        File.WriteAllText(Path.Combine(archive.Path, "sounds", "bell.wav"), "RIFF....WAVEfmt ");
        File.WriteAllText(Path.Combine(archive.Path, "figures", "clown.figure"), "??");
        var reopened = new Archive(archive.Path);
        var log = LogOf(() =>
            Assert.Null(reopened.Load<AudioClip>("bell") ?? (object?)reopened.Load<FigureData>("clown"))
        );
        Assert.Equal(2, log.Count);
        Assert.Contains("bell", log[0]);
        Assert.Contains("clown", log[1]);
    }
}
