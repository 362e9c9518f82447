using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>Sounds, messages, the player's account and the service's pages.</summary>
public sealed partial class PopupSetting : KzmPopup
{
    protected override void PrevOpen()
    {
        base.PrevOpen();
        TXT_userId.Text = ServerModel.Instance.user_id ?? "";
        TXT_currentVersion.Text = "POPUP_SETTING_VERSION".Locale(KzmBuildSettings.CLIENT_VERSION);
        TOG_BGM.SetSilently(IsOn(UserConfig.KEY_BGM));
        TOG_SFX.SetSilently(IsOn(UserConfig.KEY_SFX));
        TOG_pushNotify.SetSilently(!ServerModel.Instance.user_data.IsPushDisabled);
    }

    static bool IsOn(string key) => !UserConfig.Instance.HasKey<bool>(key) || UserConfig.Instance.GetKey<bool>(key);

    public override void OnToggleEvent(Toggle toggle)
    {
        if (toggle == TOG_pushNotify)
        {
            OnPushNotify(toggle.IsOn);
            return;
        }
        var isMusic = toggle == TOG_BGM;
        UserConfig.Instance.SetKey(isMusic ? UserConfig.KEY_BGM : UserConfig.KEY_SFX, toggle.IsOn);
        if (isMusic)
            SoundManager.Instance.SetMuteBGM(!toggle.IsOn, saveToLocal: true);
        else
            SoundManager.Instance.SetMuteSFX(!toggle.IsOn, saveToLocal: true);
    }

    void OnPushNotify(bool isOn)
    {
        var wait = SimpleLoading.Wait();
        Server.Instance.register_pushtoken_disable(
            isSuccess =>
            {
                wait.Dispose();
                if (!isSuccess)
                {
                    TOG_pushNotify.SetSilently(!isOn);
                    return;
                }
                if (isOn)
                    KzmFcmInit.SubscribeAllUser();
                else
                    KzmFcmInit.UnsubscribeAllUser();
                // The law wants the date told.
                TopIndicatorManager.Instance.Show(
                    (isOn ? "POPUP_PUSHAGREEMENT_AGREE" : "POPUP_PUSHAGREEMENT_DISAGREE").Locale(
                        TimeManager.GetYYYYMMDD(TimeManager.localServerTime, inLocale: true)
                    )
                );
            },
            disabled: !isOn,
            push_agree: true
        );
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Exit();
        else if (button == BTN_copyUserId)
        {
            CorvialtaNativeExtension.Instance.SetTextToSystemClipboard(TXT_userId.Text);
            TopIndicatorManager.Instance.Show("POPUP_SETTING_COPY_USERID".Locale(), residence: 1);
        }
        else if (button == BTN_btnLogout)
            SimplePopup.Confirm<SystemPopupManager>("TITLE_LOGOUT", "POPUP_LOGOUT", inYesCallback: LogOut);
        else if (button == BTN_unregister)
            PopupManager.Instance.Show<PopupGuide>(static popup => popup.SetInfo(PopupGuide.EGuideType.UNREGISTER));
        else if (button == BTN_btnPolicy)
            GamePages.ShowServicePolicy();
        else if (button == BTN_btnCS)
            GamePages.ShowSupport();
        else if (button == BTN_btnBlog)
            GamePages.ShowBlog();
    }

    static void LogOut()
    {
        var wait = SimpleLoading.Wait();
        Sns.Instance!.Logout(isSuccess =>
        {
            wait.Dispose();
            if (!isSuccess)
                return;
            DailyStageManager.Instance.Release();
            AppManager.GotoTitleScene(isLogout: true);
        });
    }
}
