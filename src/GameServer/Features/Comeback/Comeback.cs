using static GameServer.Records;

namespace GameServer;

/// <summary>A player who comes back after a long absence finds a gift in the mailbox on each of the first days.</summary>
static class Comeback
{
    const int AfterSleep = 1,
        AfterDeepSleep = 2;

    [Hook]
    static void NoteReturn(Call call, LoggedIn loggedIn)
    {
        if (loggedIn.LastSeen == 0 || !Sleep.HasBegun(call, loggedIn.LastSeen))
            return;
        bool wasDeep = Sleep.HasBegun(call, loggedIn.LastSeen, isDeep: true);
        call.Player.Return = new Return { Start = call.Now, Type = wasDeep ? AfterDeepSleep : AfterSleep };
    }

    [Api("zvsleep")]
    static void Show(Call call) => call.Answer.Show("sleep_info");

    [Api("zvsleep/reward")]
    static void GiveTodaysGift(Call call)
    {
        var back = call.Player.Return ?? throw new Refusal(ErrorCode.NothingToClaim, "the player has not been away");
        long day = Day(call.Now) - Day(back.Start) + 1;
        var gifts = call.Tables["sleep_reward"]
            .Where(row => row.Number("type") == back.Type && row.Number("day") == day)
            .ToList();
        if (gifts.Count == 0)
            throw new Refusal(ErrorCode.NothingToClaim, $"day {day} of a return has no gift");
        if (Day(back.Rewarded) != Day(call.Now))
            Goods.Mail(call, gifts[0].Text("item_ids"), Mailbox.ReturnGift);
        back.Rewarded = call.Now;
        Show(call);
    }

    [Record("sleep_info")]
    static JsonObject Info(Player player) =>
        new()
        {
            ["start"] = Seconds(player.Return?.Start),
            ["type"] = Text(player.Return?.Type ?? 0),
            ["updated"] = Seconds(player.Return?.Rewarded),
        };

    static string Seconds(long? time) => time > 0 ? Text(time / 1000) : "";
}
