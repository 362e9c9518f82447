namespace GameServer;

/// <summary>Hearts recharge with the server's clock. What a client reports only asks for the present state.</summary>
static class Hearts
{
    const int RechargesKept = 50;

    [Api("userattr/heart/sync")]
    public static void Sync(Call call) => call.Answer.Show("user_attr");

    [Api("userattr/heart/decr")]
    public static void Spend(Call call)
    {
        call.Answer.Show("user_attr");
        var player = call.Player;
        var count = call.Number("count", 1);
        if (count < 1 || player.Heart < count)
            throw new Refusal(ErrorCode.NoHeart, $"{count} hearts asked for, {player.Heart} there");
        if (player.Heart >= Maximum(player, call.Tables) || call.Flag("change_heart_last"))
            player.HeartLastChanged = call.Now;
        player.Heart -= count;
        player.PaidStarts += count;
    }

    /// <summary>
    /// A result needs a start that was paid for, unless hearts were free at some time since the last result: it may come days later.
    /// Who has a heart left isn't asked.
    /// </summary>
    public static void CheckStart(Call call)
    {
        var player = call.Player;
        if (player.PaidStarts > 0)
            player.PaidStarts--;
        else if (player.Heart == 0 && !WereFreeSince(player.LastResultAt(call.Now), call))
            throw new Refusal(ErrorCode.NoHeart, "the stage was begun without a heart");
    }

    static bool WereFreeSince(long time, Call call)
    {
        const int EndlessHearts = 26;
        return call.Player.Items.GetValueOrDefault(EndlessHearts)?.ExpireAt > time
            || call.Tables.Calendar.Around(call.Now)
                .Any(run => run.Kind == EventKind.FreeHearts && run.Start <= call.Now && run.End > time);
    }

    [GoodsKind(5)]
    static void Give(Call call, int subId, int count)
    {
        call.Player.Heart += count;
        call.Answer.Show("user_attr");
    }

    public static void Recharge(Player player, Tables tables, long now)
    {
        var maximum = Maximum(player, tables);
        var interval = Math.Max(1, tables.System("heart_time", 900)) * 1000L;

        // After the clock was put back, the hearts that it gave before count against the ones to come, so that nobody gains any
        // by moving it; and nobody waits longer than for those because it was wrong.
        player.HeartLastChanged = Math.Min(
            player.HeartLastChanged,
            now + player.Recharges.Count(time => time > now) * interval
        );

        for (; player.Heart < maximum && now - player.HeartLastChanged >= interval; player.Heart++)
            player.Recharges.Add(player.HeartLastChanged += interval);
        player.Recharges.RemoveRange(0, Math.Max(0, player.Recharges.Count - RechargesKept));
    }

    /// <summary>One more once the whole island is cleared.</summary>
    static int Maximum(Player player, Tables tables)
    {
        var allClear =
            player.Seasons[Season.Island].CurrentStage - 1 == tables.LastStage(Season.Island)
            && tables.LastStage(Season.Island) > 0;
        return tables.System("heart_max", 5) + (allClear ? tables.System("s1_stage_all_clear_heart_max_plus", 1) : 0);
    }
}
