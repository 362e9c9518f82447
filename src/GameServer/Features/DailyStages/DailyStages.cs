using static GameServer.Records;

namespace GameServer;

/// <summary>
/// Who has cleared all of space gets a few of its stages to play again each day. A row of "daily_stage" says how many, and names the
/// group of "event_reward" whose grades are their rewards; the rows take turns day by day.
/// </summary>
static class DailyStages
{
    const string Reason = "evt/daily_stage";
    const long Second = 1000;
    const int EasyStages = Season.StagesPerEpisode;

    [Api("dailystage")]
    static void Show(Call call)
    {
        if (Progress.HasClearedAll(call, Season.Space) && Running(call) is null)
        {
            MailUntakenRewards(call);
            call.Player.DailySet = Draw(call);
        }
        call.Answer.Show("user_daily_stage", "daily_stage_info_set");
    }

    /// <summary>Pays all cleared stages at once.</summary>
    [Api("dailystage/reward")]
    static void Claim(Call call)
    {
        var cleared = Unpaid(call.Player);
        if (cleared.Count == 0)
            throw new Refusal(ErrorCode.NothingToClaim, "no daily stage has a reward to take");
        foreach (var stage in cleared)
        {
            stage.Status = DailyStatus.Rewarded;
            Goods.Reward(call, stage.Goods, Reason);
        }
        call.Answer.Show("daily_stage_info_set");
    }

    /// <summary>A stage that was begun before midnight still counts; its reward comes by letter with the next set.</summary>
    [Hook]
    static void MarkCleared(Call call, StagePlayed played)
    {
        if (!played.Cleared || Find(call.Player.DailySet, played) is not { Status: DailyStatus.Ready } stage)
            return;
        stage.Status = DailyStatus.Clear;
        TicketRoulette.GiveTicket(call);
        call.Answer.Show("user_daily_stage", "daily_stage_info_set");
    }

    /// <summary>Contests pay for one of today's stages as for a first clear.</summary>
    public static bool IsDaily(Call call, StagePlayed played) => Find(Running(call), played) is not null;

    [Record("user_daily_stage")]
    static JsonObject Period(Call call)
    {
        var created = call.Clock.Past(call.Player.DailySet?.Created ?? 0);
        return new()
        {
            ["created"] = Text(created / Second),
            ["expired"] = Text(created == 0 ? 0 : StartOf(Day(created) + 1) / Second),
        };
    }

    [Record("daily_stage_info_set")]
    static JsonObject Stages(Player player) =>
        Set(
            player.DailySet?.Stages ?? [],
            stage => new JsonObject { ["status"] = Text((int)stage.Value.Status), ["item_ids"] = stage.Value.Goods }
        );

    static DailySet? Running(Call call) =>
        call.Player.DailySet is { } set && Day(call.Clock.Past(set.Created)) == Day(call.Now) ? set : null;

    static DailyStage? Find(DailySet? set, StagePlayed played) =>
        played.Season == Season.Space ? set?.Stages.GetValueOrDefault(played.Stage) : null;

    static List<DailyStage> Unpaid(Player player) =>
        [.. player.DailySet?.Stages.Values.Where(stage => stage.Status == DailyStatus.Clear) ?? []];

    static void MailUntakenRewards(Call call)
    {
        foreach (var stage in Unpaid(call.Player))
        {
            stage.Status = DailyStatus.Rewarded;
            Mailbox.Send(call, call.Player, stage.Goods);
            call.Answer.Show("message_stat");
        }
    }

    /// <summary>One stage from each stretch of the road, so that the rewards rise with the stages. All players get the same.</summary>
    static DailySet? Draw(Call call)
    {
        var plans = call.Tables["daily_stage"].ToList();
        if (plans.Count == 0)
            return null;
        var today = Day(call.Now);
        var plan = plans[(int)(today % plans.Count)];
        var rewards = call.Tables["event_reward"]
            .Where(row => row.Number("group_id") == plan.Number("event_reward_group_id"))
            .OrderBy(row => row.Number("grade"))
            .Take(plan.Number("stage_num"))
            .ToList();

        var random = new Random((int)today);
        var stages = new SortedDictionary<int, DailyStage>();
        var (road, stretches) = (StagesWorthPlaying(call), rewards.Count);
        foreach (var (i, reward) in rewards.Index())
        {
            var stretch = road[(i * road.Count / stretches)..((i + 1) * road.Count / stretches)];
            stages[stretch[random.Next(stretch.Count)]] = new(reward.Text("item_ids"));
        }
        return new(call.Now, stages);
    }

    /// <summary>Who has seen all of space is neither taught again nor sent back to its easy beginning.</summary>
    static List<int> StagesWorthPlaying(Call call)
    {
        var lessons = call.Tables["tutorial_pattern"]
            .Where(step => step.Number("world_type") == Season.Space)
            .Select(step => step.Number("stage_num"))
            .ToHashSet();
        var last = call.Tables.LastStage(Season.Space);
        return [.. Enumerable.Range(1, last).Where(stage => stage > EasyStages && !lessons.Contains(stage))];
    }
}
