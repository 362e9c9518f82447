/*
 * Plays through the settings popup on the map: coupons, logout, deleting the account, the profile
 * picture, the version, the player's number and the credits. Each test enters the map with
 * StartOnMap, opens the popup through OpenSettings and presses its buttons as a player would.
 * Opened waits for the popup on top, so the order of presses has to follow the order in which
 * popups cover each other.
 */
using Zemvora2.ClientDatas;

namespace Zemvora2.Tests;

public sealed class AccountSettingsTests : GameTest
{
    static PopupSetting OpenSettings()
    {
        Press("BTN_options");
        return Opened<PopupSetting>();
    }

    static void Enter(string code)
    {
        var coupon = Opened<PopupCoupon>();
        coupon.INF_couponNumber.Text = code;
        Press(coupon.BTN_btnOK);
    }

    /// <summary>
    /// The first code is in small letters with a space behind it and still pays, and its form in
    /// capitals then counts as used, so both are one code to the server. The coupon popup stays
    /// open after a refusal, which is why the loop can enter the next code directly. At the end
    /// only one payment of 10 is on the account.
    /// </summary>
    [Fact]
    public void A_coupon_code_pays_once_and_wrong_ones_say_what_is_wrong()
    {
        StartOnMap();
        var rubies = Model.user_attr.cash;
        Press(OpenSettings().BTN_btnCoupon);
        Enter("hellotoys ");
        Opened<PopupReward>().Exit();
        Press(Opened<PopupSetting>().BTN_btnCoupon);

        (string Code, string Error)[] refused =
        [
            ("HELLOTOYS", "E_COUPON_ERROR_USED"),
            ("FIRSTWAVE", "E_COUPON_ERROR_EXPIRED"),
            ("GUESS", "E_COUPON_INVALID_NUMBER"),
            ("", "E_COUPON_INVALID_NUMBER"),
        ];
        foreach (var (code, error) in refused)
        {
            Enter(code);
            Assert.Contains(error.Locale(), AnswerAlert());
        }
        Assert.Equal(rubies + 10, Model.user_attr.cash);
    }

    [Fact]
    public void A_logout_leads_to_the_title_and_keeps_the_account()
    {
        StartOnMap(stage: 5, platform: Sns.Platform.YELKO);
        Press(OpenSettings().BTN_btnLogout);
        AnswerAlert(yes: true);
        Until(static () => Scene == ESceneType.TitleScene);

        // AnswerTitle is called on every try until it succeeds, and only then is the list of
        // worlds looked at.
        Until(static () => Autopilot.AnswerTitle(Sns.Platform.YELKO) && Autopilot.AreWorldsOffered);
        EnterMap();
        Assert.Equal(5, Island.CurrentStageId);
    }

    /// <summary>
    /// A no to the second question leads back to the first, which can be answered again. Until the
    /// second yes, no register/un request may have gone out.
    /// </summary>
    [Fact]
    public void An_account_is_deleted_only_after_two_questions()
    {
        StartOnMap(platform: Sns.Platform.YELKO);
        Press(OpenSettings().BTN_unregister);
        Press(Opened<PopupGuide>().BTN_btnYes);
        AnswerAlert(yes: false);
        Press(Opened<PopupGuide>().BTN_btnYes);
        Assert.DoesNotContain("register/un", Network.Asked);

        AnswerAlert(yes: true);
        Assert.Contains("POPUP_UNREGISTER_SUCCESS".Locale(), TextOf(Opened<SimplePopup>(SystemPopupManager.Instance)));
    }

    /// <summary>
    /// The button only flips a choice inside the popup: after one press or two, the player's own
    /// setting is still true. Closing sends the choice, so one press ends in false and two cancel
    /// each other out.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void The_choice_about_the_profile_picture_is_sent_at_closing(int presses, bool isVisible)
    {
        StartOnMap(platform: Sns.Platform.YELKO);
        var settings = OpenSettings();
        for (var i = 0; i < presses; i++)
            Press(settings.BTN_Profile);
        Assert.True(Me.Instance.IsVisibleImage);
        Press(settings.BTN_btnClose);
        Rest();
        Assert.Equal(isVisible, Me.Instance.IsVisibleImage);
    }

    /// <summary>
    /// The version is written into the table before the popup opens, and the popup is opened anew
    /// for each row. An offer equal to the client's own version gives the "no update" text, a
    /// higher one is shown as it is.
    /// </summary>
    [Fact]
    public void The_settings_tell_of_a_newer_version_and_copy_the_players_number()
    {
        StartOnMap();
        (string Offered, string Text)[] versions =
        [
            (Corvialta.KzmBuildSettings.CLIENT_VERSION, "POPUP_SETTING_LATEST_VERSION_NO_UPDATE".Locale()),
            ("99.1", "99.1"),
        ];
        foreach (var (offered, text) in versions)
        {
            Statics.Instance.systems["aos_market_version"] = new() { value = offered };
            var settings = OpenSettings();
            Assert.Equal(text, settings.TXT_latestVersion.Text);
            Press(settings.BTN_btnClose);
            Rest();
        }
        Press(OpenSettings().BTN_copyUserId);
        Assert.NotEmpty(Clipboard.Text);
        Assert.Equal(Opened<PopupSetting>().TXT_userId.Text, Clipboard.Text);
        Assert.Equal("POPUP_SETTING_COPY_USERID".Locale(), TopIndicatorManager.Instance.TXT_txtContent.Text);
    }

    /// <summary>
    /// Nothing touches the list during the second that passes, so a move of 20 to 90 units can come
    /// only from its own rolling.
    /// </summary>
    [Fact]
    public void The_credits_greet_the_player_and_roll_by_themselves()
    {
        StartOnMap();
        Press(OpenSettings().BTN_credit);
        var credits = Opened<PopupCredit>();
        var start = credits.SR_credit.Location;
        Pass(1);
        Assert.Contains(Me.Instance.SpokenName, credits.TXT_txtName.Text);
        Assert.InRange(credits.SR_credit.Location - start, 20, 90);
    }
}
