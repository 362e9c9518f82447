using static GameServer.Records;

namespace GameServer;

/// <summary>The daily check-in. Two plans of "attend_reward" take turns week by week; each check-in pays the plan's next day.</summary>
static class Attendance
{
    const int DaysInWeek = 7;
    const string Reason = "attend/rwd";

    [Api("attend")]
    static void Show(Call call) => call.Answer.Show("attend_set");

    /// <summary>A second check-in on one day succeeds and pays nothing: the answer to the first may have been lost.</summary>
    [Api("attend/checkin")]
    static void CheckIn(Call call)
    {
        var today = Day(call.Now);
        var plan = PlanOf(today);
        if (call.Number("attend_type") != plan)
            throw new Refusal(ErrorCode.BadRequest, $"this week's plan is {plan}");

        var before = call.Player.CheckIns.GetValueOrDefault(plan);
        var isNewDay = before is null || LastDay(call, before) < today;
        isNewDay &= !Introductions.IsTooEarly(call, EventKind.WeeklyPlanner); // midnight has passed since the client was told
        call.Answer.Show("attend_set");
        call.Answer.Results["attend_checkin"] = isNewDay;
        if (!isNewDay)
            return;

        var times = TimesThisWeek(call, before) + 1;
        call.Player.CheckIns[plan] = new(today, times);
        Pay(call, plan, times);
    }

    /// <summary>To a beginner, for whom the planner comes too early, today's stamp is shown as taken.</summary>
    [Record("attend_set")]
    static JsonObject Plans(Call call)
    {
        var plans = new Dictionary<int, CheckIns>(call.Player.CheckIns);
        var today = Day(call.Now);
        if (Introductions.IsTooEarly(call, EventKind.WeeklyPlanner))
            plans[PlanOf(today)] = new(today, TimesThisWeek(call, plans.GetValueOrDefault(PlanOf(today))));
        return Set(
            plans,
            plan => new JsonObject
            {
                ["last"] = Text(LastDay(call, plan.Value)),
                ["times"] = Text(TimesThisWeek(call, plan.Value)),
            }
        );
    }

    static void Pay(Call call, int plan, int day)
    {
        var goods = call.Tables["attend_reward"]
            .Where(row => row.Number("attend_type") == plan && row.Number("attend_count") == day)
            .Select(row => row.Text("item_ids"))
            .FirstOrDefault("");
        if (goods != "" && call.Flag("to_message"))
            Mailbox.Send(call, call.Player, goods);
        else
            Goods.Reward(call, goods, Reason);
    }

    static long Week(long day) => day / DaysInWeek;

    static int PlanOf(long day) => (int)(Week(day) % 2) + 1;

    static long LastDay(Call call, CheckIns checkIns) => Day(call.Clock.Past(StartOf(checkIns.LastDay)));

    static int TimesThisWeek(Call call, CheckIns? checkIns) =>
        checkIns is not null && Week(LastDay(call, checkIns)) == Week(Day(call.Now)) ? checkIns.Times : 0;
}
