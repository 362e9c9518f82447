using KzmGameService;
using KzmGameService.Server;
using ServerDatas;

namespace Zemvora2;

/// <summary>The game's requests. What the player sees of a failed one, and what happens then, stands in the table error_msgs.</summary>
public sealed class ServerRequestManager : KzmServerRequestManager
{
    const int MaxRetries = 3,
        ShortTimeOutSec = 15,
        ShortIncreaseSec = 5;
    const float ToastSeconds = 2,
        SecondsForNews = 4;

    public ServerRequestManager() => Connect();

    public static ServerRequestManager Instance => SingletonController.Get<ServerRequestManager>();

    /// <summary>Binds the requests to the game's model and tables, and chooses the server of this build.</summary>
    public void Connect()
    {
        Initialize(
            Statics.Instance,
            ServerModel.Instance,
            KzmBuildSettings.Deploy,
            (EMarketKey)KZMCommon.serverOsKey,
            KZMCommon.DeviceID
        );
        ApiSpec.SetServerUrl(KzmBuildSettings.Deploy, EMarket.google, ECountry.KO);
    }

    /// <summary>Shortens the wait for an answer; all countries get the same.</summary>
    public void SetTimeoutSec(string countryCode) =>
        (_timeOutSec, _timeOutIncresingSec) = (ShortTimeOutSec, ShortIncreaseSec);

    public override string? GetDetourUrl(EServerMethod api) =>
        Statics
            .Instance.server_detour_url.Values.FirstOrDefault(row => row.WillNeedToChangeUrl(api.ToString()))
            ?.server_url;

    public override bool CheckError(ServerRequestData request)
    {
        var error = _modelData.error!;
        Log.Warning($"{request.api} failed with {error.code} {error.msg}");
        var rule = RuleFor(error);
        switch ((ErrorMsgs.Type)rule.type)
        {
            case ErrorMsgs.Type.SHOWPOPUP_RETRY when RetryCount >= MaxRetries:
                return Hold("ALERT_GO_TO_TITLE".Locale(), GotoTitle);
            case ErrorMsgs.Type.SHOWPOPUP_RETRY:
                return Hold(rule.msg.Locale(), () => RetryRequest(request));
            case ErrorMsgs.Type.GOTO_TITLE or ErrorMsgs.Type.INVALID_DEVICE_ID:
                return Hold(rule.msg.Locale(), GotoTitle);
            case ErrorMsgs.Type.EXIT_GAME or ErrorMsgs.Type.BLACK_LIST_USER:
                return Hold(rule.msg.Locale(), AppManager.Quit);
            case ErrorMsgs.Type.INSPECTION:
                return Hold(error.msg, AppManager.Quit);
            case ErrorMsgs.Type.MIN_CLIENT_UPDATE:
                return Hold(rule.msg.Locale(), GotoStore);
            case ErrorMsgs.Type.SHOWPOPUP_CONFIRM when !IsToldByStage(request.api, rule):
                SimplePopup.Alert<PopupManager>("TITLE_ALARM", rule.msg);
                return true;
            case ErrorMsgs.Type.HEART_FULL:
                SystemPopupManager.Instance.Show<PopupHeartFull>();
                return true;
            case ErrorMsgs.Type.SHOWINDICATOR:
                TopIndicatorManager.Instance.Show(rule.msg.Locale(), ToastSeconds);
                return true;
            default:
                return true;
        }
    }

    protected override void TellOfLateSuccess() =>
        TopIndicatorManager.Instance.Show("LATE_SUCCESS".Locale(), SecondsForNews);

    /// <summary>Before the first tables are here, the transport's own errors must show all the same.</summary>
    static ServerStatics.ErrorMsgs RuleFor(Error error)
    {
        var code = error.code.ToInt();
        if (Statics.Instance.error_msgs.TryGetValue(code, out var row))
            return row;
        row = new();
        return error.IsFromServer
            ? row.Set(code, error.msg, (int)ErrorMsgs.Type.NONE)
            : row.Set(code, "E_LOCAL_TIMEOUT", (int)ErrorMsgs.Type.SHOWPOPUP_CONFIRM);
    }

    /// <summary>During a stage, items and results have alerts of their own for a network that is away.</summary>
    static bool IsToldByStage(EServerMethod api, ServerStatics.ErrorMsgs rule) =>
        rule.code == (int)EServerErrors.NETWORK_ERROR
        && api is EServerMethod.ITEM_USE or EServerMethod.BATCH
        && SceneManager.Current.Name == nameof(ESceneType.InGameScene);

    static void GotoTitle() => AppManager.GotoTitleScene(isLogout: false);

    static void GotoStore()
    {
        Browser.Open(KZMCommon.marketUrl, then: AppManager.Quit);
    }

    /// <summary>Shows the text as it stands; the request waits for the alert's button.</summary>
    static bool Hold(string text, Action action)
    {
        SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", "", popup => popup.TXT_desc.Text = text, action);
        return false;
    }
}
