/*
 * Turns a player's state into the JSON objects that the client reads. All maps the name of each
 * record to the function that builds it, and the methods for stages and episodes take a season or
 * a choice of numbers as well. Whatever has many entries goes through Set, which names each member
 * by its key. Text and Date give values their written form, and the choice between text and a JSON
 * number is made field by field. Nothing here changes the player.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using GameServer.Players;

namespace GameServer;

/// <summary>The player's records as the client reads them. Each replaces the client's whole record, so each is written whole.</summary>
static class Records
{
    /// <summary>The game's calendar is that of Korea, wherever a player is.</summary>
    static readonly TimeSpan TimeZone = TimeSpan.FromHours(9);

    /// <summary>
    /// Each function reads the player anew when it is called, so nothing has to be kept in step
    /// with these records. Look at the single field before changing its form: star goes out as a
    /// JSON number but pay_count as text, and some times are divided by 1000 while last_paid and tm
    /// go out as they are stored. Each letter in the mailbox counts as unread, so both counts of
    /// message_stat are the same.
    /// </summary>
    public static readonly Dictionary<string, Func<Player, JsonNode>> All = new()
    {
        ["user_info"] = player => new JsonObject
        {
            ["id"] = Text(player.Id),
            ["platform_id"] = player.PlatformId,
            ["device_id"] = player.DeviceId,
            ["status"] = Text((int)player.Status),
            ["created"] = Date(player.Created),
            ["updated"] = Date(player.Updated),
        },
        ["user_attr"] = player => new JsonObject
        {
            ["coin"] = player.Coin,
            ["cash"] = player.Cash,
            ["heart"] = player.Heart,
            ["heart_last_changed"] = player.HeartLastChanged,
            ["pay_count"] = Text(player.PayCount),
            ["pay_total"] = Text(player.PayTotal),
            ["last_paid"] = Text(player.LastPaid),
            ["star"] = player.Seasons.Values.Sum(season => season.Stages.Values.Sum(stage => stage.Stars)),
        },
        ["user_data"] = Settings,
        ["user_profile"] = Profile,
        ["item_set"] = player =>
            Set(
                player.Items,
                item => new JsonObject
                {
                    ["item_id"] = item.Key,
                    ["count"] = item.Value.Count,
                    ["expire_at"] = item.Value.ExpireAt,
                }
            ),
        ["stage_info_set"] = player => Set(player.Seasons, season => StageInfo(season.Key, season.Value)),
        ["user_flag_set"] = player =>
            Set(
                player.Flags,
                flag => new JsonObject
                {
                    ["key"] = flag.Key,
                    ["value"] = flag.Value.Value,
                    ["updated"] = Text(flag.Value.Updated / 1000),
                }
            ),
        ["message_set"] = player =>
            Set(
                player.Mailbox.Select(letter => KeyValuePair.Create(letter.Id, letter)),
                letter => new JsonObject
                {
                    ["id"] = letter.Key,
                    ["sender"] = Text(letter.Value.Sender),
                    ["tm"] = Text(letter.Value.Sent),
                    ["m_type"] = letter.Value.Type,
                    ["item_ids"] = letter.Value.ItemIds,
                }
            ),
        ["message_stat"] = player => new JsonObject
        {
            ["total_cnt"] = Text(player.Mailbox.Count),
            ["unread_cnt"] = Text(player.Mailbox.Count),
        },
        ["ads_info_set"] = player =>
            Set(
                player.Adverts,
                views => new JsonObject
                {
                    ["view"] = views.Value.Count,
                    ["last_updated"] = Text(views.Value.Last / 1000),
                }
            ),
        ["payment_stats_total_set"] = player =>
            Set(
                player.Payments,
                purchases => new JsonObject
                {
                    ["payment_id"] = Text(purchases.Key),
                    ["cnt"] = Text(purchases.Value.Count),
                    ["created"] = Text(purchases.Value.First / 1000),
                }
            ),
    };

    /// <summary>
    /// The two switches go out as the texts "1" and "0", not as JSON booleans.
    /// </summary>
    public static JsonObject Settings(Player player) =>
        new()
        {
            ["sess_tm"] = Text(player.Settings.LastSeen / 1000),
            ["msg_blocked"] = player.Settings.MessagesBlocked ? "1" : "0",
            ["push_disabled"] = player.Settings.PushDisabled ? "1" : "0",
            ["invite_count"] = Text(player.Settings.InviteCount),
        };

    /// <summary>
    /// An AgeUpdated of 0 means that there is no such time. It goes out as an empty text, because
    /// Date would turn it into "1970-01-01 09:00:00".
    /// </summary>
    public static JsonObject Profile(Player player) =>
        new()
        {
            ["id"] = Text(player.Id),
            ["name"] = player.Profile.Name,
            ["my_word"] = player.Profile.MyWord,
            ["img_url"] = player.Profile.ImgUrl,
            ["img_url_ex"] = player.Profile.ImgUrlEx,
            ["img_visible"] = Text(player.Profile.ImgVisible),
            ["gender"] = player.Profile.Gender,
            ["etc"] = player.Profile.Etc,
            ["flag"] = Text(player.Profile.Flag),
            ["age"] = Text(player.Profile.Age),
            ["birthday"] = player.Profile.Birthday,
            ["age_updated"] = player.Profile.AgeUpdated == 0 ? "" : Date(player.Profile.AgeUpdated),
            ["updated"] = Date(player.Profile.Updated),
        };

    public static JsonObject StageInfo(int number, Season season)
    {
        var info = new JsonObject
        {
            ["season"] = Text(number),
            ["current_stage"] = season.CurrentStage,
            ["current_episode"] = season.CurrentEpisode,
        };
        // Each rating gets its member even when no stage has it. Stages with 3, 3 and 5 stars give
        // star3_cnt "2", star5_cnt "1" and "0" for the rest; a stage with no stars is counted
        // nowhere.
        for (int stars = 1; stars <= 5; stars++)
            info[$"star{stars}_cnt"] = Text(season.Stages.Values.Count(stage => stage.Stars == stars));
        return info;
    }

    /// <summary>Of the stages asked for, those that were played.</summary>
    public static JsonObject Stages(int number, Season season, IReadOnlySet<int> shown) =>
        Set(
            season.Stages.Where(stage => shown.Contains(stage.Key)),
            stage => new JsonObject
            {
                ["season"] = Text(number),
                ["stage_num"] = Text(stage.Key),
                ["score"] = Text(stage.Value.Score),
                ["star_cnt"] = Text(stage.Value.Stars),
                ["play_time"] = Text(stage.Value.Plays),
                ["star_rewarded"] = stage.Value.Rewarded == 0 ? "" : Text(stage.Value.Rewarded / 1000),
                ["updated"] = Text(stage.Value.Updated),
            }
        );

    /// <summary>
    /// The argument maps a season's number to the episodes wanted of it. The result is a set within
    /// a set: the outer members are named by season, the inner ones by episode.
    /// </summary>
    public static JsonObject Episodes(Player player, SortedDictionary<int, SortedSet<int>> shown) =>
        Set(
            shown,
            season =>
            {
                // There is no test for a missing season, so the caller must name only seasons that
                // the player has.
                var progress = player.Seasons[season.Key];
                // All episodes of a season share one progress as their value, and the key alone
                // tells them apart. An episode is complete when the stage numbered episode times
                // StagesPerEpisode has a star; if that stage was never played, the comparison with
                // null is false. A reward taken at 5999 gives "5", one not taken gives an empty
                // text.
                return Set(
                    season.Value.Select(episode => KeyValuePair.Create(episode, progress)),
                    episode => new JsonObject
                    {
                        ["season"] = Text(season.Key),
                        ["star_cnt"] = Text(progress.StagesOf(episode.Key).Sum(stage => stage.Value.Stars)),
                        ["star_rewarded"] = progress.EpisodeRewards.TryGetValue(episode.Key, out long taken)
                            ? Text(taken / 1000)
                            : "",
                        ["complete"] =
                            progress.Stages.GetValueOrDefault(episode.Key * Season.StagesPerEpisode)?.Stars > 0
                                ? "true"
                                : "false",
                    }
                );
            }
        );

    /// <summary>A set travels as an object whose members are named by the records' keys.</summary>
    public static JsonObject Set<K, V>(
        IEnumerable<KeyValuePair<K, V>> entries,
        Func<KeyValuePair<K, V>, JsonNode> record
    ) => new(entries.Select(entry => KeyValuePair.Create(Text(entry.Key!), (JsonNode?)record(entry))));

    /// <summary>The number of the day that a moment falls on.</summary>
    public static long Day(long time) => (time + (long)TimeZone.TotalMilliseconds) / 86_400_000;

    /// <summary>
    /// The invariant culture keeps numbers the same on every machine. An enum would come out as its
    /// name, so user_info casts Status to int first.
    /// </summary>
    static string Text(object value) => Convert.ToString(value, CultureInfo.InvariantCulture)!;

    /// <summary>
    /// Takes milliseconds since 1970 in UTC and writes the Korean time without its offset:
    /// 54,000,000, which is 15:00 UTC, becomes "1970-01-02 00:00:00".
    /// </summary>
    static string Date(long time) =>
        DateTimeOffset
            .FromUnixTimeMilliseconds(time)
            .ToOffset(TimeZone)
            .ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
}
