/*
 * Runs the race's calls and keeps its two shared lists, FirstComers and Draws, in the group's
 * GachaGroup. While the race is in play, a reported score that reaches the goal earns a place and
 * a reward; afterwards coins buy capsules from the group's machine. GachaRivals must write down
 * the rivals' due moves before the player's own move or a look at the lists, because the order of
 * entries decides places and what is left.
 */
using static GameServer.Records;

namespace GameServer;

/// <summary>The capsule race: first-come rewards while swans are gathered, and afterwards one machine of prizes for each group.</summary>
static class GachaRace
{
    const int Coin = 4;

    [Api("gacharace")]
    static void Show(Call call)
    {
        var race = Joined(call);
        GachaRivals.TakeFirstComePlaces(call, race);
        GachaRivals.SpendCoins(call, race);
        call.Answer.Show("gacharace_info", "gacharace_firstcome_list", "gacharace_history_list");
    }

    [Api("gacharace/pick")]
    static void Pick(Call call)
    {
        var race = Joined(call);
        if (race.IsInPlay)
            throw new Refusal(ErrorCode.EventClosed, "the machine opens when the race is over");
        var count = call.Number("cnt");
        if (count < 1)
            throw new Refusal(ErrorCode.BadRequest, $"{count} capsules can't be drawn");

        EventGoods.Spend(call, Coin, count);
        // Rivals whose time has come draw first, so the player chooses from what they have left.
        GachaRivals.SpendCoins(call, race);
        for (var drawn = 0; drawn < count; drawn++)
        {
            // The pool is counted anew on each turn, so a capsule drawn a moment ago is already
            // gone from it.
            var prize =
                Draw(call, race, Me(call, race)) ?? throw new Refusal(ErrorCode.NothingToClaim, "the machine is empty");
            Goods.Reward(call, prize.Text("item_id"), "evt/gacharace/pick");
        }
        call.Answer.Show("gacharace_history_list");
    }

    [Hook]
    static void GiveFirstComeReward(Call call, ContestScoreReported reported)
    {
        var race = reported.Contest;
        if (race.Kind != EventKind.Gacha || race.Score < GoalOf(race))
            return;
        // Scores may be reported again after the goal is reached; being in this list is what keeps
        // the reward from being given twice.
        var firstComers = GachaGroup.Of(call, race).FirstComers;
        var me = Me(call, race);
        if (firstComers.Contains(me))
            return;

        // Rivals who got there earlier must be in the list before the player is added, since its
        // length becomes the grade. With two rivals in it, the player makes it three and is paid
        // for grade 3.
        GachaRivals.TakeFirstComePlaces(call, race);
        firstComers.Add(me);
        var rewards = race.Run.Settings.Number("first_come_reward_group_id");
        var goods = Contests.RewardOf(call.Tables, rewards, grade: firstComers.Count);
        if (goods != "")
            Goods.Reward(call, goods, "evt/gacharace/firstcome");
        call.Answer.Show("gacharace_info", "gacharace_firstcome_list");
    }

    /// <summary>The swans that earn a first-come place.</summary>
    public static int GoalOf(Contest race) => race.Run.Settings.Number("comp_swan_count");

    /// <summary>Takes one of the capsules that are left, each as likely as any other. Null when there is none.</summary>
    public static Row? Draw(Call call, Contest race, GachaMember member)
    {
        var draws = GachaGroup.Of(call, race).Draws;
        var machine = race.Run.Settings.Number("gacha_reward_group_id");
        // Each prize goes in once for every copy left. With 3 copies of one and 1 of another, the
        // first is drawn 3 times in 4.
        var capsules = call.Tables["gacha_reward"]
            .Where(prize => prize.Number("group_id") == machine)
            .SelectMany(prize => Enumerable.Repeat(prize, CopiesLeft(prize)))
            .ToList();
        if (capsules.Count == 0)
            return null;

        var drawn = capsules[call.Luck.Next(capsules.Count)];
        // This entry is the only note that the capsule is gone; CopiesLeft counts it on the next
        // draw.
        draws.Add(new GachaDraw(member, drawn.Number("id")));
        return drawn;

        // Repeat throws on a negative count, which could arise if the table's total fell below the
        // number already drawn.
        int CopiesLeft(Row prize) =>
            Math.Max(0, prize.Number("total_count") - draws.Count(draw => draw.PrizeId == prize.Number("id")));
    }

    [Record("gacharace_info")]
    static JsonObject Info(Call call)
    {
        var hasPlace =
            Contest.Find(call, EventKind.Gacha) is { } race
            && GachaGroup.Of(call, race).FirstComers.Contains(Me(call, race));
        return new() { ["firstcome_reward"] = hasPlace ? "1" : "0" };
    }

    /// <summary>
    /// The rank is the place in the list, from 1, so entries must be appended in order of arrival
    /// and never sorted anew.
    /// </summary>
    [Record("gacharace_firstcome_list")]
    static JsonArray FirstComeList(Call call) =>
        ListOf(call, "rank", group => group.FirstComers.Select((member, place) => (member, place + 1)));

    [Record("gacharace_history_list")]
    static JsonArray History(Call call) =>
        ListOf(call, "static_id", group => group.Draws.Select(draw => (draw.Member, draw.PrizeId)));

    /// <summary>Entries of a member and one number. A rival who has made room for a player has no id any more.</summary>
    static JsonArray ListOf(Call call, string column, Func<GachaGroup, IEnumerable<(GachaMember, int)>> entries)
    {
        JsonArray list = [];
        if (Contest.Find(call, EventKind.Gacha) is not { } race)
            return list;
        var userIds = race.Ranking(call.Now).ToDictionary(GachaMember.Of, standing => Text(standing.UserId));
        foreach (var (member, number) in entries(GachaGroup.Of(call, race)))
            list.Add(new JsonObject { ["user_id"] = userIds.GetValueOrDefault(member, ""), [column] = Text(number) });
        return list;
    }

    /// <summary>
    /// The calls that act need a race and refuse without one. The records use Contest.Find
    /// themselves and show "0" or an empty list.
    /// </summary>
    static Contest Joined(Call call) =>
        Contest.Find(call, EventKind.Gacha)
        ?? throw new Refusal(ErrorCode.EventClosed, "the player is in no capsule race");

    /// <summary>
    /// The seat is the index in the group's players and has to agree with Standing.Seat, or ListOf
    /// would find no user id. Members compare by value, so a new one matches a stored one.
    /// </summary>
    static GachaMember Me(Call call, Contest race) =>
        new(race.Group.Players.FindIndex(member => member.PlayerId == call.Player.Id), call.Player.Id);
}
