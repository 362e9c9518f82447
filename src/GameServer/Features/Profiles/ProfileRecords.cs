/*
 * Builds the JSON of a player's settings and profile without changing the player.
 * Profiles.ShowOthers uses the same profile object for strangers, so a field added to it becomes
 * visible to other players too.
 */
using static GameServer.Records;

namespace GameServer;

/// <summary>Settings and profile as the client reads them, a player's own and those of others.</summary>
static class ProfileRecords
{
    /// <summary>
    /// The whole-number division drops the rest: a LastSeen of 1,999 goes out as 1.
    /// </summary>
    [Record("user_data")]
    public static JsonObject Settings(Player player) =>
        new()
        {
            ["sess_tm"] = Text(player.Settings.LastSeen / 1000),
            ["msg_blocked"] = player.Settings.MessagesBlocked ? "1" : "0",
            ["push_disabled"] = player.Settings.PushDisabled ? "1" : "0",
            ["invite_count"] = Text(player.Settings.InviteCount),
        };

    /// <summary>
    /// An age that was never set has an empty date, while "updated" goes through Date even at 0.
    /// </summary>
    [Record("user_profile")]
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
}
