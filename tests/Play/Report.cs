/*
 * Starts worker processes, collects the games they print and tells them stage by stage. Run
 * gathers once as asked and, if the settings allow a fair measure, a second time with random moves
 * for the late stages. Both results are looked up by stage, joined into a MeasuredStage and
 * printed by Tell; Aims judges them at the end. The exit code is 1 if a game of either round
 * failed, while missed aims leave it as it is.
 */
using System.Diagnostics;
using System.Globalization;

namespace Zemvora2.Play;

/// <summary>Gathers what the workers have played.</summary>
static class Report
{
    public static async Task<int> Run(Options options)
    {
        var games = await Gather(options);
        // Other moves, items and a few games say nothing of how hard a stage is.
        var isMeasured =
            options is { Moves: null, AtRandom: false, Extras: false, Booster: null, Games: >= Aims.FewestGames };
        // Empty unless the run is measured. Gather then starts no process, and its lookup gives an
        // empty sequence for each stage.
        var late = options.Stages.Where(stage => isMeasured && stage.Number >= Aims.FirstLateStage);
        var atRandom = await Gather(options with { Stages = [.. late], AtRandom = true });
        var failures = 0;
        Console.WriteLine(
            "stage        won  at random   moves left   stars: one, two, three   middle score   shuffles   a turn, the longest   longest bonus"
        );
        List<MeasuredStage> stages = [];
        foreach (var name in options.Stages)
        {
            var stage = new MeasuredStage(name, [.. games[name]], [.. atRandom[name]]);
            stages.Add(stage);
            Console.WriteLine(Tell(stage));
            if (options.Moves is { } moves)
                Console.WriteLine(
                    $"    {Took(stage.Games, moves, 0.1)} moves for the luckiest tenth, {Took(stage.Games, moves, 0.5)} for half, {Took(stage.Games, moves, 0.9)} for nine tenths"
                );
            var failed = games[name].Concat(atRandom[name]).Where(static game => game.Failure != "");
            // Games that failed with the same text share one line. Min finds the first number
            // because games come in the order of workers, not of numbers.
            foreach (var alike in failed.GroupBy(static game => game.Failure))
            {
                failures += alike.Count();
                Console.WriteLine(
                    $"    {alike.Count()} games, the first is {alike.Min(static game => game.Number)}: {alike.Key}"
                );
            }
        }
        Console.WriteLine(failures == 0 ? "No game failed." : $"{failures} games failed.");
        if (isMeasured)
            foreach (var line in Aims.Tell(stages))
                Console.WriteLine(line);
        return failures == 0 ? 0 : 1;
    }

    static string Tell(MeasuredStage stage)
    {
        var won = stage.Games.FindAll(static game => game.IsWon);
        // Shares are of the games won, not of those played. The Max keeps a stage without wins
        // from dividing zero by zero.
        double OfWins(int stars) => 100.0 * won.Count(game => game.Stars == stars) / Math.Max(1, won.Count);
        var movesLeft = won.Select(static game => game.MovesLeft).DefaultIfEmpty().Average();
        // Takes the middle of the sorted scores, the upper one of two if the count is even: of 4
        // wins, the third lowest. Without wins it is 0.
        var score = won.Select(static game => game.Score).Order().ElementAtOrDefault(won.Count / 2);
        var atRandom = stage.WonAtRandom is { } share ? FormattableString.Invariant($"{share:0.0}%") : "";
        return FormattableString.Invariant(
            $"{stage.Name, -10} {stage.Won, 5:0.0}%  {atRandom, 9}  {movesLeft, 10:0.0}   {OfWins(1), 10:0}% {OfWins(2), 4:0}% {OfWins(3), 4:0}%  {score, 12:#,##0}  {stage.Shuffles, 9:0.00}  {stage.SecondsOfTurn, 6:0.0} s {stage.Games.Max(static game => game.LongestTurn), 11:0.0} s  {stage.Games.Max(static game => game.Bonus), 12:0.0} s"
        );
    }

    /// <summary>With so many moves that share of the games is won.</summary>
    static string Took(List<PlayedGame> played, int given, double share)
    {
        var won = played.FindAll(static game => game.IsWon).Select(game => given - game.MovesLeft).Order().ToList();
        // The share is of all games played, lost ones too. Of 20 games, half means index 9, the
        // tenth lowest number of moves; if only 8 were won, that index lies past the end and the
        // answer is "more than" the moves given.
        var last = (int)Math.Ceiling(played.Count * share) - 1;
        return last < won.Count ? won[Math.Max(0, last)].ToString(CultureInfo.InvariantCulture) : $"more than {given}";
    }

    static async Task<ILookup<StageName, PlayedGame>> Gather(Options options)
    {
        // A worker whose number isn't below the number of games would have nothing to play, so it
        // isn't started.
        var workers = options.Stages.Count == 0 ? [] : Enumerable.Range(0, Math.Min(options.Workers, options.Games));
        var played = await Task.WhenAll(workers.Select(worker => Gather(options, worker)));
        return played.SelectMany(static games => games).ToLookup(static game => game.Stage);
    }

    static async Task<List<PlayedGame>> Gather(Options options, int worker)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, options.ForWorker(worker))
        {
            RedirectStandardOutput = true,
        };
        using var process = Process.Start(start)!;
        List<PlayedGame> games = [];
        // Reads to the end of the output before waiting for the exit. The other way round, a child
        // with a full pipe would wait for its reader, and both would hang.
        while (await process.StandardOutput.ReadLineAsync() is { } line)
            games.Add(PlayedGame.FromLine(line));
        await process.WaitForExitAsync();
        // One failed worker gives up the whole report, as its share of the games would be missing;
        // Program catches the IOException and ends with 2.
        return process.ExitCode == 0 ? games : throw new IOException($"Worker {worker} ended with {process.ExitCode}");
    }
}
