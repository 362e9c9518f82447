using System.Diagnostics;
using System.Globalization;
using Zemvora2;
using Zemvora2.Managers;
using Zemvora2.Play;

try
{
    if (args.Contains("--days"))
        return await Zemvora2.Play.Days.Seasons.Run(Zemvora2.Play.Days.DayOptions.Read(args));
    MapDataManager.Instance.Initialize();
    var options = Options.Read(args);
    return options.Worker is { } worker ? Worker.Run(options, worker) : await Report.Run(options);
}
catch (Exception error) when (error is ArgumentException or IOException)
{
    Console.Error.WriteLine($"{error.Message}\n\n{Options.Usage}");
    return 2;
}

/// <summary>Plays its share of the games and writes a line for each.</summary>
static class Worker
{
    public static int Run(Options options, int worker)
    {
        App.Start();
        Time.Clock.Simulate(new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero));
        var folder = Directory.CreateTempSubdirectory("play-");
        try
        {
            // A player who has never played: the stages are as their tables say.
            Device.UseFolder(folder.FullName);
            UserConfig.Instance.Init();
            Statics.Instance.LoadShipped();
            StageManager.Instance.Init();
            foreach (var stage in options.Stages)
                for (var number = worker; number < options.Games; number += options.Workers)
                    Console.WriteLine(
                        Game.Play(stage, number, options.Seed, options.Moves, options.Extras, options.Booster).ToLine()
                    );
        }
        finally
        {
            folder.Delete(recursive: true);
        }
        return 0;
    }
}

/// <summary>Gathers what the workers have played.</summary>
static class Report
{
    public static async Task<int> Run(Options options)
    {
        var games = (
            await Task.WhenAll(
                Enumerable.Range(0, Math.Min(options.Workers, options.Games)).Select(worker => Gather(options, worker))
            )
        )
            .SelectMany(static played => played)
            .ToLookup(static game => game.Stage);
        var failures = 0;
        Console.WriteLine(
            "stage        won   moves left   stars: one, two, three   middle score   longest turn   longest bonus"
        );
        foreach (var stage in options.Stages)
        {
            var played = games[stage].OrderBy(static game => game.Number).ToList();
            Console.WriteLine(Tell(stage, played));
            if (options.Moves is { } moves)
                Console.WriteLine(
                    $"    {Took(played, moves, 0.1)} moves for the luckiest tenth, {Took(played, moves, 0.5)} for half, {Took(played, moves, 0.9)} for nine tenths"
                );
            foreach (var alike in played.Where(static game => game.Failure != "").GroupBy(static game => game.Failure))
            {
                failures += alike.Count();
                Console.WriteLine($"    {alike.Count()} games, the first is {alike.First().Number}: {alike.Key}");
            }
        }
        Console.WriteLine(failures == 0 ? "No game failed." : $"{failures} games failed.");
        return failures == 0 ? 0 : 1;
    }

    static string Tell(StageName stage, List<PlayedGame> played)
    {
        var won = played.FindAll(static game => game.IsWon);
        double OfWins(int stars) => 100.0 * won.Count(game => game.Stars == stars) / Math.Max(1, won.Count);
        var score = won.Select(static game => game.Score).Order().ElementAtOrDefault(won.Count / 2);
        return FormattableString.Invariant(
            $"{stage, -10} {100.0 * won.Count / Math.Max(1, played.Count), 5:0.0}%  {won.Select(static game => game.MovesLeft).DefaultIfEmpty().Average(), 10:0.0}   {OfWins(1), 10:0}% {OfWins(2), 4:0}% {OfWins(3), 4:0}%  {score, 12:#,##0}  {played.Max(static game => game.LongestTurn), 11:0.0} s  {played.Max(static game => game.Bonus), 12:0.0} s"
        );
    }

    /// <summary>With so many moves that share of the games is won.</summary>
    static string Took(List<PlayedGame> played, int given, double share)
    {
        var won = played.FindAll(static game => game.IsWon).Select(game => given - game.MovesLeft).Order().ToList();
        var last = (int)Math.Ceiling(played.Count * share) - 1;
        return last < won.Count ? won[Math.Max(0, last)].ToString(CultureInfo.InvariantCulture) : $"more than {given}";
    }

    static async Task<List<PlayedGame>> Gather(Options options, int worker)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, options.ForWorker(worker))
        {
            RedirectStandardOutput = true,
        };
        using var process = Process.Start(start)!;
        List<PlayedGame> games = [];
        while (await process.StandardOutput.ReadLineAsync() is { } line)
            games.Add(PlayedGame.FromLine(line));
        await process.WaitForExitAsync();
        return process.ExitCode == 0 ? games : throw new IOException($"Worker {worker} ended with {process.ExitCode}");
    }
}
