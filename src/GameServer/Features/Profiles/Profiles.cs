/*
 * Changes the caller's profile and settings and names the record that shows the result, which
 * ProfileRecords builds from the player. Profiles of others take another way: ShowOthers looks the
 * players up and writes their objects into the answer itself.
 */
namespace GameServer;

/// <summary>What players say of themselves, and their settings.</summary>
static class Profiles
{
    [Api("userprofile")]
    public static void Show(Call call) => call.Answer.Show("user_profile");

    [Api("userdata")]
    public static void ShowSettings(Call call) => call.Answer.Show("user_data");

    [Api("userprofile/update")]
    public static void Update(Call call)
    {
        var profile = call.Player.Profile;
        // The present value is the fallback for each field here, so a client can send just what it
        // changes.
        profile.Name = call.Text("name", profile.Name);
        profile.MyWord = call.Text("my_word", profile.MyWord);
        profile.ImgUrl = call.Text("img_url", profile.ImgUrl);
        profile.ImgUrlEx = call.Text("img_url_ex", profile.ImgUrlEx);
        profile.ImgVisible = call.Number("img_visible", profile.ImgVisible);
        profile.Gender = call.Number("gender", profile.Gender);
        profile.Etc = call.Text("etc", profile.Etc);
        profile.Flag = call.Number("flag", profile.Flag);
        profile.Updated = call.Now;
        call.Answer.Show("user_profile");
    }

    [Api("userprofile/update/age")]
    public static void UpdateAge(Call call)
    {
        var profile = call.Player.Profile;
        // Unlike in Update, no present value is handed over as a fallback.
        profile.Age = call.Number("age");
        profile.Birthday = call.Text("birthday");
        profile.AgeUpdated = call.Now;
        call.Answer.Show("user_profile");
    }

    /// <summary>The call names no player of its own, so no record can write these.</summary>
    [Api("userprofile/multi")]
    public static void ShowOthers(Call call)
    {
        // The set is created before any lookup, so it is there, though empty, when no id leads to
        // a player. A set already in the answer is added to.
        if (call.Answer.Results["user_profile_set"] is not JsonObject profiles)
            call.Answer.Results["user_profile_set"] = profiles = [];
        var asked = call.Answer.Profiles;
        // Except drops repeated ids as well as those already asked for in this answer.
        string[] ids = [.. call.List("user_ids").Except(asked)];
        asked.UnionWith(ids);
        // Counts the ids gathered in the answer so far, and stands before the lookups so that too
        // long a list costs none.
        Limits.Check(asked.Count, Limits.ListEntries, "profiles asked for");
        // An id that is no number or finds no player is left out without an error.
        foreach (var id in ids)
            if (long.TryParse(id, out var number) && call.Players.LookAt(number) is { } other)
                profiles[id] = ProfileRecords.Profile(other);
    }

    [Api("register/pushtoken/disable")]
    public static void SetPush(Call call)
    {
        call.Player.Settings.PushDisabled = call.Flag("disabled");
        call.Answer.Show("user_data");
    }

    [Api("register/msg/block")]
    public static void BlockMessages(Call call)
    {
        call.Player.Settings.MessagesBlocked = call.Flag("msg_blocked");
        call.Answer.Show("user_data");
    }
}
