/*
 * Walks the title screen through guest and platform logins and the ways they can end: past the
 * notices to the worlds, back at the login buttons, or with the game quitting. StartToWorlds
 * brings a test to a known account, a later Launch replays the start under changed conditions, and
 * Until waits for the outcome. AnswerAlert both reads an alert and answers it, so its place in the
 * sequence matters.
 */
using Zemvora2.ClientDatas;

namespace Zemvora2.Tests;

/// <summary>The title's logins: on the platform, as a guest, and at the game server.</summary>
public sealed class LoginTests : GameTest
{
    const Sns.Platform Yelko = Sns.Platform.YELKO;

    [Fact]
    public void A_guest_is_asked_at_every_start_and_a_platform_user_only_once()
    {
        StartToWorlds();
        var guest = (Me.Instance.PlatformId, Me.Instance.UserId, "GUEST");
        // A guest's platform id is a 0, the first ten characters of the device id, an underscore
        // and a number.
        Assert.Matches($@"^0{Device.Id[..10]}_\d+$", guest.PlatformId);

        Launch();
        Until(() => Title.OBJ_login.ActiveSelf);
        StartToWorlds();
        Assert.Equal(guest, (Me.Instance.PlatformId, Me.Instance.UserId, Me.Instance.Nickname));

        StartToWorlds(Yelko);
        Launch();
        // No login button is pressed here, so reaching the worlds proves that the platform login
        // was remembered.
        Until(() => IsPastNotices());
        Assert.Equal("햇살", Me.Instance.Nickname);
    }

    [Fact]
    public void A_guest_who_joins_keeps_the_account_and_an_unsent_result()
    {
        StartOnMap();
        var account = Model.user_id;
        // Stores a result for stage 1 on the device without sending it, as if the connection had
        // been lost.
        InGameSyncHelper.Instance.SaveStageUpdateInfo(
            JsonNode.Array([Server.Instance.stageExt_info_set(null, 1, 2, 1, force: true, isBatch: true)])
        );

        StartToWorlds(Yelko);
        // The login itself must leave the stored result alone; it takes effect by the time the map
        // is open, where the current stage is 2.
        Assert.NotNull(InGameSyncHelper.Instance.LoadStageClearInfo());
        EnterMap();
        SkipToRest();

        Assert.Equal((account, 2), (Model.user_id, Island.CurrentStageId));
    }

    [Fact]
    public void A_guest_stands_once_in_the_ranking_of_a_stage_that_was_won()
    {
        StartOnMap();
        Clear(1);
        var ranking = Opened<PopupStageClear>()._bottomRanking;
        // The loading cover is up while the ranking is fetched, so the rows are read after it has
        // gone.
        Until(static () => !SimpleLoading.IsActive());
        var row = Assert.Single(ranking._rankingBoxList, static row => row.Object.IsActive);
        Assert.Equal("GUEST_NAME".Locale(), row.TXT_userName.Text);
    }

    [Theory]
    [InlineData("""{"enabled": true, "user_id": "anna", "failures": {"Login": "500"}}""", "E_YELKO_LOGIN_FAILED")]
    [InlineData("""{"enabled": false, "user_id": "anna"}""", "E_YELKO_LOGIN_FAILED")]
    [InlineData("""{"enabled": tr""", "E_PEOPLE_DAMAGED")]
    public void A_failed_login_gives_the_reason_and_the_terms_and_then_the_buttons_again(string people, string reason)
    {
        LoggedErrors.Expect("[TitleSceneMain] YELKO Login failed");
        StartToWorlds();
        // Written after the first start, so that the failure hits the coming launch. The three
        // cases are a platform that answers with an error, one that is switched off, and a people
        // file cut off in mid-word.
        WritePeople(people);
        Launch();

        Press("BTN_yelkoLogin");
        // The path fills a placeholder where the text has one, as a damaged file must be named to
        // the player.
        Assert.Contains(reason.Locale(TestUser.FilePath), AnswerAlert());
        Opened<PopupAgreementsScreen>().BTN_btnAgreeAll.Click();
        Press("BTN_guestLogin");
        AnswerAlert();

        Until(() => IsPastNotices());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_account_moves_to_another_device_only_with_consent(bool agrees)
    {
        StartToWorlds(Yelko);
        // With the stored id gone, the next launch appears as a different device to the server,
        // which still holds the old one.
        Prefs.Delete("device_id");
        Launch();

        Assert.Contains("E_CHANGED_DEVICE".Locale(), AnswerAlert(agrees));

        Until(() => agrees ? IsPastNotices() : App.IsQuitting);
        // Consent writes the new device id to the account; after a refusal the two ids must still
        // differ.
        Assert.Equal(agrees, Model.user_info.device_id == Device.Id);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_deletion_is_taken_back_or_ends_in_a_logout(bool keeps)
    {
        StartToWorlds(Yelko);
        Assert.True(Ask(done => Server.Instance.register_un(done, Me.Instance.PlatformId)));
        Launch();

        Assert.Contains("ALERT_DELETE_USER_TITLE".Locale(), AnswerAlert(keeps));
        Until(() => keeps ? IsPastNotices() : App.IsQuitting);

        // The second launch shows that the choice lasted: a kept account goes straight through, a
        // deleted one finds the login buttons.
        Launch();
        Until(() => keeps ? IsPastNotices() : Title.OBJ_login.ActiveSelf);
    }

    [Fact]
    public void A_banned_player_is_told_and_the_game_ends()
    {
        StartToWorlds(Yelko);
        Launch();
        var wire = Web.InMemory!;
        // Wraps the in-memory server and rewrites the status in its answers. The wrapper is set
        // after StartToWorlds, so the first login still sees the real status.
        Web.InMemory = async (request, cancel) =>
        {
            var answer = await wire(request, cancel);
            var text = await answer.Content.ReadAsStringAsync(cancel);
            // The body has been read as text, so it is put back as new content, which does not
            // carry over the old content's headers.
            answer.Content = new StringContent(text.Replace("\"status\":\"1\"", "\"status\":\"9\""));
            return answer;
        };

        Assert.Contains("E_USER_BANNED".Locale(), AnswerAlert());

        Until(() => App.IsQuitting);
    }

    [Fact]
    public void A_friend_who_leaves_the_platform_leaves_the_server_too()
    {
        WritePeople(
            """{"enabled": true, "user_id": "anna", "app_friends_info": [{"user_id": "ben"}], "friends_info": [{"user_id": "cy"}]}"""
        );
        StartToWorlds(Yelko);
        // People from both lists reach the server: "ben" plays the game, "cy" is known on the
        // platform alone.
        Assert.Equal(["ben", "cy"], Model.friend_set.Keys);
        Assert.Equal("2", TestUser.GetFriendsList()!["result"]["friends_count"].Value);

        WritePeople("""{"enabled": true, "user_id": "anna", "friends_info": [{"user_id": "cy"}]}""");
        StartToWorlds(Yelko);

        Assert.Equal(["cy"], Model.friend_set.Keys);
    }

    /// <summary>
    /// A character without a glyph is dropped and the rest stays, even the blank at the end of "Joy
    /// ". A name with nothing left becomes three dots.
    /// </summary>
    [Theory]
    [InlineData("민지🐥", "민지")]
    [InlineData("Joy Ελένη", "Joy ")]
    [InlineData("Ελένη", "...")]
    public void Names_keep_the_letters_that_the_fonts_have(string name, string shown) =>
        Assert.Equal(shown, new SnsFriend { nickname = name }.nickname);

    /// <summary>Closes a public notice that shows; true once the worlds are offered.</summary>
    static bool IsPastNotices()
    {
        // Until calls this repeatedly, so each poll may close one more notice; with none showing
        // the click is skipped.
        PublicNotice?.BTN_Close.Click();
        return Autopilot.AreWorldsOffered;
    }
}
