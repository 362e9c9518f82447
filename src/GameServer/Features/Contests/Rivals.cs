namespace GameServer;

/// <summary>
/// The invented members of a group. Nothing of them is stored: a rival plays now and then by the group's seed, so its score
/// grows while no program runs.
/// </summary>
static class Rivals
{
    const long Hour = 3_600_000;

    /// <summary>Rivals have played for a while when the first player comes, so that there is someone to pass.</summary>
    public const long HeadStart = 6 * Hour;

    /// <summary>A rival plays at most once in this time.</summary>
    const long Stretch = 2 * Hour;
    const double ChanceToPlay = 0.5;

    /// <summary>The pace of the rival on the first seat, as a share of that on the last.</summary>
    const double SlowestPace = 0.1;

    /// <summary>A rival's score at a moment, and when it was reached.</summary>
    /// <param name="rules">The row of the table "contest": "rival_score_per_day" is the pace of the best rival.</param>
    /// <param name="settings">The settings of the run, which may give another pace.</param>
    public static (long Score, long Reached) ScoreAt(ContestGroup group, int seat, Row rules, Row settings, long time)
    {
        int pace = settings.Number("rival_score_per_day", missing: rules.Number("rival_score_per_day"));
        double strength = Math.Pow(SlowestPace, 1 - (double)seat / Math.Max(1, group.Size - 1));
        double usualGain = strength * pace * Stretch / (24 * Hour) / ChanceToPlay;
        var luck = new Random(unchecked(group.Seed + seat * 7919));

        (double score, long reached) = (0, group.RivalsStart);
        for (long start = group.RivalsStart; start <= time; start += Stretch)
        {
            bool plays = luck.NextDouble() < ChanceToPlay;
            long playedAt = start + (long)(luck.NextDouble() * Stretch);
            double gain = usualGain * (0.5 + luck.NextDouble());
            if (plays && playedAt <= time)
                (score, reached) = (score + gain, playedAt);
        }
        int step = Math.Max(1, rules.Number("rival_score_step"));
        return ((long)(score / step) * step, reached);
    }

    /// <summary>The row of the table "server_rival" with a rival's name and portrait.</summary>
    public static Row? Profile(ContestGroup group, int seat, Tables tables)
    {
        Row[] rivals = [.. tables["server_rival"]];
        new Random(group.Seed).Shuffle(rivals);
        return rivals.Length == 0 ? null : rivals[seat % rivals.Length];
    }
}
