/*
 * Notes a login after a long absence and gives gifts by day. NoteReturn puts a fresh Return on the
 * player and raises CameBack, on which Introductions may begin anew. The zvsleep calls then work
 * from that Return, finding the gift by the type of absence and the day.
 */
using static GameServer.Records;

namespace GameServer;

/// <summary>The call's player has started the game after a long absence.</summary>
sealed record CameBack;

/// <summary>A player who comes back after a long absence finds a gift in the mailbox on each of the first days.</summary>
static class Comeback
{
    const int AfterSleep = 1,
        AfterDeepSleep = 2;

    [Hook]
    static void NoteReturn(Call call, LoggedIn loggedIn)
    {
        var lastSeen = call.Clock.Since(loggedIn.LastSeen);
        if (lastSeen == 0 || !Sleep.HasBegun(call, lastSeen))
            return;
        var wasDeep = Sleep.HasBegun(call, lastSeen, isDeep: true);
        // A new Return has Rewarded at 0, so the gifts start over from day 1.
        call.Player.Return = new Return { Start = call.Now, Type = wasDeep ? AfterDeepSleep : AfterSleep };
        Features.Raise(call, new CameBack());
    }

    [Api("zvsleep")]
    static void Show(Call call) => call.Answer.Show("sleep_info");

    [Api("zvsleep/reward")]
    static void GiveTodaysGift(Call call)
    {
        var back = call.Player.Return ?? throw new Refusal(ErrorCode.NothingToClaim, "the player has not been away");
        // Counts calendar days, not spans of 24 hours: a player back at 23:00 is on day 2 two
        // hours later.
        var day = Day(call.Now) - Day(call.Clock.Past(back.Start)) + 1;
        var gifts = call.Tables["sleep_reward"]
            .Where(row => row.Number("type") == back.Type && row.Number("day") == day)
            .ToList();
        if (gifts.Count == 0)
            throw new Refusal(ErrorCode.NothingToClaim, $"day {day} of a return has no gift");
        // A second call on the same day mails nothing and isn't refused; it only shows the record.
        if (Day(call.Clock.Past(back.Rewarded)) != Day(call.Now))
        {
            Goods.Mail(call, gifts[0].Text("item_ids"), Mailbox.ReturnGift);
            back.Rewarded = call.Now;
        }
        Show(call);
    }

    [Record("sleep_info")]
    static JsonObject Info(Call call) =>
        new()
        {
            ["start"] = Seconds(call, call.Player.Return?.Start),
            ["type"] = Text(call.Player.Return?.Type ?? 0),
            ["updated"] = Seconds(call, call.Player.Return?.Rewarded),
        };

    /// <summary>
    /// Null and 0 both give an empty text, since a comparison with null is false.
    /// </summary>
    static string Seconds(Call call, long? time) => time > 0 ? Text(call.Clock.Past(time.Value) / 1000) : "";
}
