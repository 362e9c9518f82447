/*
 * Runs the baking contest on the player's Kitchen. Materials come from visits, played stages and
 * bought or free sets; starting a recipe spends them and fills an oven, and completing it empties
 * the oven and adds the score to the history and the contest. Calls that change something go
 * through Enter first, which names the records to show and refuses when no bakery contest is in
 * play. Hooks react to contest events and must check the kind themselves. Refusals may come after
 * a partial change, since Desk rolls the request back.
 */
using GameServer.Content;

namespace GameServer;

/// <summary>The bakery: stages bring materials, ovens turn them into desserts over time, and each dessert scores.</summary>
static class Bakery
{
    /// <summary>A client's clock may be so far ahead when it finds a dessert done.</summary>
    const int GraceSeconds = 2;

    /// <summary>
    /// In hundredths of the plain score: a recipe worth 25 scores 25 * 150 / 100 = 37 when perfect,
    /// rounded down.
    /// </summary>
    const int PerfectPercent = 150,
        KindsInABoughtSet = 4;

    /// <summary>Also asked after a refusal, so it shows all that the other calls change.</summary>
    [Api("bakery")]
    static void Show(Call call) =>
        call.Answer.Show(
            "bakery_info",
            "bakery_oven_list",
            "bakery_history_set",
            "contest_item_set",
            "contest_member_set_set"
        );

    [Api("bakery/material/buy")]
    static void BuyMaterials(Call call)
    {
        var settings = Enter(call).Run.Settings;
        var kitchen = call.Player.Kitchen;
        // Free sets go by calendar day, not by 24 hours: one taken just before the day changes
        // allows another right after. Free and paid sets are drawn alike.
        if (!call.Flag("is_free"))
            Goods.Pay(call, settings.Number("advanced_reward_cost"), coin: 0);
        else if (Records.Day(call.Clock.Past(kitchen.FreeTakenAt)) < Records.Day(call.Now))
            kitchen.FreeTakenAt = call.Now;
        else
            throw new Refusal(ErrorCode.NothingToClaim, "today's free materials were taken");
        Goods.Reward(call, DrawSet(call, settings.Number("bakery_advanced_reward_group_id")), "evt/bakery/material");
    }

    [Api("bakery/cook/start")]
    static void StartCooking(Call call)
    {
        var settings = Enter(call).Run.Settings;
        var place = PlaceOfOven(call);
        var recipe = Recipe(call, call.Number("cook_id"));
        // The table holds recipes of other seasons too, and a client may name any of them.
        if (recipe.Number("group_id") != settings.Number("cook_data_group_id"))
            throw new Refusal(ErrorCode.BadRequest, "this recipe is not baked in this season");
        if (call.Player.Kitchen.Ovens[place].Recipe != 0)
            throw new Refusal(ErrorCode.BadRequest, $"oven {place} is not empty");

        // Materials are spent one by one; a refusal at a later one also undoes the earlier ones.
        foreach (var material in recipe.Text("material").Split(',').Select(Goods.Parse))
            EventGoods.Spend(call, material.SubId, material.Least);
        // The end is kept in unix seconds, while call.Now is in milliseconds.
        call.Player.Kitchen.Ovens[place] = new(recipe.Number("id"), call.Now / 1000 + recipe.Number("cook_duration"));
    }

    [Api("bakery/cook/complete")]
    static void CompleteCooking(Call call)
    {
        var contest = Enter(call);
        var place = PlaceOfOven(call);
        var oven = call.Player.Kitchen.Ovens[place];
        if (oven.Recipe == 0)
            throw new Refusal(ErrorCode.NothingToClaim, $"oven {place} is empty");

        // Rounded down, so 2,999 ms left count as 2 seconds and still fall within the grace.
        var secondsLeft = Math.Max(0, EndOf(call, oven) * 1000 - call.Now) / 1000;
        var secondsPerRuby = contest.Run.Settings.Number("instant_comp_cash_time");
        // The price is rounded up: 61 seconds at 60 a ruby cost (61 + 59) / 60 = 2, and a finished
        // dessert costs 0. Without a rate in the settings it is 1.
        if (call.Flag("is_instant"))
            Goods.Pay(call, secondsPerRuby > 0 ? (secondsLeft + secondsPerRuby - 1) / secondsPerRuby : 1, coin: 0);
        else if (secondsLeft > GraceSeconds)
            throw new Refusal(ErrorCode.NothingToClaim, $"oven {place} needs {secondsLeft} more seconds");

        call.Player.Kitchen.Ovens[place] = new();
        Serve(call, contest, oven.Recipe);
    }

    /// <summary>When the dessert is done, in unix seconds.</summary>
    public static long EndOf(Call call, Oven oven)
    {
        // The clock gets the duration along with the stored end. A recipe without a row counts as
        // 0 seconds.
        var seconds = call.Tables.Find("bakery_cook_data", "id", oven.Recipe)?.Number("cook_duration") ?? 0;
        return call.Clock.End(oven.End * 1000, seconds * 1000L) / 1000;
    }

    /// <summary>
    /// Scores a dessert whose oven was already emptied; the caller has checked time and payment.
    /// </summary>
    static void Serve(Call call, Contest contest, int recipe)
    {
        var kitchen = call.Player.Kitchen;
        var isPerfect = DrawPerfect(call, contest.Run.Settings);
        var score = Recipe(call, recipe).Number("reward_hat") * (isPerfect ? PerfectPercent : 100) / 100;
        var before = kitchen.History.GetValueOrDefault(recipe) ?? new();
        kitchen.History[recipe] = new(before.Count + 1, before.Score + score);
        contest.AddScore(score);
        call.Answer.Results["bakery_cook_result"] = new JsonObject
        {
            ["cook_id"] = Records.Text(recipe),
            ["score"] = Records.Text(score),
            ["is_perfect"] = Records.Text(isPerfect),
        };
    }

    static bool DrawPerfect(Call call, Row settings)
    {
        var kitchen = call.Player.Kitchen;
        // With a perfect_cnt of 5, four plain desserts in a row make the fifth perfect without a
        // draw. At 1 or less every dessert is perfect.
        var isOverdue = kitchen.PlainInARow + 1 >= settings.Number("perfect_cnt");
        var isPerfect = isOverdue || call.Luck.Next(100) < settings.Number("perfect_ratio");
        kitchen.PlainInARow = isPerfect ? 0 : kitchen.PlainInARow + 1;
        return isPerfect;
    }

    /// <summary>Different materials, drawn by weight.</summary>
    static string DrawSet(Call call, int group)
    {
        // A list of its own, so removing drawn rows leaves the table as it is. A group with fewer
        // than four rows gives a smaller set.
        var rows = call.Tables["bakery_advanced_reward"].Where(row => row.Number("group_id") == group).ToList();
        List<string> goods = [];
        while (goods.Count < KindsInABoughtSet && rows.Count > 0)
        {
            var drawn = call.Draw(rows, "weight");
            goods.Add($"15:{drawn.Text("item_id")}:{drawn.Text("range")}");
            rows.Remove(drawn);
        }
        return string.Join(',', goods);
    }

    static Contest Enter(Call call)
    {
        // Show only names the records, so they still tell what the call changes afterwards.
        Show(call);
        return Contest.InPlay(call, EventKind.Bakery);
    }

    /// <summary>
    /// Places count from 0: with three ovens, 0 to 2 are valid.
    /// </summary>
    static int PlaceOfOven(Call call) =>
        call.Number("oven_id") is >= 0 and var place && place < call.Player.Kitchen.Ovens.Count
            ? place
            : throw new Refusal(ErrorCode.BadRequest, "there is no such oven");

    static Row Recipe(Call call, int id) =>
        call.Tables.Find("bakery_cook_data", "id", id)
        ?? throw new Refusal(ErrorCode.BadRequest, $"there is no recipe {id}");

    [Hook]
    static void OpenKitchen(Call call, ContestJoined joined)
    {
        if (joined.Contest.Kind != EventKind.Bakery)
            return;
        // A new season starts from nothing: desserts still in the ovens, the history, the free
        // set's time and the row of plain desserts all go.
        call.Player.Kitchen = new();
        Show(call);
    }

    [Hook]
    static void GiveDaysMaterials(Call call, ContestVisited visit)
    {
        if (visit.Contest.Kind == EventKind.Bakery)
            Goods.Reward(call, visit.Contest.Run.Settings.Text("attend_reward"), "evt/bakery/att");
    }

    [Hook]
    static void GiveStagesBox(Call call, ContestStagePlayed played)
    {
        if (played.Contest.Kind != EventKind.Bakery)
            return;
        var settings = played.Contest.Run.Settings;
        // PaysMost is asked only for a cleared stage; a failed one has its own, separate reward.
        if (!played.Stage.Cleared)
            Goods.Reward(call, settings.Text("stage_fail_reward"), "evt/bakery/play/normal");
        else if (played.PaysMost(call))
            Goods.Reward(call, settings.Text("first_stage_clear_reward"), "evt/bakery/play/advanced");
        else
            Goods.Reward(call, settings.Text("stage_clear_reward"), "evt/bakery/play/normal");
    }
}
