using KzmGameService.Server;
using ServerDatas;
using ServerStatics;

namespace Zemvora2;

/// <summary>What the player sees of a failed request, and what happens then: the table error_msgs says so for each code.</summary>
static class ErrorPolicy
{
    const int MaxRetries = 3;

    /// <summary>True when the request goes on to its callback; false when an alert keeps it until the player has answered.</summary>
    public static bool CheckError(ServerRequestManager.ServerRequestData request, Error error)
    {
        var code = error.code.ToInt();
        Log.Warning($"{request.api} failed with {error.code} {error.msg}");
        // Before the first tables are here the transport's own errors must show all the same.
        var row = Statics.Instance.error_msgs.GetValueOrDefault(code);
        var type =
            row is not null ? (ErrorMsgs.Type)row.type
            : error.IsRefusal ? ErrorMsgs.Type.NONE
            : ErrorMsgs.Type.SHOWPOPUP_CONFIRM;
        var text = row?.msg ?? "E_LOCAL_TIMEOUT";

        switch (type)
        {
            case ErrorMsgs.Type.SHOWPOPUP_RETRY when ServerRequestManager.Instance.RetryCount >= MaxRetries:
                return Ask("ALERT_GO_TO_TITLE", GotoTitle);
            case ErrorMsgs.Type.SHOWPOPUP_RETRY:
                return Ask(text, () => ServerRequestManager.Instance.RetryRequest(request));
            case ErrorMsgs.Type.GOTO_TITLE or ErrorMsgs.Type.INVALID_DEVICE_ID:
                return Ask(text, GotoTitle);
            case ErrorMsgs.Type.EXIT_GAME or ErrorMsgs.Type.BLACK_LIST_USER:
                return Ask(text, AppManager.Quit);
            case ErrorMsgs.Type.INSPECTION:
                return Ask(error.msg, AppManager.Quit);
            case ErrorMsgs.Type.MIN_CLIENT_UPDATE:
                return Ask(
                    text,
                    static () =>
                    {
                        Device.OpenAddress(KZMCommon.marketUrl);
                        AppManager.Quit();
                    }
                );
            case ErrorMsgs.Type.SHOWPOPUP_CONFIRM or ErrorMsgs.Type.HEART_FULL:
                if (!IsToldElsewhere(request.api, error))
                    SimplePopup.Alert<PopupManager>("TITLE_ALARM", text);
                return true;
            case ErrorMsgs.Type.SHOWINDICATOR:
                TopIndicatorManager.Instance.Show(text.Locale(), 2);
                return true;
            default:
                return true;
        }
    }

    /// <summary>During a stage, items and results have alerts of their own for a network that is away.</summary>
    static bool IsToldElsewhere(EServerMethod api, Error error) =>
        error.code == Error.NETWORK_ERROR
        && api is EServerMethod.ITEM_USE or EServerMethod.BATCH
        && SceneManager.Current.Name == nameof(ESceneType.InGameScene);

    static void GotoTitle() => AppManager.GotoTitleScene(isLogout: false);

    static bool Ask(string text, Action action)
    {
        SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", text, inCenterButtonClick: action);
        return false;
    }
}
