/*
 * Starts the helper services at the points where each has what it needs. OnCreate calls
 * InitAnalytics and, on the first pass, InitLogCollector; Co_initialize calls InitFootPrint before
 * the steps, since these print to the step log. The native plug-in and the push subscription
 * belong to steps that the start waits for. StartPlayerServices runs at the end of the game server
 * login, when user_info has an id.
 */
using KZMAds;
using KzmFcm;
using KzmFootPrint;
using KzmGameService;

namespace Zemvora2;

// The services beside the game: the native plug-in, push, analytics, the step log and adverts.
public sealed partial class TitleSceneMain
{
    static void InitAnalytics()
    {
        KzmVYQAnalytics.LogEnable = !KzmBuildSettings.IsService;
        Zemvora2Analytics.CreateRetentionLog(KzmVYQAnalytics.EventName.RTAPPINT).SendLog();
    }

    /// <summary>The players' build reports nothing until the server's tables ask for it.</summary>
    static void InitLogCollector()
    {
        AppLogCollector.Instance.Initialize(
            inEnableError: true,
            inEnableException: true,
            inEnableAssert: true,
            inEnableWarning: false,
            inEnableDebug: false
        );
        // In the other builds reporting is on from here until PROC_LOGIN_GAMESERVER sets it by the
        // tables, which can also turn it off.
        if (!KzmBuildSettings.IsService)
            AppLogCollector.Instance.EnableRemoteReport(true);
    }

    static void InitFootPrint()
    {
        var settings = Statics.Instance.systems;
        // Without entries in the tables the log is active and goes to users/step under
        // ApiSpec.ServerUrl.
        var isReady = FootPrint.Instance.Init(
            active: settings.Get("footprint_android_active", 1) == 1,
            settings.Get("footprint_android_url", ApiSpec.ServerUrl + "users/step"),
            appId: "zemvora2",
            KzmBuildSettings.CLIENT_VERSION is { Length: > 0 } version ? version : "0.0.0", // a build without settings has none
            countryCode: "kr"
        );
        if (isReady)
            FootPrint.Instance.PrintNormal(EFootPrintNormalStep.AppStart);
        else
            Log.Error("[TitleSceneMain.InitFootPrint] Failed to initialize FootPrint");
    }

    static IEnumerator Co_InitNativePlugin()
    {
        var answered = new Reply();
        CorvialtaNativeExtension.Instance.Initialize(
            CorvialtaNativeExtension.MainActivityClassName,
            (_, result) =>
            {
                // A null result is logged but still ends the wait, so it doesn't stop the start.
                if (result is null)
                    Log.Write(LogLevel.Assert, "[TitleSceneMain - PROC_INIT_PLUGINS] : inResult is NULL!!!", "");
                CorvialtaNativeExtension.Instance.EnableSecure(false, "secure_display.png");
                answered.Take();
            }
        );
        yield return answered;
    }

    /// <summary>What has to know the player starts after the login at the game server.</summary>
    static void StartPlayerServices()
    {
        var player = ServerModel.Instance.user_info.id;
        // Without an entry the value is 0 and adverts start at once. Otherwise they wait for the
        // callback of the attribution, whose result is ignored; the analytics below don't wait for
        // it.
        if (Statics.Instance.systems.Get("soomla_enable", 0) != 0)
            AttributionHelper.Initialize(
                ApiSpec.AttributionKey,
                player,
                test: !KzmBuildSettings.IsService,
                static _ => InitAds()
            );
        else
            InitAds();
        Zemvora2Analytics.UpdateLoginPastDays();
        Zemvora2Analytics.CreateRetentionLog(KzmVYQAnalytics.EventName.RTAPPLGN).SendLog();
        KzmVYQAnalytics.SendLogin(player);
    }

    static void InitAds()
    {
        if (AdsManager.IsSwitchedOn)
            AdsManager.Instance.Initialize();
    }

    IEnumerator PROC_FCM_SUBSCRIBE()
    {
        LogStatus();
        // Any status but NONE ends the wait. KzmFcmInit.Prepare has been called before, in
        // PROC_INIT_PLUGINS.
        yield return Wait.For(static () => KzmFcmInit.firebaseStatus != KzmFcmInit.EFirebaseAvaiable.NONE);
        KzmFcmInit.SubscribeAllUser();
        LogStatus();

        static void LogStatus() =>
            Log.Info($"PROC_FCM_SUBSCRIBE()->KzmFcmInit.firebaseStatus:{KzmFcmInit.firebaseStatus}");
    }

    /// <summary>The entry of a batch that tells the server where pushes reach this device. The token stays out of the log.</summary>
    static JsonNode RegisterPushToken()
    {
        var token = KzmFcmInit.Regist;
        // Keeps the length: a token of 5 letters shows as five stars, an empty one as nothing.
        var masked = new string('*', token.Length);
        Log.Info("TitleMain::PROC_SEND_PUSH_TOKEN(1)->push_token:" + masked);
        // An empty token makes a null entry and leaves the stored one untouched.
        if (token.Length == 0)
            return JsonNode.Null;
        UserConfig.Instance.SetKey(UserConfig.KEY_PUSH_TOKEN, token);
        Log.Info($"TitleMain::PROC_SEND_PUSH_TOKEN(2)->needToRegisterPushToken:{true}, push_token:{masked}");
        return Server.Instance.register_pushtoken(null, KZMCommon.OS, token, isBatch: true);
    }
}
