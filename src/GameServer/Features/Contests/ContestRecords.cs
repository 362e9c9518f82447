/*
 * Builds the JSON record sets with which an answer tells the client about contests, event goods
 * and the last stage clear. The name in a Record attribute is the one that API methods pass to
 * Answer.Show. Entries yields one record per joined contest through ByKind, while Members and
 * Profiles go through ByMember, which nests a set of group members inside each contest. Ranks and
 * rankings are taken at the entry's LookedAt, not at the current time, so a caller that wants
 * fresher standings has to move LookedAt forward first.
 */
using static GameServer.Records;

namespace GameServer;

/// <summary>Contests, their groups and their goods as the client reads them.</summary>
static class ContestRecords
{
    /// <summary>A guest has no name, and would stand in the ranking as a hidden player.</summary>
    const string GuestName = "GUEST";

    /// <summary>
    /// The rank is computed for the same moment as the list in Members. With the current time
    /// instead, a rival who scored since the last look could give the player a rank that the list
    /// contradicts.
    /// </summary>
    [Record("contest_info_set")]
    static JsonObject Entries(Call call) =>
        ByKind(
            call,
            contest => new JsonObject
            {
                ["user_id"] = Text(call.Player.Id),
                ["event_id"] = Text((int)contest.Kind),
                ["group_id"] = Text(contest.Entry.Group),
                ["s_point"] = Text(contest.Score),
                ["rank"] = Text(contest.Rank(contest.Entry.LookedAt)),
                ["reward_received"] = contest.Entry.IsRewarded ? "1" : "0",
                ["season"] = Text(contest.Entry.Season),
                ["modified"] = Date(contest.Entry.LookedAt),
            }
        );

    [Record("contest_member_set_set")]
    static JsonObject Members(Call call) =>
        ByMember(
            call,
            (_, member) =>
                new JsonObject
                {
                    ["user_id"] = Text(member.UserId),
                    ["score"] = Text(member.Score),
                    ["timestamp"] = Text(member.Reached),
                }
        );

    /// <summary>
    /// A member whose PlayerId finds no player, as with the 0 of an invented rival, gets a rival's
    /// profile chosen by group seed and seat, so it stays the same from call to call while the
    /// table does.
    /// </summary>
    [Record("contest_profile_set_set")]
    static JsonObject Profiles(Call call) =>
        ByMember(
            call,
            (contest, member) =>
                call.Players.LookAt(member.PlayerId) is { } player
                    ? ProfileOf(player)
                    : ProfileOf(
                        Rivals.Profile(contest.Group, member.Seat, contest.Kind, call.Tables),
                        call.Tables.PeopleLanguage()
                    )
        );

    /// <summary>A good that is used up stays, at count 0.</summary>
    [Record("contest_item_set")]
    static JsonObject Goods(Player player) =>
        Set(player.EventGoods, good => new JsonObject { ["item_id"] = Text(good.Key), ["count"] = Text(good.Value) });

    /// <summary>
    /// A LastStageClear of 0 means no clear yet and is sent as empty text, not as a date.
    /// </summary>
    [Record("event_flag")]
    static JsonObject Flag(Call call) =>
        new()
        {
            ["last_stage_clear"] =
                call.Player.LastStageClear == 0 ? "" : Date(call.Clock.Past(call.Player.LastStageClear)),
        };

    /// <summary>Strangers get neither the name nor the picture of a player who hides the picture.</summary>
    static JsonObject ProfileOf(Player player) =>
        player.Profile.ImgVisible == 1
            ? Profile(player.Profile.Name is "" ? GuestName : player.Profile.Name, player.Profile.ImgUrl, true)
            : Profile("", "", false);

    /// <summary>
    /// A null rival, from a contest without rows in "server_rival", gives an empty name and picture
    /// but still counts as visible.
    /// </summary>
    static JsonObject ProfileOf(Row? rival, string language) =>
        Profile(
            rival?.Text(language == "ko" ? "name_ko" : "name") ?? "",
            rival?.Text("img_url") ?? "",
            isVisible: true
        );

    static JsonObject Profile(string name, string picture, bool isVisible) =>
        new()
        {
            ["name"] = name,
            ["img_url"] = picture,
            ["img_visible"] = isVisible ? "1" : "0",
        };

    static JsonObject ByKind(Call call, Func<Contest, JsonNode> record) =>
        Set(
            Contest.Joined(call).Select(contest => KeyValuePair.Create((int)contest.Kind, contest)),
            contest => record(contest.Value)
        );

    /// <summary>
    /// The outer key is the contest's kind, the inner one the member's UserId, since PlayerId is 0
    /// for all rivals and could not tell them apart.
    /// </summary>
    static JsonObject ByMember(Call call, Func<Contest, Standing, JsonNode> record) =>
        ByKind(
            call,
            contest =>
                Set(
                    contest
                        .Ranking(contest.Entry.LookedAt)
                        .Select(member => KeyValuePair.Create(member.UserId, member)),
                    member => record(contest, member.Value)
                )
        );
}
