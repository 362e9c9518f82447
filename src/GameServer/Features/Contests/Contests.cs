namespace GameServer;

/// <summary>The calls that all contests share: joining, the ranking, scores from stages and the reward for the final rank.</summary>
static class Contests
{
    [Api("contest")]
    static void Show(Call call) => call.Answer.Show("contest_info_set");

    /// <summary>Joins those of the named contests that take players. Joining again changes nothing.</summary>
    [Api("contest/start")]
    static void Start(Call call)
    {
        call.Answer.Show("contest_info_set", "contest_member_set_set", "contest_profile_set_set");
        foreach (var kind in NamedKinds(call).Where(kind => Contest.Find(call, kind) == null))
        {
            if (call.Tables.Calendar.Live(kind, call) is not { IsContest: true } run || call.Now > run.JoinEnd)
                continue;
            if (Contest.TakeOldSeat(call, run))
                continue;
            var contest = Contest.Join(call, run);
            EventGoods.Clear(call, contest);
            Features.Raise(call, new ContestJoined(contest));
            Features.Raise(call, new ContestVisited(contest, IsFirstDay: true));
        }
        if (!NamedKinds(call).Any(kind => Contest.Find(call, kind) != null))
            throw new Refusal(ErrorCode.EventClosed, "none of these contests takes players now");
    }

    /// <summary>Asked at every arrival on the map, so it also tells who has come today.</summary>
    [Api("contest/group")]
    static void ShowGroups(Call call)
    {
        call.Answer.Show("contest_member_set_set");
        foreach (var contest in NamedKinds(call).Select(kind => Contest.Find(call, kind)).OfType<Contest>())
        {
            if (HoldsRivalsBack(call, contest))
                continue;
            var isNewDay = Records.Day(call.Now) > Records.Day(call.Clock.Past(contest.Entry.LookedAt));
            contest.Entry.LookedAt = isNewDay ? call.Now : Math.Max(contest.Entry.LookedAt, call.Now);
            if (isNewDay && contest.IsInPlay)
                Features.Raise(call, new ContestVisited(contest, IsFirstDay: false));
        }
    }

    [Hook]
    static void MailDaysGift(Call call, ContestVisited visit) =>
        Goods.Mail(call, visit.Contest.Rules.Text("visit_item_ids"), Mailbox.ContestGift, visit.Contest.Kind);

    /// <summary>A stage's result has no scene for falling back, so a rival who has passed the player waits for the look after it.</summary>
    static bool HoldsRivalsBack(Call call, Contest contest)
    {
        var rankBeforeStage = contest.Entry.RankBeforeStage;
        contest.Entry.RankBeforeStage = null;
        return contest.IsInPlay && contest.Rank(call.Now) > rankBeforeStage;
    }

    [Api("contest/group/profile")]
    static void ShowProfiles(Call call) => call.Answer.Show("contest_profile_set_set");

    /// <summary>
    /// A stage may report one score, of at most the contest's "most_per_stage". What is beyond that, or comes too late, is
    /// dropped and not refused: it travels with the stage's result, which must still count.
    /// </summary>
    [Api("contest/score/add")]
    static void AddScores(Call call)
    {
        call.Answer.Show("contest_member_set_set");
        foreach (var (key, value) in call.Object("score_set"))
        {
            if (!int.TryParse(key, out var kind) || !int.TryParse(value.ToString(), out var points) || points < 0)
                throw new Refusal(ErrorCode.BadRequest, $"\"{key}\": {value} is no score");
            if (Contest.Find(call, (EventKind)kind) is not { IsInPlay: true, Entry.MayReport: true } contest)
                continue;
            contest.Entry.MayReport = false;
            contest.AddScore(Math.Min(points, contest.Rules.Number("most_per_stage")));
            Features.Raise(call, new ContestScoreReported(contest));
        }
    }

    /// <summary>Pays the final rank once, as a rule into the mailbox. A claim that comes again, because its answer was lost, succeeds and pays nothing.</summary>
    [Api("contest/reward")]
    static void Reward(Call call)
    {
        call.Answer.Show("contest_info_set", "contest_member_set_set", "message_set", "message_stat");
        foreach (var kind in NamedKinds(call))
        {
            if (Contest.Find(call, kind) is not { IsInPlay: false, Score: > 0 } contest)
                throw new Refusal(ErrorCode.NothingToClaim, $"{kind} has no reward to take");
            contest.Entry.LookedAt = Math.Max(contest.Entry.LookedAt, call.Now);
            if (contest.Entry.IsRewarded)
                continue;
            contest.Entry.IsRewarded = true;
            var group = contest.Run.Settings.Number("result_reward_group_id");
            var goods = RewardOf(call.Tables, group, contest.Rank(call.Now));
            if (goods == "")
                continue;
            var given =
                contest.Rules.Number("gives_reward_at_once") == 1
                    ? Goods.Give(call, goods)
                    : Goods.Mail(call, goods, Mailbox.RankReward, kind);
            call.Answer.AddReward(given, $"evt/{(int)kind}/rank");
        }
    }

    /// <summary>The goods of a grade in a group of the table "event_reward"; empty when there is no such row.</summary>
    public static string RewardOf(Tables tables, int group, int grade) =>
        tables["event_reward"]
            .Where(row => row.Number("group_id") == group && row.Number("grade") == grade)
            .Select(row => row.Text("item_ids"))
            .FirstOrDefault("");

    [Api("zvevent/flag")]
    static void ShowLastClear(Call call) => call.Answer.Show("event_flag");

    [Hook]
    static void CountStage(Call call, StagePlayed stage)
    {
        var countsAsNew = stage.Type == ClearType.First || (stage.Cleared && DailyStages.IsDaily(call, stage));
        foreach (var contest in Contest.Joined(call).Where(contest => contest.IsInPlay))
        {
            contest.Entry.MayReport = true;
            contest.Entry.RankBeforeStage = contest.Rank(contest.Entry.LookedAt);
            var isFirstToday = stage.Cleared && IsFirstOfDay(call, contest);
            Features.Raise(call, new ContestStagePlayed(contest, stage, countsAsNew, isFirstToday));
        }
        if (!stage.Cleared)
            return;
        call.Player.LastStageClear = call.Now;
        call.Answer.Show("event_flag");
    }

    /// <summary>
    /// By the rule with which the client promises more goods: it holds the last clear, in the game's own time, against the UTC date.
    /// </summary>
    static bool IsFirstOfDay(Call call, Contest contest)
    {
        var lastClear = call.Clock.Past(call.Player.LastStageClear);
        var today = call.Now - call.Now % TimeSpan.MillisecondsPerDay;
        return lastClear < contest.Run.Start || lastClear + (long)Records.TimeZone.TotalMilliseconds < today;
    }

    static IEnumerable<EventKind> NamedKinds(Call call) =>
        call.List("event_ids")
            .Distinct()
            .Select(id =>
                int.TryParse(id, out var kind)
                    ? (EventKind)kind
                    : throw new Refusal(ErrorCode.BadRequest, $"\"{id}\" is no event id")
            );
}
