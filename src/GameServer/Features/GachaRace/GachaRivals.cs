namespace GameServer;

/// <summary>
/// The rivals' part in the capsule race. When they act follows from the group's seed; it is written down before a player looks
/// or acts, so everything stands in the order in which it happened.
/// </summary>
static class GachaRivals
{
    /// <summary>Rivals spend their coins within this time after the race, most of them early.</summary>
    const long DrawingTime = 48 * TimeSpan.MillisecondsPerHour;
    const double Eagerness = 3;

    public static void TakeFirstComePlaces(Call call, Contest race)
    {
        var firstComers = GachaGroup.Of(call, race).FirstComers;
        var arrivals = race.Ranking(call.Now)
            .Where(standing => standing.PlayerId == 0 && standing.Score >= GachaRace.GoalOf(race))
            .Where(rival => !firstComers.Contains(GachaMember.Of(rival)))
            .OrderBy(rival => GoalReachedAt(race, rival))
            .Select(GachaMember.Of)
            .ToList();
        firstComers.AddRange(arrivals);
    }

    public static void SpendCoins(Call call, Contest race)
    {
        if (race.IsInPlay)
            return;
        var spent = GachaGroup.Of(call, race).Draws.Count(draw => draw.Member.PlayerId == 0);
        var due = PlannedDraws(call, race).Where(draw => draw.Time <= call.Now).OrderBy(draw => draw.Time);
        foreach (var (rival, _) in due.Skip(spent))
            GachaRace.Draw(call, race, rival);
    }

    /// <summary>Goes back through the rival's gains to the one that reached the goal.</summary>
    static long GoalReachedAt(Contest race, Standing rival)
    {
        var time = rival.Reached;
        while (true)
        {
            var before = Rivals.ScoreAt(race.Group, rival.Seat, race.Rules, race.Run.Settings, time - 1);
            if (before.Score == 0 || before.Score < GachaRace.GoalOf(race))
                return time;
            time = before.Reached;
        }
    }

    /// <summary>One for each coin that a rival's final rank has paid.</summary>
    static IEnumerable<(GachaMember Rival, long Time)> PlannedDraws(Call call, Contest race)
    {
        var luck = new Random(race.Group.Seed);
        var rewards = race.Run.Settings.Number("result_reward_group_id");
        foreach (var (place, standing) in race.Ranking(race.Run.RewardAt).Index())
        {
            var coins = Contests.RewardOf(call.Tables, rewards, grade: place + 1);
            if (standing is not { PlayerId: 0, Score: > 0 } || coins == "")
                continue;
            for (var coin = 0; coin < Goods.Parse(coins).Least; coin++)
            {
                var delay = (long)(Math.Pow(luck.NextDouble(), Eagerness) * DrawingTime);
                yield return (GachaMember.Of(standing), race.Run.RewardAt + delay);
            }
        }
    }
}
