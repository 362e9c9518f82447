/*
 * Compares the start of the game with that of an empty window, so that the result is a ratio and
 * depends less on the machine. Measure starts both programs in turn and keeps the shortest time of
 * each; MillisecondsUntil runs one process and watches for the file that it makes.
 */
using System.Diagnostics;

namespace Bench;

/// <summary>From the start of the real program to its first picture, which shows by the file of its screenshot.</summary>
static class FirstPicture
{
    const int Starts = 15;

    public static void Measure()
    {
        using var folder = new TempFolder();
        var picture = Path.Combine(folder.Path, "picture.png");
        string[] options = ["--data", Path.Combine(folder.Path, "data"), "--screenshot", picture, "--after", "0"];
        var (empty, game) = (double.MaxValue, double.MaxValue);
        for (var start = 0; start < Starts; start++)
        {
            // Taking turns lets a slow spell of the machine fall on both programs.
            empty = Math.Min(empty, MillisecondsUntil(picture, Child.Bench, [EmptyWindow.Option, picture]));
            game = Math.Min(game, MillisecondsUntil(picture, Child.Game, options));
        }

        Console.WriteLine($"The first picture, the best of {Starts} starts");
        Report.Line("an empty window", Math.Round(empty), "ms");
        Report.AtMost(1.3, "the game", game / empty, "x the empty window");
    }

    static double MillisecondsUntil(string file, string program, string[] options)
    {
        // A file left by the start before would end the wait at once.
        File.Delete(file);
        var start = Stopwatch.GetTimestamp();
        using var child = Child.Start(program, options);
        while (!File.Exists(file) && !child.HasExited)
            Thread.Sleep(1);
        // The time is taken before the process ends, so closing down does not count. A failed exit
        // code then throws, since a crash also ends the wait and would pass for a quick start.
        var taken = Stopwatch.GetElapsedTime(start);
        child.WaitForExit();
        if (child.ExitCode != 0)
            throw new InvalidOperationException($"{program} ended with {child.ExitCode}");
        return taken.TotalMilliseconds;
    }
}
