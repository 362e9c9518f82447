/*
 * Pays for inviting friends and for the goals of the invitation campaign. Invite checks the
 * friend, the cool time and the day's limit before it notes the time, raises InviteCount and gives
 * the goods. PayGoal compares that same count with a goal and notes the paid goal in
 * InviteRewards.
 */
namespace GameServer;

/// <summary>Every invitation pays a little, so many a day; the campaign pays more at its goals. The server does the counting.</summary>
static class Invitations
{
    const int UsualDailyLimit = 30;

    [Api("reward/invite")]
    static void Invite(Call call)
    {
        var player = call.Player;
        var id = call.Text("friend_platform_id");
        if (!player.Friends.ContainsKey(id))
            throw new Refusal(ErrorCode.BadRequest, "only friends can be invited");
        if (!Friends.HasCooledDown(call, player.Invited.GetValueOrDefault(id), "invite_request_interval"))
            throw new Refusal(ErrorCode.NothingToClaim, "the friend was invited a short time ago");
        // Invited holds one time for each friend, the latest, so this counts the friends invited
        // today.
        var today = player.Invited.Values.Count(time => UtcDay(call.Clock.Past(time)) == UtcDay(call.Now));
        if (today >= call.Tables.System("invite_sender_default_reward_limit", UsualDailyLimit))
            throw new Refusal(ErrorCode.NothingToClaim, "today's invitations are used up");

        // The time noted here serves both checks above: the friend's cool time and the day's
        // count.
        player.Invited[id] = call.Now;
        player.Settings.InviteCount++;
        Goods.Give(call, call.Tables.System("invite_item_ids"));
        call.Answer.Show("user_data");
    }

    /// <summary>Whether a friend who doesn't play yet can be invited now. One who takes no messages was tried, too.</summary>
    public static bool HasAnyToInvite(Call call)
    {
        var player = call.Player;
        return !player.PlaysAsGuest
            && player.Friends.Any(friend => call.Players.LookAt(friend.Key) is null && IsRested(friend));

        bool IsRested(KeyValuePair<string, Dictionary<string, long>> friend)
        {
            var tried = friend.Value.GetValueOrDefault("invite_send_tm");
            // The later of the client's noted try and the paid invitation counts, so either one
            // alone keeps the friend resting. Without both it is 0, which passes as cooled down.
            var last = Math.Max(tried, player.Invited.GetValueOrDefault(friend.Key));
            return Friends.HasCooledDown(call, last, "invite_request_interval");
        }
    }

    /// <summary>The client's total is not taken over.</summary>
    [Api("userdata/set/invite/count")]
    static void ShowCount(Call call) => call.Answer.Show("user_data");

    [Api("reward/invite/campaign")]
    static void PayGoal(Call call)
    {
        var id = call.Number("invite_reward_id");
        var campaign = call.Tables.System("invite_campaign_version", 1);
        // A goal of another campaign version is refused just like an unknown one.
        if (call.Tables.Find("invite_reward", "id", id) is not { } goal || goal.Number("campaign_version") != campaign)
            throw new Refusal(ErrorCode.NothingToClaim, $"the campaign has no goal {id}");
        if (call.Player.Settings.InviteCount < goal.Number("goal_count"))
            throw new Refusal(ErrorCode.NothingToClaim, $"goal {id} is not reached");
        // Add is false for a goal already paid: asking again gives nothing and is no error. Noting
        // the id comes before the goods are given.
        if (!call.Player.InviteRewards.Add(id))
            return;
        call.Answer.Results["invite_reward"] = new JsonObject
        {
            ["id"] = Records.Text(id),
            ["invite_count"] = goal.Text("goal_count"),
            ["item_ids"] = Goods.Give(call, goal.Text("item_ids")),
        };
    }

    /// <summary>
    /// Lists every goal ever noted as paid, whichever campaign it belonged to.
    /// </summary>
    [Api("reward/invite/campaign/status")]
    static void ShowPaidGoals(Call call) =>
        call.Answer.Results["invite_reward_id_list"] = new JsonArray([
            .. call.Player.InviteRewards.Select(id => new JsonObject { ["id"] = id }),
        ]);

    /// <summary>The client counts this limit by the UTC day, unlike all else.</summary>
    static long UtcDay(long time) => time / TimeSpan.MillisecondsPerDay;
}
