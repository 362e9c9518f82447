/*
 * Shows the player's settings and passes changes on. PrevOpen fills the popup from the saved
 * state; afterwards switches go through OnToggleEvent and buttons through the Actions table. Sound
 * takes effect at once, push messages wait for the server's answer, and the profile picture is
 * sent only on Exit. Logging out and changing the platform share one path: LogOut asks,
 * LeavePlatform logs out, and the title scene follows.
 */
using ServerStatics;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>Sounds, messages, the player's account and the service's pages.</summary>
public sealed partial class PopupSetting : KzmPopup
{
    public enum ELoginState
    {
        YELKO,
        APPLE,
        ALONE,
    }

    /// <summary>
    /// Stays YELKO, so SwitchLogin answers the Yelko button with the plain logout question and the
    /// Apple button with Login.
    /// </summary>
    readonly ELoginState _currLoginState = ELoginState.YELKO;
    /// <summary>
    /// The player's choice as shown, which may differ from Me.Instance.IsVisibleImage until Exit
    /// compares the two.
    /// </summary>
    bool _profileImgVisible;

    /// <summary>False while a logout runs.</summary>
    bool _isButtonTouchable = true;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        TXT_userId.Text = Me.Instance.PlatformId;
        TXT_currentVersion.Text = KzmBuildSettings.CLIENT_VERSION;
        TXT_latestVersion.Text = MarketVersion.Newer ?? "POPUP_SETTING_LATEST_VERSION_NO_UPDATE".Locale();
        SetProfileImgVisible(Me.Instance.IsVisibleImage);
        BTN_yelko_login.SetActive(Sns.Instance is { isGuest: true }); // who came through Yelko is logged in already
        TOG_BGM.SetSilently(IsOn(UserConfig.KEY_BGM));
        TOG_SFX.SetSilently(IsOn(UserConfig.KEY_SFX));
        TOG_pushNotify.SetSilently(!ServerModel.Instance.user_data.IsPushDisabled);
    }

    /// <summary>Does nothing: the popup opens with the right one.</summary>
    public void SetLoginButton() { }

    /// <summary>
    /// A switch that was never saved counts as on, so music and effects are both on at first.
    /// </summary>
    static bool IsOn(string key) => !UserConfig.Instance.HasKey<bool>(key) || UserConfig.Instance.GetKey<bool>(key);

    // --- switches --------------------------------------------------------------

    public override void OnToggleEvent(Toggle toggle)
    {
        if (toggle == TOG_BGM)
            OnBGM(toggle.IsOn);
        else if (toggle == TOG_SFX)
            OnSFX(toggle.IsOn);
        else if (toggle == TOG_pushNotify)
            OnPushNotify(toggle.IsOn);
    }

    /// <summary>
    /// The choice is kept twice with opposite meaning: UserConfig stores "on", SoundManager
    /// "muted". Both must change together, since PrevOpen reads only UserConfig.
    /// </summary>
    public static void OnBGM(bool isOn)
    {
        UserConfig.Instance.SetKey(UserConfig.KEY_BGM, isOn);
        SoundManager.Instance.SetMuteBGM(!isOn, saveToLocal: true);
        Log.Info($"Mute BGM : {!isOn}");
    }

    public static void OnSFX(bool isOn)
    {
        UserConfig.Instance.SetKey(UserConfig.KEY_SFX, isOn);
        SoundManager.Instance.SetMuteSFX(!isOn, saveToLocal: true);
        Log.Info($"Mute SFX : {!isOn}");
    }

    /// <summary>
    /// The server takes the opposite value: switching on sends disabled as false. The notice and
    /// the change of subscription wait for its consent, so a failed request leaves the subscription
    /// as it was.
    /// </summary>
    public void OnPushNotify(bool isOn)
    {
        var wait = SimpleLoading.Wait();
        Server.Instance.register_pushtoken_disable(OnAnswer, disabled: !isOn, push_agree: true);

        void OnAnswer(bool isSuccess)
        {
            wait.Dispose();
            if (!isSuccess)
            {
                Log.Error("푸쉬알림 설정 실패!");
                // Puts the switch back to what the server still holds. Setting it silently keeps
                // this from counting as another press, which would send a new request.
                TOG_pushNotify.SetSilently(!isOn);
                return;
            }
            var mode = isOn ? PopupPushAgreement.EMode.PUSH_AGREE : PopupPushAgreement.EMode.PUSH_DISAGREE;
            PopupManager.Instance.Show<PopupPushAgreement>(popup => popup.SetInfo(mode));
            if (isOn)
                KzmFcmInit.SubscribeAllUser();
            else
                KzmFcmInit.UnsubscribeAllUser();
        }
    }

    public void SetProfileImgVisible(bool isVisible)
    {
        _profileImgVisible = isVisible;
        ABC_Profile.GotoAndStop(isVisible ? 1 : 0);
        TXT_profileState.Text = (isVisible ? "POPUP_SETTING_PROFILE_SHOWN" : "POPUP_SETTING_PROFILE_HIDDEN").Locale();
    }

    /// <summary>The server hears of the profile picture only now, and only of a change.</summary>
    public override void Exit()
    {
        // Two presses on the picture button restore the first state, and then no request is made.
        // After a change the popup closes when the answer comes, whatever its result.
        if (_profileImgVisible == Me.Instance.IsVisibleImage)
            Close();
        else
            Me.Instance.SetThumbnailImageVisible(_ => Close(), _profileImgVisible);
    }

    // --- buttons ---------------------------------------------------------------

    Dictionary<Button, Action> Actions =>
        new()
        {
            [BTN_btnClose] = Exit,
            [BTN_Profile] = () => SetProfileImgVisible(!_profileImgVisible),
            [BTN_copyUserId] = CopyUserId,
            [BTN_btnCoupon] = ShowCoupon,
            [BTN_credit] = static () => PopupManager.Instance.Show<PopupCredit>(),
            [BTN_btnBlog] = GamePages.ShowBlog,
            [BTN_btnPolicy] = GamePages.ShowServicePolicy,
            [BTN_btnCS] = GamePages.ShowSupport,
            [BTN_btnLogout] = () => LogOut(),
            [BTN_apple_login] = () => SwitchLogin(ELoginState.APPLE, Sns.Platform.APPLE),
            [BTN_yelko_login] = () => SwitchLogin(ELoginState.YELKO, Sns.Platform.YELKO),
            [BTN_unregister] = ShowUnregister,
        };

    public override void OnButtonEvent(Button button)
    {
        // During a logout presses are dropped, the close button's included. A button without an
        // entry in Actions throws here, so a new button needs one.
        if (_isButtonTouchable)
            Actions[button]();
    }

    public static void CopyUserId()
    {
        TopIndicatorManager.Instance.Show("POPUP_SETTING_COPY_USERID".Locale(), residence: 1);
        CorvialtaNativeExtension.Instance.SetTextToSystemClipboard(Me.Instance.PlatformId);
    }

    static void ShowCoupon()
    {
        // Coupons need an explicit 1 from the server; a missing setting reads as 0 and brings the
        // alert.
        if (Statics.Instance.systems.Get("coupon_on_aos", 0) == 1)
            PopupManager.Instance.Show<PopupCoupon>();
        else
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "ERROR_TEMPORARILY_DISABLE_FUNC");
    }

    static void ShowUnregister() =>
        PopupManager.Instance.Show<PopupGuide>(static popup => popup.SetInfo(PopupGuide.EGuideType.UNREGISTER));

    // --- the login -------------------------------------------------------------

    void SwitchLogin(ELoginState state, Sns.Platform platform)
    {
        if (_currLoginState == state)
            LogOut();
        else
            Login(platform);
    }

    /// <summary>The new platform is chosen at the title.</summary>
    public void Login(Sns.Platform target)
    {
        // Each platform only changes the wording of the question; the way out is the same LogOut.
        if (target == Sns.Platform.APPLE)
            LogOut("LOGIN_WITH_APPLE".Locale(), "CONTENT_LOGIN_WITH_APPLE".Locale());
        else if (target == Sns.Platform.YELKO)
            LogOut("LOGIN_WITH_YELKO".Locale(), "CONTENT_LOGIN_WITH_YELKO".Locale());
        else
            LogOut();
    }

    /// <summary>
    /// Title and content fall back separately, so a caller may give just one of them. Nothing
    /// happens to the login until the player says yes.
    /// </summary>
    public void LogOut(string title = "", string content = "") =>
        SimplePopup.Confirm<SystemPopupManager>(
            title.Length > 0 ? title : "TITLE_LOGOUT",
            content.Length > 0 ? content : "POPUP_LOGOUT",
            inYesCallback: LeavePlatform
        );

    void LeavePlatform()
    {
        if (Sns.Instance is not { } platform)
            return;
        // Locked before the request starts, so that no second logout or other popup can begin
        // while it runs.
        _isButtonTouchable = false;
        platform.Logout(isSuccess =>
        {
            // A failure unlocks the buttons for another try. After a success they stay locked,
            // because the title scene replaces this one.
            _isButtonTouchable = !isSuccess;
            if (!isSuccess)
                return;
            DailyStageManager.Instance.Release();
            DataLoggingManager.Instance.Clear();
            AppManager.GotoTitleScene(isLogout: true);
        });
    }
}
