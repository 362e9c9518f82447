/*
 * Runs the fishing contest on the state in call.Player.Pond. Joining stocks the pond, while visits
 * and played stages bring lures. Fish spends lures or rubies on casts, and each cast draws a row
 * of "fish_data" and adds its weight to the contest's score. When the last fish is gone the pond
 * is refilled and rests, which EndRest can cut short for rubies; SetBait changes the odds for a
 * time. The ends of rest and bait are kept in Unix seconds and read through RestEnd and BaitEnd.
 */
using GameServer.Content;

namespace GameServer;

/// <summary>The fishing contest: stages bring lures, each lure is a cast, and the weight of the catches scores.</summary>
static class Fishing
{
    const int Lure = 1,
        MostCasts = 10,
        FirstOfDayFactor = 2;

    /// <summary>A client's clock may be so far ahead when it finds the rest or the bait over.</summary>
    const int GraceSeconds = 2;

    [Api("fishing")]
    static void Show(Call call) => call.Answer.Show("fishing_info", "user_fishing_bait", "contest_item_set");

    [Record("fishing_info")]
    static JsonObject Info(Call call) =>
        new() { ["fish"] = Records.Text(call.Player.Pond.Fish), ["rest_end"] = Records.Text(RestEnd(call)) };

    [Record("user_fishing_bait")]
    static JsonObject Bait(Call call) =>
        new() { ["end"] = Records.Text(BaitEnd(call)), ["is_free"] = call.Player.Pond.HasFreeBait ? "1" : "0" };

    [Api("fishing/fish")]
    static void Fish(Call call)
    {
        var contest = Enter(call);
        var settings = contest.Run.Settings;
        var pond = call.Player.Pond;
        var isPaid = call.Number("is_paid") == 1;
        var count = call.Number("count");
        // A paid call is for exactly one cast, an unpaid one for up to ten, and neither for more
        // than the fish left: with 4 in the pond, a count of 5 is refused, not cut down.
        if (count < 1 || count > Math.Min(isPaid ? 1 : MostCasts, pond.Fish))
            throw new Refusal(ErrorCode.BadRequest, $"{count} casts asked for, {pond.Fish} fish there");
        if (SecondsUntil(call, RestEnd(call)) > GraceSeconds)
            throw new Refusal(ErrorCode.BadRequest, "the pond rests");

        // The price is taken before any cast. A paid cast uses no lure.
        if (isPaid)
            Goods.Pay(call, settings.Number("fishing_ruby"), coin: 0);
        else
            EventGoods.Spend(call, Lure, count);
        // The spread runs all casts here, once each, so their scores and goods are booked before
        // the fish are taken off.
        call.Answer.Results["fishing_result_list"] = new JsonArray([
            .. Enumerable.Range(0, count).Select(_ => Cast(call, contest)),
        ]);

        pond.Fish -= count;
        if (pond.Fish > 0)
            return;
        // The pond is full again as soon as the rest begins; only RestEnd holds back the next
        // cast.
        pond.Fish = settings.Number("pond_fish_max");
        pond.RestEnd = call.Now / 1000 + RestSeconds(settings);
    }

    [Api("fishing/end/rest")]
    static void EndRest(Call call)
    {
        var settings = Enter(call).Run.Settings;
        var left = SecondsUntil(call, RestEnd(call));
        if (left == 0)
            return; // it has ended while the player made up their mind

        // The price is the share of the rest still left, rounded up: 3600 of 14400 seconds at 10
        // rubies cost 3. Taking the larger value as the whole keeps the price from exceeding
        // "rest_ruby".
        var whole = Math.Max(left, RestSeconds(settings));
        Goods.Pay(call, (left * settings.Number("rest_ruby") + whole - 1) / whole, coin: 0);
        call.Player.Pond.RestEnd = 0;
        // Reached only after payment; a rest that had already ended brings no bonus.
        EventGoods.Give(call, Lure, settings.Number("end_rest_bonus_lure"));
    }

    [Api("fishing/set/bait")]
    static void SetBait(Call call)
    {
        var settings = Enter(call).Run.Settings;
        var pond = call.Player.Pond;
        // Bait can't be laid during the free-bait event, nor while more than the grace is left of
        // the last one.
        if (IsBaitHotTime(call) || SecondsUntil(call, BaitEnd(call)) > GraceSeconds)
            throw new Refusal(ErrorCode.BadRequest, "the pond is baited already");

        if (!pond.HasFreeBait)
            Goods.Pay(call, settings.Number("bait_ruby"), coin: 0);
        // Cleared on both ways, though it is already false when rubies were paid.
        pond.HasFreeBait = false;
        // The time runs from now; up to two seconds left of the old bait are not added.
        pond.BaitEnd = call.Now / 1000 + BaitSeconds(settings);
    }

    static JsonObject Cast(Call call, Contest contest)
    {
        var caught = Draw(call, contest.Run.Settings.Number("fishing_group_id"));
        // Next excludes its upper bound, so the 1 lets the greatest weight be drawn: 10 to 20
        // needs Next(10, 21).
        var weight = call.Luck.Next(caught.Number("weight_min"), caught.Number("weight_max") + 1);
        contest.AddScore(weight);
        return new()
        {
            ["fish_id"] = caught.Text("id"),
            ["grade"] = caught.Text("grade"),
            ["weight"] = Records.Text(weight),
            ["reward"] = Goods.Give(call, caught.Text("reward")),
        };
    }

    static Row Draw(Call call, int group)
    {
        // The event and the player's own bait have the same effect: the same rows are drawn by
        // another column of odds. No grace applies here.
        var isBaited = IsBaitHotTime(call) || SecondsUntil(call, BaitEnd(call)) > 0;
        var odds = isBaited ? "prob_bait" : "prob_default";
        var rows = call.Tables["fish_data"].Where(row => row.Number("group_id") == group).ToList();
        return call.Draw(rows, odds);
    }

    static Contest Enter(Call call)
    {
        Show(call);
        return Contest.InPlay(call, EventKind.Fishing);
    }

    static bool IsBaitHotTime(Call call) => call.Tables.Calendar.Live(EventKind.FishingFreeBait, call) != null;

    /// <summary>Unix seconds, like that of the bait.</summary>
    static long RestEnd(Call call) => End(call, call.Player.Pond.RestEnd, RestSeconds);

    static long BaitEnd(Call call) => End(call, call.Player.Pond.BaitEnd, BaitSeconds);

    /// <summary>
    /// The clock is given milliseconds, while the pond and the client use seconds. The length comes
    /// from the contest's settings, so without a contest the stored end is returned as it is.
    /// </summary>
    static long End(Call call, long end, Func<Row, long> length) =>
        Contest.Find(call, EventKind.Fishing) is { } contest
            ? call.Clock.End(end * 1000, length(contest.Run.Settings) * 1000) / 1000
            : end;

    /// <summary>
    /// Part of a second is dropped, so 1999 ms left count as 1 and 999 ms as 0. An end in the past
    /// gives 0.
    /// </summary>
    static long SecondsUntil(Call call, long end) => Math.Max(0, end * 1000 - call.Now) / 1000;

    /// <summary>
    /// "rest_time" is in hours, whereas "bait_duration" is used as seconds.
    /// </summary>
    static long RestSeconds(Row settings) => settings.Number("rest_time") * TimeSpan.SecondsPerHour;

    static long BaitSeconds(Row settings) => settings.Number("bait_duration");

    [Hook]
    static void StockPond(Call call, ContestJoined joined)
    {
        if (joined.Contest.Kind != EventKind.Fishing)
            return;
        // A whole new pond, so rest, bait and free bait of an earlier contest don't carry over.
        call.Player.Pond = new() { Fish = joined.Contest.Run.Settings.Number("pond_fish_max") };
        Show(call);
    }

    [Hook]
    static void GiveDaysLuresAndBait(Call call, ContestVisited visit)
    {
        if (visit.Contest.Kind != EventKind.Fishing)
            return;
        var settings = visit.Contest.Run.Settings;
        var lures = settings.Number("login_lure") + (visit.IsFirstDay ? settings.Number("event_start_lure") : 0);
        Goods.Reward(call, $"15:{Lure}:{lures}", "evt/fishing/att");
        // A flag and not a count: a free bait left unused doesn't add up with the next.
        call.Player.Pond.HasFreeBait = true;
        Show(call);
    }

    [Hook]
    static void GiveStagesLures(Call call, ContestStagePlayed played)
    {
        if (played.Contest.Kind != EventKind.Fishing)
            return;
        var column =
            !played.Stage.Cleared ? "fail_lure"
            : played.PaysMost(call) ? "first_clear_lure"
            : "clear_lure";
        // Without the event the multiple is 1, and Math.Max keeps a smaller value in its row from
        // lowering the lures. A column of 3, a multiple of 2 and the day's first clear give 3 * 2
        // * 2 = 12.
        var multiple = call.Tables.Calendar.Live(EventKind.FishingLureHotTime, call)?.Etc.Number("multiple") ?? 1;
        var factor = played.IsFirstClearToday ? FirstOfDayFactor : 1;
        EventGoods.Give(call, Lure, played.Contest.Run.Settings.Number(column) * Math.Max(1, multiple) * factor);
    }
}
