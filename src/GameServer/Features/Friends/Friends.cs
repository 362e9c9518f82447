/*
 * Keeps a player's friend list, notes request times, pays for waking sleepers, and shows friends'
 * stages and scores. The calls that list or change friends end in Show, which gathers ids in the
 * answer; RecordOf then builds a record for each. Stages and scores go through Playing instead,
 * which yields just the friends who have a player here. Woken decides when a wake-up call may be
 * made again, while the times kept in Friends can also be written by the client.
 */
using System.Globalization;
using System.Text.Json;

namespace GameServer;

/// <summary>A player's platform friends, by platform id. Those who play here too show their progress and scores.</summary>
static class Friends
{
    /// <summary>
    /// 30 days. With the leeway taken off, a request counts as cooled down after 2,591,940 seconds.
    /// </summary>
    const int UsualCoolSeconds = 2_592_000;

    /// <summary>A client counts its cool time from a moment before its request arrives.</summary>
    const int LeewaySeconds = 60;

    /// <summary>
    /// The names a client may write through CopyTimes. RecordOf copies the stored names straight
    /// into the friend's record, so another name let in here would show up there.
    /// </summary>
    static readonly string[] RequestTimes =
    [
        "invite_send_tm",
        "heart_send_tm",
        "sleep_user_send_tm",
        "deep_sleep_user_send_tm",
        "heart_request_tm",
    ];

    [Api("friend/list")]
    public static void List(Call call) => Show(call, call.Player.Friends.Keys);

    [Api("friend/list/update")]
    public static void UpdateList(Call call)
    {
        var friends = call.Player.Friends;
        foreach (var id in call.List("friend_removed"))
            friends.Remove(id);
        // Needed twice: to add the new friends, and to shield them when the list is cut back to
        // the limit.
        var added = call.List("friend_added");
        // TryAdd leaves a friend who is already listed with the request times noted so far.
        foreach (var id in added)
            friends.TryAdd(id, []);
        // A client that names all its friends anew must get through, whoever was one before.
        foreach (var id in friends.Keys.Except(added).Take(friends.Count - Limits.Friends).ToList())
            friends.Remove(id);
        Show(call, friends.Keys);
    }

    /// <summary>Notes when a friend was last invited, woken, or sent or asked for a heart.</summary>
    [Api("friend/attr/update")]
    public static void UpdateTimes(Call call)
    {
        var changed = call.Object("friend_set");
        foreach (var (id, record) in changed)
            if (record.ValueKind == JsonValueKind.Object && call.Player.Friends.TryGetValue(id, out var times))
                CopyTimes(record, times);
        Show(call, changed.Keys);
    }

    /// <summary>
    /// Takes a number or a number in quotes, since ToString gives the same text for both, and drops
    /// any fraction. A value that can't be read leaves the earlier time standing.
    /// </summary>
    static void CopyTimes(JsonElement record, Dictionary<string, long> times)
    {
        foreach (var member in record.EnumerateObject().Where(member => RequestTimes.Contains(member.Name)))
            if (double.TryParse(member.Value.ToString(), CultureInfo.InvariantCulture, out var time))
                times[member.Name] = (long)time;
    }

    /// <summary>Calling a sleeper pays, once in each cool time.</summary>
    [Api("friend/wakeup")]
    public static void WakeUp(Call call)
    {
        var id = call.Text("friend_platform_id");
        if (!call.Player.Friends.TryGetValue(id, out var times) || call.Players.FindByPlatform(id) is not { } friend)
            throw new Refusal(ErrorCode.BadRequest, "only friends who play can be woken");
        if (!CanBeCalled(call, id))
            throw new Refusal(ErrorCode.NothingToClaim, "the friend was called a short time ago");

        // The cool time begins even if the friend turns out to be awake and nothing is paid. Woken
        // counts for the next call; the other two are what the client is shown.
        call.Player.Woken[id] = times["sleep_user_send_tm"] = times["deep_sleep_user_send_tm"] = call.Now;
        if (Sleep.HasBegun(call, friend.Settings.LastSeen))
        {
            Goods.Mail(call, call.Tables.System("wakeup_item_ids"), Mailbox.WakeUpReward);
            Features.Raise(call, new FriendWoken(friend));
        }
        Show(call, [id]);
    }

    /// <summary>Whether a friend sleeps whom the player has not just called.</summary>
    public static bool HasAnyToWake(Call call) =>
        Playing(call)
            .Any(friend => Sleep.HasBegun(call, friend.Value.Settings.LastSeen) && CanBeCalled(call, friend.Key));

    /// <summary>
    /// Asks Woken and not the friend's noted times, because friend/attr/update can overwrite those.
    /// A friend who was never called gives 0 and passes.
    /// </summary>
    static bool CanBeCalled(Call call, string id) =>
        HasCooledDown(call, call.Player.Woken.GetValueOrDefault(id), "sleep_user_send_interval");

    /// <summary>The setting's seconds have passed since the last request of a kind; 0 stands for none.</summary>
    public static bool HasCooledDown(Call call, long last, string setting) =>
        last == 0
        || call.Now - call.Clock.Past(last) >= (call.Tables.System(setting, UsualCoolSeconds) - LeewaySeconds) * 1000L;

    [Api("stageext/friend/stage")]
    public static void ShowStages(Call call)
    {
        // Must come before the answer is built, as Stages reads the friends' seasons.
        CatchUp(call);
        call.Answer.Show("friend_stage_set_set");
    }

    [Record("friend_stage_set_set")]
    static JsonObject Stages(Call call) =>
        Records.Set(
            Playing(call),
            friend =>
                Records.Set(
                    friend.Value.Seasons,
                    season =>
                    {
                        var info = ProgressRecords.StageInfo(season.Key, season.Value);
                        info["user_id"] = friend.Value.Id;
                        return info;
                    }
                )
        );

    /// <summary>The player's own best stands among those of the friends.</summary>
    [Api("stageext/friend/score")]
    public static void ShowScores(Call call)
    {
        int season = call.Number("season"),
            stage = call.Number("stage");
        // A missing season or stage makes the whole chain null, and null > 0 is false. Whoever
        // passes therefore has the entry that is indexed for the score below.
        bool HasScore(Player player) =>
            player.Seasons.GetValueOrDefault(season)?.Stages.GetValueOrDefault(stage)?.Stars > 0;

        CatchUp(call);
        var scores = Playing(call).Where(friend => HasScore(friend.Value)).ToDictionary();
        // Playing yields nothing for a guest, so a guest sees just this one score, if there is
        // one.
        if (HasScore(call.Player))
            scores[call.Player.PlatformId] = call.Player;
        call.Answer.Results["friend_score_set_set"] = new JsonObject
        {
            [call.Text("stage")] = Records.Set(
                scores,
                friend => new JsonObject
                {
                    ["season"] = season,
                    ["user_id"] = friend.Value.Id,
                    ["score"] = friend.Value.Seasons[season].Stages[stage].Score,
                }
            ),
        };
    }

    /// <summary>Nothing of the platform is shown to a guest.</summary>
    static void CatchUp(Call call)
    {
        if (!call.Player.PlaysAsGuest)
            LivingFriends.CatchUp(call);
    }

    /// <summary>
    /// Runs lazily over the player's own list, so friends must not be added while a caller is still
    /// reading from it. Ids without a player here are passed over.
    /// </summary>
    static IEnumerable<KeyValuePair<string, Player>> Playing(Call call)
    {
        if (call.Player.PlaysAsGuest)
            yield break;
        foreach (var id in call.Player.Friends.Keys)
            if (call.Players.LookAt(id) is { } friend)
                yield return KeyValuePair.Create(id, friend);
    }

    /// <summary>
    /// The ids join those already in the answer, so the limit is checked against the union: showing
    /// the same friend twice counts once.
    /// </summary>
    static void Show(Call call, IEnumerable<string> ids)
    {
        LivingFriends.CatchUp(call);
        call.Answer.Friends.UnionWith(ids);
        Limits.Check(call.Answer.Friends.Count, Limits.Friends, "friends to be shown");
        call.Answer.Show("friend_set");
    }

    [Record("friend_set")]
    static JsonObject Shown(Call call) =>
        new(call.Answer.Friends.Select(id => KeyValuePair.Create(id, (JsonNode?)RecordOf(call, id))));

    /// <summary>
    /// A friend who doesn't play here keeps an empty "user_id" and gets no "user_data". An id that
    /// is not on the player's list gets no request times.
    /// </summary>
    static JsonObject RecordOf(Call call, string id)
    {
        var record = new JsonObject { ["user_id"] = "", ["player_id"] = id };
        if (call.Players.LookAt(id) is { } friend)
        {
            record["user_id"] = friend.Id.ToString(CultureInfo.InvariantCulture);
            record["user_data"] = ProfileRecords.Settings(friend);
        }
        foreach (var (name, time) in call.Player.Friends.GetValueOrDefault(id) ?? [])
            record[name] = call.Clock.Past(time);
        return record;
    }
}
