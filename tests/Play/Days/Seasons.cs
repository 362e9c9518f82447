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

        var isTableTrue = TellOutOfReach(met);
        TellUnmet("Popups", PopupGallery.Popups.Keys, met);
        TellUnmet("Calls", GameServer.Features.Calls.Keys, met);
        Console.WriteLine(failures == 0 ? "No player found a fault." : $"{failures} players found faults.");
        return failures == 0 && isTableTrue ? 0 : 1;
    }

    /// <summary>False when the table names something that was met, or that doesn't exist.</summary>
    static bool TellOutOfReach(HashSet<string> met)
    {
        Console.WriteLine("Nothing in the game opens or sends these:");
        foreach (var (reason, names) in OutOfReach.Groups)
            Console.WriteLine($"  {Listed(names)} ({reason})");

        var unmet = PopupGallery.Popups.Keys.Concat(GameServer.Features.Calls.Keys).Except(met);
        var wrong = OutOfReach.Names.Except(unmet).ToList();
        if (wrong.Count > 0)
            Console.WriteLine($"FAULT: listed in {nameof(OutOfReach)}, but met or unknown: {Listed(wrong)}");
        return wrong.Count == 0;
    }

    static void TellUnmet(string what, IEnumerable<string> all, HashSet<string> met) =>
        Console.WriteLine($"{what} within reach, but never met: {Listed(all.Except(met).Except(OutOfReach.Names))}");

    static string Listed(IEnumerable<string> names) =>
        string.Join(", ", names.Order(StringComparer.Ordinal).DefaultIfEmpty("none"));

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
            var arguments =
                $"--days {options.Days} --seed {seed} --kills {options.Kills} --as {role}{(options.Traces ? " --trace" : "")}";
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
