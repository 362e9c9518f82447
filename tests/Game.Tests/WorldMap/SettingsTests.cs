/*
 * Takes the options popup through changes the server accepts, one it never hears and a reload of
 * the saved settings, and checks which switch positions last.
 */
namespace Zemvora2.Tests;

public sealed class SettingsTests : MapTest
{
    /// <summary>
    /// Returns true whether or not there was an alert, so it can stand before the real condition of
    /// a wait and clear the way on each pass.
    /// </summary>
    static bool CloseAlerts()
    {
        if (Popups.topPopup is SimplePopup alert)
            alert.OnCloseBackButton();
        return true;
    }

    [Fact]
    public void Switches_are_kept_and_go_back_when_the_server_does_not_hear_them()
    {
        Arrive(From(ESceneType.WorldMapScene));
        Map.BottomUI.BTN_options.Click();
        var settings = Opened<PopupSetting>();
        Assert.True(settings.TOG_BGM.IsOn && settings.TOG_SFX.IsOn && settings.TOG_pushNotify.IsOn);
        settings.TOG_BGM.IsOn = false;
        // Ends on false, so the server holds "disabled" when the network goes away below.
        foreach (var (isOn, answer) in new[] { (false, "DISAGREE"), (true, "AGREE"), (false, "DISAGREE") })
        {
            settings.TOG_pushNotify.IsOn = isOn;
            var confirmation = Opened<PopupPushAgreement>();
            Assert.Equal($"POPUP_PUSHAGREEMENT_{answer}".Locale(), confirmation.TXT_contents.Text);
            confirmation.Exit();
            Opened<PopupSetting>();
        }
        Assert.True(ServerModel.Instance.user_data.IsPushDisabled);

        // Announced before the failure, as the switch is expected to log this error when it falls
        // back.
        LoggedErrors.Expect("푸쉬알림 설정 실패!");
        Network.IsAway = static _ => true;
        settings.TOG_pushNotify.IsOn = true;
        Until(() => CloseAlerts() && !settings.TOG_pushNotify.IsOn);
        Network.IsAway = static _ => false;
        Until(() => CloseAlerts() && Popups.HasNoLoadedPopup && Popups.topPopup == settings);
        settings.Exit();
        Rest();

        // Loads the settings again, so the check below sees what was stored and not what the popup
        // had in memory.
        UserConfig.Instance.Init(); // as after a restart
        Map.BottomUI.BTN_options.Click();
        settings = Opened<PopupSetting>();
        Assert.Equal(
            (false, true, false),
            (settings.TOG_BGM.IsOn, settings.TOG_SFX.IsOn, settings.TOG_pushNotify.IsOn)
        );
    }
}
