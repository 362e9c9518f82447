/*
 * Prepares the ground for the login and, after it, the controllers and texts. Co_initialize runs
 * these steps one at a time; PROC_INIT_PLUGINS and PROC_INIT_SYSTEM are left out once a start has
 * come to its end, the others run at each return to the title. A popup after which the player goes
 * on returns to its caller; one that leads to Co_Quit doesn't. Co_SnsLoginFail also calls
 * PROC_AGREE_TERMS.
 */
using KzmFcm;
using KzmGameService;
using Zemvora2.Managers;

namespace Zemvora2;

// What the game stands on: sounds, controllers, the service's state, the player's consent.
public sealed partial class TitleSceneMain
{
    IEnumerator PROC_INIT_PLUGINS()
    {
        KzmFcmInit.Prepare();
        yield return Co_InitNativePlugin();
        PaymentManager.Instance.Init(null, testMode: false);
        yield return null;
        CorvialtaFcmExtension.Instance.Initialize(static (_, _) => Log.Info("Initialize Fcm"));
        yield return null;
    }

    IEnumerator PROC_INIT_SYSTEM()
    {
        var (sounds, settings) = (SoundManager.Instance, UserConfig.Instance);
        FrameworkSetup.InitStorageKey();
        ServerRequestManager.Instance.Connect();
        FrameworkSetup.InitImageLoader();
        AndroidBackKeyManager.Instance.Init();
        FrameworkSetup.InitSounds();
        // The key holds whether music is on, so it is negated, and a missing key must not count as
        // off: no key plays, true plays, false mutes. The effects below follow the same rule.
        sounds.SetMuteBGM(
            settings.HasKey<bool>(UserConfig.KEY_BGM) && !settings.GetKey<bool>(UserConfig.KEY_BGM),
            saveToLocal: true
        );
        sounds.SetMuteSFX(
            settings.HasKey<bool>(UserConfig.KEY_SFX) && !settings.GetKey<bool>(UserConfig.KEY_SFX),
            saveToLocal: true
        );
        yield return null;
        yield return Co_TellProgressLoss();
    }

    static IEnumerator Co_TellProgressLoss()
    {
        var text = StartOptions.Current.ProgressLoss switch
        {
            ProgressLoss.Preferences => "E_PREFERENCES_LOST",
            ProgressLoss.Latest => "E_PROGRESS_RESTORED",
            ProgressLoss.All => "E_PROGRESS_LOST",
            _ => null,
        };
        if (text is not null)
            yield return Tell(text);
    }

    static string StatusAddress
    {
        // Worked out anew for each check. A table without the entry, or a Deploy not named here,
        // gives the usual address.
        get
        {
            var usual = ApiSpec.ServerUrl + "status/service/status.json";
            var settings = Statics.Instance.systems;
            return KzmBuildSettings.Deploy switch
            {
                EDeploy.DEV or EDeploy.DEV_STABLE => settings.Get("notice_url_dev", usual),
                EDeploy.STAGE => settings.Get("notice_url_stage", usual),
                EDeploy.SERVICE => settings.Get("notice_url_service", usual),
                _ => usual,
            };
        }
    }

    /// <summary>Until the service is open, or the player gives up.</summary>
    IEnumerator PROC_CHECK_NOTICE()
    {
        for (; ; )
        {
            // Each round needs a fresh source: a TaskCompletionSource takes one result, and a
            // second SetResult throws.
            var answer = new TaskCompletionSource<NoticeData?>();
            new NoticeController().Check(StatusAddress, this, answer.SetResult);
            yield return answer.Task;
            // No data leads to the retry question, any status but yes to the closure message; both
            // come back for another check unless the player quits.
            if (answer.Task.Result is not { } notice)
                yield return Co_AskToTryAgain();
            else if (notice.GetStatus() != NoticeData.EStatus.yes)
                yield return Co_TellOfClosure(notice);
            else
                yield break;
        }
    }

    static IEnumerator Co_AskToTryAgain()
    {
        var again = SimplePopup.ConfirmUntilClosed<PopupManager>(
            "TITLE_ALARM",
            "E_NOTICE_ERROR",
            "BTN_RETRY",
            "BTN_QUIT"
        );
        yield return again;
        if (!again.IsSuccess)
            yield return Co_Quit();
    }

    static IEnumerator Co_TellOfClosure(NoticeData notice)
    {
        var quits = SimplePopup.ConfirmUntilClosed<PopupManager>(
            "TITLE_ALARM",
            notice.msg,
            SimplePopup.BT_OK,
            "GO_TO_CUSTOMER_CENTER"
        );
        yield return quits;
        // OK ends the program. The other button opens the customer center and returns, so
        // PROC_CHECK_NOTICE asks again and shows the popup anew if the service is still closed.
        if (quits.IsSuccess)
            yield return Co_Quit();
        Browser.Open(notice.customer_center_url);
    }

    /// <summary>Whoever has agreed isn't asked again.</summary>
    IEnumerator PROC_AGREE_TERMS()
    {
        yield return Co_Agree<PopupAuthorizationScreen>(UserConfig.DEVICE_PERMISSION_AGREEMENT_KEY);
        yield return null;
        yield return Co_Agree<PopupAgreementsScreen>(UserConfig.POLICY_AGREEMENT_KEY);
    }

    static IEnumerator Co_Agree<T>(string key)
        where T : KzmPopup
    {
        if (UserConfig.Instance.GetKey<int>(key) > 0)
            yield break;
        yield return PopupManager.Instance.ShowUntilClosed<T>();
        // Closing the popup counts as agreement; no answer is read here.
        UserConfig.Instance.SetKey(key, 1);
    }

    IEnumerator PROC_WAIT_FOR_ONLINE()
    {
        while (!NetworkHelper.IsOnline)
            yield return Tell("E_NETWORK_ERROR");
    }

    IEnumerator PROC_INIT_CONTROLLERS()
    {
        VersionLog.Instance.Init();
        // This step runs again at a return to the title; without Clear the controllers of the
        // former start could remain beside the new ones.
        AppControllers.Instance.Clear();
        AppControllers.Instance.Register(
            new PushNotificationController(),
            new XPromoController(),
            new GameEventPopupController()
        );
        DailyStageManager.Instance.Init();
        // Nothing here is waited for; the yield makes the method an iterator, as Procedure needs.
        yield break;
    }

    IEnumerator PROC_UPDATE_LOCALE()
    {
        yield return Statics.Instance.locale.Update();
    }
}
