using System.Globalization;

namespace GameServer;

/// <summary>
/// The invented members of a group. Nothing of them is stored: when they sit down to play, and what a go brings them, follows from
/// the group's seed. So their scores grow while no program runs, and everybody sees the same.
/// </summary>
static class Rivals
{
    const long Minute = 60_000,
        Hour = 60 * Minute;

    /// <summary>Rivals have played for a while when the first player comes, so that there is someone to pass.</summary>
    public const long HeadStart = 24 * Hour;

    /// <summary>Each has an hour of its own in the first half of the day, and one in the second.</summary>
    const int SittingsADay = 2;
    const double ChanceToSit = 0.8;

    /// <summary>This share of a group, those on the last seats, takes up the chase after a player who leads.</summary>
    const double ShareOfChasers = 0.3;

    /// <summary>How close to the lead a chaser wants to come in a sitting; beyond 1 it is passed.</summary>
    const double LeastAmbition = 0.75,
        MostAmbition = 1.1;

    /// <summary>A chaser plays at most so many times as long as otherwise.</summary>
    const double LongestChase = 2.5;

    /// <summary>A rival's score at a moment, and when it was reached.</summary>
    /// <param name="rules">The row of the table "contest", with "rival_gains" and "rival_goes_per_day".</param>
    /// <param name="settings">The settings of the run, which may have these columns too.</param>
    public static (long Score, long Reached) ScoreAt(ContestGroup group, int seat, Row rules, Row settings, long time)
    {
        int[] gains = [.. Setting("rival_gains").Split(',').Select(int.Parse)];
        double[] goesADay = [.. Setting("rival_goes_per_day").Split('-').Select(ParseNumber)];
        var zeal = (double)seat / Math.Max(1, group.Size - 1);
        var usualGoes = goesADay[0] * Math.Pow(goesADay[^1] / goesADay[0], zeal) / SittingsADay / ChanceToSit;

        (long score, var reached, long now) = (0, group.RivalsStart, 0);
        foreach (var (start, luck) in Sittings(group, seat, time))
        {
            var goes = usualGoes * (0.5 + luck.NextDouble());
            var ambition = LeastAmbition + (MostAmbition - LeastAmbition) * luck.NextDouble();
            var goal = seat < group.Size * (1 - ShareOfChasers) ? 0 : ambition * group.LeadBefore(start);
            now = Math.Max(now, start); // a long chase may last into the next sitting
            for (var go = luck.NextDouble(); go < goes || (score < goal && go < goes * LongestChase); go++)
            {
                now += (2 + luck.Next(4)) * Minute;
                if (now > time)
                    break;
                (score, reached) = (score + gains[luck.Next(gains.Length)], now);
            }
        }
        return (score, reached);

        string Setting(string column) => settings.Text(column) is { Length: > 0 } own ? own : rules.Text(column);

        static double ParseNumber(string text) => double.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>When a rival sat down to play until then, each time with a die that decides how it went.</summary>
    static IEnumerable<(long Start, Random Luck)> Sittings(ContestGroup group, int seat, long until)
    {
        var habits = new Random(unchecked(group.Seed + seat * 7919));
        double[] hours = [7 + 6 * habits.NextDouble(), 15 + 7 * habits.NextDouble()];
        for (var day = Records.Day(group.RivalsStart); Records.StartOf(day) <= until; day++)
            foreach (var hour in hours)
            {
                var luck = new Random(habits.Next());
                var start = Records.StartOf(day) + (long)((hour + luck.NextDouble()) * Hour);
                if (luck.NextDouble() < ChanceToSit && start >= group.RivalsStart && start <= until)
                    yield return (start, luck);
            }
    }

    /// <summary>The row of the table "server_rival" with a rival's names and portrait. Each contest has people of its own.</summary>
    public static Row? Profile(ContestGroup group, int seat, EventKind contest, Tables tables)
    {
        Row[] rivals = [.. tables["server_rival"].Where(row => row.Number("event_id") == (int)contest)];
        new Random(group.Seed).Shuffle(rivals);
        return rivals.Length == 0 ? null : rivals[seat % rivals.Length];
    }
}
