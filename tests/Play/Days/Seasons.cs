using System.Diagnostics;

namespace Zemvora2.Play.Days;

/// <summary>Lets each restless player live in a process of its own, and tells what they found and what none of them met.</summary>
static class Seasons
{
    static readonly string[] _roles = ["guest", "member"];

    public static async Task<int> Run(DayOptions options)
    {
        if (options.Platform is { } platform)
            return Life.Live(options, platform);

        var players = Enumerable
            .Range(options.Seed, options.Seeds)
            .SelectMany(_ => _roles, (seed, role) => (seed, role));
        using var cores = new SemaphoreSlim(Environment.ProcessorCount);
        var lives = players.Select(player => Gather(options, player.seed, player.role, cores)).ToList();

        HashSet<string> met = [];
        var failures = 0;
        foreach (var life in lives)
        {
            var (lines, isSound) = await life;
            met.UnionWith(lines.Where(Journal.IsMeeting).SelectMany(static line => line.Split(' ')));
            foreach (var line in lines.Where(static line => !Journal.IsMeeting(line)))
                Console.WriteLine(line);
            failures += isSound ? 0 : 1;
        }

        TellUnmet("Popups", PopupGallery.Popups.Keys.Except(met));
        TellUnmet("Calls", GameServer.Features.Calls.Keys.Except(met));
        Console.WriteLine(failures == 0 ? "No player found a fault." : $"{failures} players found faults.");
        return failures == 0 ? 0 : 1;
    }

    static void TellUnmet(string what, IEnumerable<string> names) =>
        Console.WriteLine($"{what} never met: {string.Join(", ", names.Order(StringComparer.Ordinal))}");

    static async Task<(string[] Lines, bool IsSound)> Gather(
        DayOptions options,
        int seed,
        string role,
        SemaphoreSlim cores
    )
    {
        await cores.WaitAsync();
        try
        {
            var arguments = $"--days {options.Days} --seed {seed} --as {role}{(options.Traces ? " --trace" : "")}";
            var start = new ProcessStartInfo(Environment.ProcessPath!, arguments) { RedirectStandardOutput = true };
            using var process = Process.Start(start)!;
            var output = await process.StandardOutput.ReadToEndAsync();
            await process.WaitForExitAsync();
            return ([arguments, .. output.Split('\n', StringSplitOptions.RemoveEmptyEntries)], process.ExitCode == 0);
        }
        finally
        {
            cores.Release();
        }
    }
}
