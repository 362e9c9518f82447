/*
 * Logs the player in on the platform and then at the game server, in two steps that Co_initialize
 * runs in this order. The platform step repeats an earlier login by itself; failing that, it shows
 * the buttons and polls Platform, while the button handlers work beside it and change what it
 * polls. The server step sends init, settles the state of the account with the player and then
 * starts what needs the account's id.
 */
using KzmFootPrint;
using ServerDatas;
using Zemvora2.Managers;

namespace Zemvora2;

// Who is playing: on the platform, and at the game server.
public sealed partial class TitleSceneMain
{
    /// <summary>
    /// Read anew at each use: LogInAsGuest switches the platform while PROC_YELKO_LOGIN still
    /// waits, and a kept reference could go on watching the former one.
    /// </summary>
    static ISnsData Platform => Sns.Instance!;
    /// <summary>
    /// A guest counts without any userInfo; for others a null userInfo and a null or empty userId
    /// all mean unknown.
    /// </summary>
    static bool KnowsPlayer => Platform.isGuest || Platform.userInfo is { userId.Length: > 0 };

    IEnumerator PROC_LOGIN_SNS()
    {
        FootPrint.Instance.PrintNormal(EFootPrintNormalStep.SnsLoginBegin);
        yield return PROC_YELKO_LOGIN();
    }

    /// <summary>A player who has logged in to the platform before is known; anyone else chooses how, a guest at every start.</summary>
    IEnumerator PROC_YELKO_LOGIN()
    {
        Sns.SetPlatform(Sns.Platform.YELKO);
        var init = new Reply();
        Platform.Init(init.Take);
        yield return init;
        if (Platform.isLogin)
        {
            var login = new Reply();
            Platform.Login(login.Take);
            yield return login;
            if (login.IsSuccess && KnowsPlayer)
            {
                ReportSignUp();
                FootPrint.Instance.PrintNormal(EFootPrintNormalStep.SnsLoginEnd);
                yield break;
            }
            // A login that worked but named no user is logged; this and a failed one both fall
            // through to the buttons.
            if (login.IsSuccess)
                LogMissingUser("[YELKO]");
        }
        OfferLogin();
        // No callback ends this wait. OnSnsLogin offers the buttons again after a failure or a
        // missing user, so the player can try until both conditions hold.
        yield return Wait.For(static () => Platform.isLogin && KnowsPlayer);
    }

    public void ShowSnsButton() => OBJ_login.SetActive(true);

    public void HideSnsButton() => OBJ_login.SetActive(false);

    void OfferLogin()
    {
        ShowSnsButton();
        SetBlock(false, force: false);
    }

    /// <summary>The buttons go at once, so that no second login can begin beside this one.</summary>
    void LogIn()
    {
        HideSnsButton();
        SetBlock(true, force: false);
        // The block stays on after a good login, because the next steps run under it; the other
        // outcomes lift it again through OfferLogin.
        Platform.Login(OnSnsLogin);
    }

    void AskToLogInAsGuest() =>
        SimplePopup.Confirm<SystemPopupManager>(
            "TITLE_ALERT",
            "CONFIRM_GUEST_LOGIN_CONTENT",
            inYesCallback: LogInAsGuest
        );

    void LogInAsGuest()
    {
        // The switch comes first, since the calls below go through Platform and would otherwise
        // reach the former one.
        Sns.SetPlatform(Sns.Platform.STANDALONE);
        Platform.coreInfo = null;
        Platform.Init(null);
        LogIn();
        KzmVYQAnalytics.SendSignUp("GUEST");
    }

    void OnSnsLogin(bool isSuccess)
    {
        if (!isSuccess)
            Run(Co_SnsLoginFail());
        else if (KnowsPlayer)
            ReportSignUp();
        else
        {
            LogMissingUser("");
            OfferLogin();
        }
    }

    static void ReportSignUp() => KzmVYQAnalytics.SendSignUp(Platform.CurrPlatform.ToString());

    IEnumerator Co_SnsLoginFail()
    {
        Log.Error($"[TitleSceneMain] {Platform.CurrPlatform} Login failed");
        yield return Tell(
            TestUser.Instance.IsDamaged ? "E_PEOPLE_DAMAGED".Locale(TestUser.FilePath) : "E_YELKO_LOGIN_FAILED"
        );
        // Co_Agree skips keys above 0, so with 0 the agreements are shown again, while device
        // permissions already agreed to are not.
        UserConfig.Instance.SetKey(UserConfig.POLICY_AGREEMENT_KEY, 0);
        yield return PROC_AGREE_TERMS();
        OfferLogin();
    }

    static void LogMissingUser(string tag) =>
        Log.Error(
            Platform.userInfo is null
                ? $"Sns.Instance.userInfo is null.{tag}"
                : $"Sns.Instance.userInfo.userId is null.{tag}"
        );

    IEnumerator PROC_LOGIN_GAMESERVER()
    {
        Log.Info("[GSSERVER] Login GameService Server...");
        RewardManager.Instance.Init();
        yield return Co_Send(static done => Server.Instance.init(done, Statics.Instance.GetVersions()));
        yield return Co_CheckAccount();
        ServerModel.Instance.TimeSimulator.Start();
        AppLogCollector.Instance.EnableRemoteReport(Statics.Instance.IsEnabledRemoteReport());

        // Read after the check, as init_re may have brought a newer account.
        var account = ServerModel.Instance.user_info;
        // A guest may come this far without a local user. The platform_id that the server gave is
        // then saved and loaded back.
        if (Platform is SnsDataStandAlone { userInfo: null } guest)
        {
            guest.SaveLocalUserWithPlatformId(account.platform_id);
            guest.LoadLocalUser();
        }
        PlayerPrefsHelper.FollowAccount(account.id);
        StartPlayerServices();
    }

    /// <summary>An account can be banned, about to be deleted, or at home on another device. Once the player has settled that, the server is asked again.</summary>
    static IEnumerator Co_CheckAccount()
    {
        // The status is judged before the device. If the account is on device A and this is B, the
        // player is asked; after a yes, init_re is sent and its answer judged from the top. An
        // empty device_id goes to init_re without a question.
        for (; ; )
        {
            var account = ServerModel.Instance.user_info;
            if (account.status == UserInfo.STATUS_BANNED)
                yield return Co_TellOfBan();
            else if (account.status == UserInfo.STATUS_DELETION)
                yield return Co_AskToKeepAccount(TimeManager.GetParseDate(account.updated));
            else if (Platform.isGuest || account.device_id == KZMCommon.DeviceID)
                yield break;
            else if (!account.device_id.IsNullOrEmpty())
                yield return Co_AskToMoveAccount();
            yield return Co_Send(Server.Instance.init_re);
        }
    }

    static IEnumerator Co_TellOfBan()
    {
        yield return Tell("E_USER_BANNED", title: "TITLE_ALERT");
        yield return Co_Quit();
    }

    /// <summary>Whoever lets the deletion go on is logged out, so that the next start offers the login buttons.</summary>
    static IEnumerator Co_AskToKeepAccount(DateTime requested)
    {
        var question = "ALERT_DELETE_PROGRESS_USER_DESC".Locale(TimeManager.GetYYYYMMDD(requested, inLocale: true));
        var keeps = Ask(question, "POPUP_COMMON_BT_YES", "POPUP_COMMON_BT_NO", title: "ALERT_DELETE_USER_TITLE");
        yield return keeps;
        if (keeps.IsSuccess)
            yield break;
        var logout = new Reply();
        Platform.Logout(logout.Take);
        yield return logout;
        yield return Co_Quit();
    }

    static IEnumerator Co_AskToMoveAccount()
    {
        var moves = Ask("E_CHANGED_DEVICE", title: "TITLE_ALERT");
        yield return moves;
        if (!moves.IsSuccess)
            yield return Co_Quit();
    }

    IEnumerator PROC_UPDATE_INAPP_PRODUCTS()
    {
        // Nobody waits for what was paid earlier and comes only now.
        PaymentManager.Instance.CheckUnfinishedPaymentWithGettingProductInfo(hasArrived =>
        {
            // The callback can come after the title is gone, so the popup needs IsAlive.
            if (hasArrived && IsAlive)
                SimplePopup.Alert<SystemPopupManager>("E_PAYMENT_VALIDATION", null);
        });
        var reply = new Reply();
        Server.Instance.payment_payment_stat(reply.Take);
        // Success isn't looked at: a refused request doesn't hold up the start.
        yield return reply;
    }
}
