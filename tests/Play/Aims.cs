/*
 * Turns the played games of each stage into shares and averages, and reports where these miss
 * fixed limits. MeasuredStage computes its numbers once, when it is made. Aims.Tell then checks
 * single stages, compares groups of ten within a world and looks at the last stage of each ten. It
 * yields a line for each world with a full ten, then the verdict, then the misses. Stages must
 * come in rising order within their world, because the first and last of a ten are taken by
 * position.
 */
using System.Globalization;

namespace Zemvora2.Play;

/// <summary>What the games of one stage say about it, in percent. Only late stages were also played at random.</summary>
sealed class MeasuredStage(StageName name, List<PlayedGame> games, List<PlayedGame> atRandom)
{
    public StageName Name => name;
    public List<PlayedGame> Games => games;
    /// <summary>
    /// Computed from the list at construction, so games added later do not count. The list must not
    /// be empty, since the average of shuffles throws then.
    /// </summary>
    public double Won { get; } = Share(games, static game => game.IsWon);
    /// <summary>
    /// Null when there are no random games, so that the check is left out instead of seeing 0 %.
    /// </summary>
    public double? WonAtRandom { get; } = atRandom.Count > 0 ? Share(atRandom, static game => game.IsWon) : null;
    /// <summary>
    /// A share of the wins, not of all games: 10 wins with 2 of three stars give 20, however many
    /// games were lost.
    /// </summary>
    public double ThreeStars { get; } = Share(games.FindAll(static game => game.IsWon), static game => game.Stars == 3);
    public double Shuffles { get; } = games.Average(static game => game.Shuffles);
    /// <summary>
    /// Weighted by turns: games of 10 turns in 20 s and 30 turns in 100 s give 120 / 40 = 3
    /// seconds.
    /// </summary>
    public double SecondsOfTurn { get; } =
        games.Sum(static game => game.SecondsOfTurns) / Math.Max(1, games.Sum(static game => game.Turns));

    /// <summary>
    /// In percent, so 3 of 12 give 25. The divisor is at least 1, so an empty list gives 0 and not
    /// NaN.
    /// </summary>
    static double Share(List<PlayedGame> games, Func<PlayedGame, bool> isMeant) =>
        100.0 * games.Count(isMeant) / Math.Max(1, games.Count);
}

/// <summary>Holds the measured stages against what makes a good journey of them.</summary>
static class Aims
{
    public const int FirstLateStage = 41;

    /// <summary>With fewer of a stage, chance decides.</summary>
    public const int FewestGames = 100;

    const int Ten = 10,
        GenerousStages = 5; // the first of each world
    /// <summary>
    /// Values exactly on a limit still pass.
    /// </summary>
    const double MostWonAtRandom = 65,
        MostShuffles = 0.5,
        LeastThreeStars = 3,
        MostThreeStars = 35,
        MostSecondsOfTurn = 4;

    /// <summary>
    /// Runs only while it is enumerated, and anew each time.
    /// </summary>
    public static IEnumerable<string> Tell(IReadOnlyList<MeasuredStage> stages)
    {
        var missed = stages.SelectMany(OfStage).ToList();
        foreach (var world in stages.GroupBy(static stage => stage.Name.World))
        {
            // Numbers 1 to 10 fall into group 0 and 11 to 20 into group 1. Groups with a stage
            // missing are dropped, since their average could not be compared fairly.
            var tens = world
                .GroupBy(static stage => (stage.Name.Number - 1) / Ten)
                .Select(static ten => ten.ToArray())
                .Where(static ten => ten.Length == Ten)
                .ToList();
            if (tens.Count > 0)
                yield return $"{world.Key.ToString().ToLowerInvariant()}, won of each ten: {string.Join("  ", tens.Select(ten => $"{First(ten)}–{First(ten) + Ten - 1}: {Percent(Average(ten))}"))}";
            // Compares a ten with the one 20 stages earlier, so 21–30 with 1–10 and 31–40 with
            // 11–20. It is missed when more games are won than there; without such a ten nothing
            // is said.
            missed.AddRange(OfCurve(tens));
            missed.AddRange(OfPeaks([.. world], tens));
        }
        yield return missed.Count == 0 ? "Every aim is met." : "Aims that are missed:";
        foreach (var line in missed)
            yield return $"    {line}";
    }

    static IEnumerable<string> OfStage(MeasuredStage stage)
    {
        if (stage.WonAtRandom is { } atRandom && atRandom > MostWonAtRandom)
            yield return $"{stage.Name} is won at random in {Percent(atRandom)}, at most {Percent(MostWonAtRandom)}";
        if (stage.Shuffles > MostShuffles)
            yield return $"{stage.Name} shuffles {Number(stage.Shuffles)} times a game, at most {Number(MostShuffles)}";
        // The or belongs to the pattern, so the early stages are exempt from both bounds.
        if (stage.Name.Number > GenerousStages && stage.ThreeStars is < LeastThreeStars or > MostThreeStars)
            yield return $"{stage.Name} gives three stars in {Percent(stage.ThreeStars)} of the wins, {Percent(LeastThreeStars)} to {Percent(MostThreeStars)}";
        if (stage.SecondsOfTurn > MostSecondsOfTurn)
            yield return $"{stage.Name} takes {Number(stage.SecondsOfTurn)} seconds to settle, at most {Number(MostSecondsOfTurn)}";
    }

    /// <summary>An episode is twenty stages long, and each half of it is harder than that of the one before.</summary>
    static IEnumerable<string> OfCurve(List<MeasuredStage[]> tens) =>
        from ten in tens
        let before = tens.Find(other => First(other) == First(ten) - 2 * Ten)
        where before != null && Average(ten) > Average(before)
        select $"{ten[0].Name}-{First(ten) + Ten - 1} is easier than the ten of the episode before: {Percent(Average(ten))} after {Percent(Average(before))}";

    static IEnumerable<string> OfPeaks(List<MeasuredStage> world, List<MeasuredStage[]> tens)
    {
        foreach (var ten in tens)
        {
            var last = ten[^1];
            // Fewer wins mean harder. One harder stage in the ten is allowed, two are a miss, and
            // stages with an equal share do not count as harder.
            if (ten.Count(stage => stage.Won < last.Won) > 1)
                yield return $"{last.Name} is not among the two hardest of its ten: {Percent(last.Won)}";
            // Searched in the whole world, so that the next stage is found even if its own ten is
            // not full. An equal share is already a miss.
            if (world.Find(stage => stage.Name.Number == last.Name.Number + 1) is { } next && next.Won <= last.Won)
                yield return $"{next.Name} gives no rest after {last.Name}: {Percent(next.Won)} after {Percent(last.Won)}";
        }
    }

    static int First(MeasuredStage[] ten) => ten[0].Name.Number;

    static double Average(MeasuredStage[] ten) => ten.Average(static stage => stage.Won);

    /// <summary>
    /// Only the text is rounded, so a stage with 35.4 misses a limit of 35 and is still shown as 35
    /// %.
    /// </summary>
    static string Percent(double share) => Number(Math.Round(share)) + " %";

    static string Number(double number) => number.ToString("0.##", CultureInfo.InvariantCulture);
}
