using KzmGameService;
using Zemvora2.Managers;

namespace Zemvora2;

// What the game stands on: sounds, controllers, the service's state, the player's consent.
public sealed partial class TitleSceneMain
{
    IEnumerator PROC_INIT_PLUGINS()
    {
        AndroidBackKeyManager.Instance.Init();
        yield return Co_InitNativePlugins();
    }

    IEnumerator PROC_INIT_SYSTEM()
    {
        ServerRequestManager.Instance.Connect();
        var (sounds, settings) = (SoundManager.Instance, UserConfig.Instance);
        FrameworkSetup.InitStorageKey();
        FrameworkSetup.InitImageLoader();
        FrameworkSetup.InitSounds();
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
        var loss = StartOptions.Current.ProgressLoss;
        if (loss != ProgressLoss.None)
            yield return Tell(loss == ProgressLoss.All ? "E_PROGRESS_LOST" : "E_PROGRESS_RESTORED");
    }

    /// <summary>Is the service open?</summary>
    IEnumerator PROC_CHECK_NOTICE()
    {
        var key = KzmBuildSettings.Deploy switch
        {
            EDeploy.SERVICE => "notice_url_service",
            EDeploy.STAGE => "notice_url_stage",
            _ => "notice_url_dev",
        };
        for (; ; )
        {
            var check = NoticeData.Fetch(Statics.Instance.systems.Get(key, ApiSpec.ServerUrl + "status.json"));
            yield return check;
            if (check.Result is not { } notice)
            {
                var again = Ask("E_NOTICE_ERROR", "BTN_RETRY", "BTN_QUIT");
                yield return again;
                if (!again.IsSuccess)
                    yield return Co_Quit();
                continue;
            }
            if (notice.IsOpen)
                yield break;

            var quits = Ask(notice.msg, SimplePopup.BT_OK, "GO_TO_CUSTOMER_CENTER");
            yield return quits;
            if (quits.IsSuccess)
                yield return Co_Quit();
            Device.OpenAddress(notice.customer_center_url);
        }
    }

    /// <summary>Whoever has agreed isn't asked again.</summary>
    IEnumerator PROC_AGREE_TERMS()
    {
        yield return Co_Agree<PopupAuthorizationScreen>(UserConfig.DEVICE_PERMISSION_AGREEMENT_KEY);
        yield return Co_Agree<PopupAgreementsScreen>(UserConfig.POLICY_AGREEMENT_KEY);
    }

    static IEnumerator Co_Agree<T>(string key)
        where T : KzmPopup
    {
        if (UserConfig.Instance.GetKey<int>(key) > 0)
            yield break;
        var agreed = new Reply();
        PopupManager.Instance.Show<T>(closedCallback: _ => agreed.Take());
        yield return agreed;
        UserConfig.Instance.SetKey(key, 1);
    }

    IEnumerator PROC_WAIT_FOR_ONLINE()
    {
        while (!NetworkHelper.IsOnline)
            yield return Tell("E_NETWORK_ERROR", "BTN_RETRY");
    }

    IEnumerator PROC_INIT_CONTROLLERS()
    {
        AppControllers.Instance.Clear();
        AppControllers.Instance.Register(
            new PushNotificationController(),
            new XPromoController(),
            new GameEventPopupController()
        );
        DailyStageManager.Instance.Init();
        yield break;
    }

    IEnumerator PROC_UPDATE_LOCALE()
    {
        yield return Statics.Instance.locale.Update();
    }
}
