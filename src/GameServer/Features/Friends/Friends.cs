using System.Globalization;
using System.Text.Json;

namespace GameServer;

/// <summary>A player's platform friends, by platform id. Those who play here too show their progress and scores.</summary>
static class Friends
{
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
        foreach (string id in call.List("friend_removed"))
            friends.Remove(id);
        foreach (string id in call.List("friend_added"))
            friends.TryAdd(id, []);
        Show(call, friends.Keys);
    }

    /// <summary>Notes when a friend was last invited, woken, or sent or asked for a heart.</summary>
    [Api("friend/attr/update")]
    public static void UpdateTimes(Call call)
    {
        var changed = call.Object("friend_set");
        foreach (var (id, record) in changed)
            if (record.ValueKind == JsonValueKind.Object && call.Player.Friends.TryGetValue(id, out var times))
                foreach (string name in RequestTimes)
                    if (
                        record.TryGetProperty(name, out var time)
                        && double.TryParse(time.ToString(), CultureInfo.InvariantCulture, out double value)
                    )
                        times[name] = (long)value;
        Show(call, changed.Keys);
    }

    [Api("friend/wakeup")]
    public static void WakeUp(Call call)
    {
        string id = call.Text("friend_platform_id");
        if (call.Player.Friends.TryGetValue(id, out var times))
            times["sleep_user_send_tm"] = times["deep_sleep_user_send_tm"] = call.Now;
        Show(call, [id]);
    }

    [Api("stageext/friend/stage")]
    public static void ShowStages(Call call) =>
        call.Answer.Results["friend_stage_set_set"] = Records.Set(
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

    [Api("stageext/friend/score")]
    public static void ShowScores(Call call)
    {
        int season = call.Number("season"),
            stage = call.Number("stage");
        var scores = Playing(call)
            .Where(friend => friend.Value.Seasons.GetValueOrDefault(season)?.Stages.ContainsKey(stage) == true);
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

    static IEnumerable<KeyValuePair<string, Player>> Playing(Call call) =>
        from id in call.Player.Friends.Keys
        let friend = call.Players.FindByPlatform(id)
        where friend != null
        select KeyValuePair.Create(id, friend);

    static void Show(Call call, IEnumerable<string> ids)
    {
        var friends = new JsonObject();
        foreach (string id in ids)
        {
            var record = new JsonObject { ["user_id"] = "", ["player_id"] = id };
            if (call.Players.FindByPlatform(id) is { } friend)
            {
                record["user_id"] = friend.Id.ToString(CultureInfo.InvariantCulture);
                record["user_data"] = ProfileRecords.Settings(friend);
            }
            foreach (var (name, time) in call.Player.Friends.GetValueOrDefault(id) ?? [])
                record[name] = time;
            friends[id] = record;
        }
        call.Answer.Results["friend_set"] = friends;
    }
}
