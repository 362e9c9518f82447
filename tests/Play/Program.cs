/*
 * Chooses what to run from the arguments: the calendar, the contests, or stages. For stages the
 * same program has two roles: without a worker number it runs Report, which starts it again as
 * workers, and with one it runs Worker, which prints a line for each game for Report to read. Exit
 * code 2 means bad arguments or a failed read, write or worker.
 */
using System.Diagnostics;
using Zemvora2;
using Zemvora2.Managers;
using Zemvora2.Play;

Device.Language = "Korean"; // on every machine
try
{
    if (args.Contains("--days"))
        return await Zemvora2.Play.Days.Seasons.Run(Zemvora2.Play.Days.DayOptions.Read(args));
    if (args is ["--contests", var seasons])
        return Zemvora2.Play.Contests.ContestReport.Run(Options.Number(seasons, 1));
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
    /// <summary>
    /// Standard output belongs to the results here: Report parses each line of it, so anything else
    /// printed would break the gathering.
    /// </summary>
    public static int Run(Options options, int worker)
    {
        App.Start();
        Web.InMemory = static (_, _) => throw new HttpRequestException(HttpRequestError.ConnectionError); // nobody answers
        Time.Clock.Simulate(new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero));
        // Workers run side by side, so each has a folder of its own, deleted even when a game
        // throws.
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
                        Game.Play(
                                stage,
                                number,
                                options.Seed,
                                options.Moves,
                                options.AtRandom,
                                options.Extras,
                                options.Booster
                            )
                            .ToLine()
                    );
        }
        finally
        {
            folder.Delete(recursive: true);
        }
        return 0;
    }
}
