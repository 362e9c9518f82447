/*
 * Simulates a number of seasons for each pairing of a contest with a daily playing time, and
 * prints one table row per pairing. Run plays the seasons in parallel; Play gives each its own
 * Contestant, so that they share only the tables. The season's number serves both as random seed
 * and as offset of the calendar round.
 */
using GameServer;
using GameServer.Content;

namespace Zemvora2.Play.Contests;

/// <summary>Plays every contest with people who have little, some and much time, and tells which places they take.</summary>
static class ContestReport
{
    static readonly EventKind[] _kinds =
    [
        EventKind.Running,
        EventKind.Festival,
        EventKind.Fishing,
        EventKind.Bakery,
        EventKind.DiceBoard,
        EventKind.CandyFactory,
        EventKind.Gacha,
    ];

    static readonly int[] _minutesADay = [10, 30, 60];

    public static int Run(int seasons)
    {
        var tables = new Tables(BuiltContent.Folder, new Uri("http://localhost/"), static _ => true);
        Console.WriteLine(
            "contest        minutes a day   first   middle place   changes of the lead   score   best rival"
        );
        foreach (var kind in _kinds)
        foreach (var minutes in _minutesADay)
        {
            // The results come back in no fixed order, which does no harm: they are only counted
            // or sorted afterwards.
            var played = Enumerable
                .Range(0, seasons)
                .AsParallel()
                .Select(number => Play(tables, kind, minutes, number))
                .ToList();
            var first = 100.0 * played.Count(season => season.Rank == 1) / seasons;
            Console.WriteLine(
                FormattableString.Invariant(
                    $"{kind, -14} {minutes, 13} {first, 6:0}% {Middle(season => season.Rank), 14} {Middle(season => season.ChangesOfLead), 21} {Middle(season => season.Score), 7} {Middle(season => season.BestRival), 12}"
                )
            );

            // Sorts each column by itself, so the figures of one row may stem from different
            // seasons. An even count gives the upper middle: of 4 seasons the third. There has to
            // be at least one season, or ElementAt throws.
            long Middle(Func<PlayedSeason, long> number) => played.Select(number).Order().ElementAt(seasons / 2);
        }
        return 0;
    }

    /// <summary>Each in another round of the calendar, so that the festival counts every kind of block.</summary>
    static PlayedSeason Play(Tables tables, EventKind kind, int minutes, int number)
    {
        var line = tables["server_event_plan"].First(line => line.Number("event_id") == (int)kind);
        const int SomeRound = 1_400;
        var me = new Contestant(tables, new EventRun(line, SomeRound + number, tables), number);
        var (rank, score, bestRival) = me.Play(minutes);
        return new(rank, score, bestRival, me.ChangesOfLead);
    }

    sealed record PlayedSeason(int Rank, long Score, long BestRival, int ChangesOfLead);
}
