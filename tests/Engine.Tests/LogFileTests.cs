namespace Engine.Tests;

public sealed class LogFileTests
{
    [Fact]
    public void What_fails_all_the_time_leaves_room_for_the_rest()
    {
        var path = Path.Combine(Directory.CreateTempSubdirectory("log").FullName, "log.txt");
        File.WriteAllText(path, "the run before");
        using (new LogFile(path))
        {
            for (var i = 0; i < 100; i++)
                Log.Error("again");
            Log.Info("something else");
        }
        var lines = File.ReadAllLines(path);
        Assert.Equal(20, lines.Count(static line => line.Contains("again")));
        Assert.Single(lines, static line => line.Contains(nameof(What_fails_all_the_time_leaves_room_for_the_rest))); // where it happened, once
        Assert.EndsWith("something else", lines[^1]);
        Assert.Equal("the run before", File.ReadAllText(Path.ChangeExtension(path, ".previous.txt")));
    }
}
