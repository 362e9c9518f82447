using System.Diagnostics;

namespace Bench;

/// <summary>How much of a processor core the real program takes while nobody touches it. Without a graphics card the same cores draw the picture.</summary>
static class IdleScreens
{
    static readonly TimeSpan _settling = TimeSpan.FromSeconds(20),
        _watched = TimeSpan.FromSeconds(15); // in which the toy on the title waves once

    public static void Measure()
    {
        Console.WriteLine("At rest, with software drawing");
        Watch("the title, where a toy waves now and then", 0.1);
        Watch("the map, where a few things do", 1, "--scene", "WorldMapScene");
        Watch("a stage", 0.9, "--stage", "island:30");
    }

    static void Watch(string what, double aim, params string[] options)
    {
        using var folder = new TempFolder();
        using var game = Child.Start(Child.Game, ["--data", folder.Path, .. options]);
        Thread.Sleep(_settling);
        var (start, used) = (Stopwatch.GetTimestamp(), UsedBy(game));
        Thread.Sleep(_watched);
        var cores = (UsedBy(game) - used) / Stopwatch.GetElapsedTime(start);
        game.Kill();
        game.WaitForExit();
        Report.AtMost(aim, what, cores, "cores");
    }

    static TimeSpan UsedBy(Process process)
    {
        process.Refresh();
        return process.TotalProcessorTime;
    }
}
