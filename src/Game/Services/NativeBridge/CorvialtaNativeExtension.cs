/*
 * Turns what the game wants of the machine into KzmNativeCall objects and hands them to the
 * plug-in in the static property. Requests go through Send, which leaves the caller's callbacks
 * with CorvialtaResponseHandler and then calls the plug-in; the answer arrives there as text and
 * is matched by the action's name. Questions such as the network status skip that path and return
 * the plug-in's own value, or a fallback while there is none. Initialize has to come first,
 * because it supplies the desktop plug-in when no other has been set.
 */
using KZM_Common;
using Zemvora2;
using Zemvora2.StandIns;
using static Corvialta.CorvialtaResponseHandler;
using static KZM_Common.KzmNativeAction;

namespace Corvialta;

/// <summary>All that the game asks of the machine's native side. Before <see cref="Initialize"/> requests do nothing.</summary>
public sealed class CorvialtaNativeExtension : Behaviour
{
    public delegate void OnChangedNetworkStatusHandler(string networkType);
    public delegate void NoParamCallback();

    /// <summary>
    /// An explicit static constructor runs before the first use of a static member, so the reset is
    /// subscribed before anyone can set a plug-in or listen to the event. After a reset requests do
    /// nothing again until the next Initialize.
    /// </summary>
    static CorvialtaNativeExtension() =>
        App.Resetting += static () =>
        {
            plugin = null;
            OnChangedNetworkStatus = null;
        };

    public static event OnChangedNetworkStatusHandler? OnChangedNetworkStatus;

    /// <summary>Another platform puts its own here before <see cref="Initialize"/>.</summary>
    public static CorvialtaPluginBase? plugin { get; set; }

    public static CorvialtaNativeExtension Instance => NamedObject.FindOrCreate<CorvialtaNativeExtension>();

    public static string MainActivityClassName => Keys.PackageIdentifier + ".service.MainActivity";

    public void Initialize(string? mainActivityClassName = null, CompleteDelegate? complete = null)
    {
        // A plug-in that was set beforehand is kept; only an empty property gets the desktop one.
        plugin ??= new CorvialtaPluginForDesktop();
        // Network changes come unasked and more than once, so this handler is added with once
        // false and stays in the list. It is added before the request below, so that a change
        // reported during initialisation already finds it. When the answer has no result,
        // listeners get an empty text.
        CorvialtaResponseHandler.Instance.AddHandler(
            CHANGED_NETWORK_STATUS,
            static (_, result) =>
                OnChangedNetworkStatus?.Invoke(result?[KzmNativeStringKeys.Params.networkType].Value ?? ""),
            error: null,
            once: false
        );
        Send(new KzmNativeCallInitialize(mainActivityClassName ?? MainActivityClassName), complete);
    }

    // --- notifications -------------------------------------------------------

    /// <summary>time: seconds from now; type: an <see cref="ELocalNotificationType"/>; colours as "#RRGGBB".</summary>
    public void AddLocalNotification(
        int id,
        int time,
        string title,
        string message,
        int counter,
        int type,
        string bgImageName,
        string titleColor,
        string msgColor,
        int titleSize,
        int msgSize
    )
    {
        Log.Info($"[Corvialta] add LocalNotification {id}: {message}");
        Send(
            new KzmNativeCallAddLocalNotification(
                id,
                time,
                title,
                message,
                counter,
                type,
                bgImageName,
                titleColor,
                msgColor,
                titleSize,
                msgSize
            )
        );
    }

    public void CancelLocalNotification(int id, int type)
    {
        Log.Info($"[Corvialta] cancel LocalNotification {id}: {type}");
        Send(new KzmNativeCallCancelLocalNotification(id, type));
    }

    public void CancelLocalNotificationAll()
    {
        Log.Info("[Corvialta] cancel LocalNotification ALL!!");
        Send(new(LOCAL_NOTIFICATION_ALL_CANCEL));
    }

    /// <summary>No platform of this game has that service.</summary>
    public void RegistAPNSNotification() { }

    // --- other requests ------------------------------------------------------

    /// <summary>Without a cancel label the alert has one button.</summary>
    public void ShowAlert(
        string title,
        string message,
        string? okayLabel,
        string? cancelLabel,
        NoParamCallback? onOkay,
        NoParamCallback? onCancel
    )
    {
        Log.Info("[Corvialta] Show alert...");
        var okay = string.IsNullOrEmpty(okayLabel) ? "확인" : okayLabel;
        var cancel = string.IsNullOrEmpty(cancelLabel) ? null : cancelLabel;
        // With neither callback there is nobody to tell, so no handler is left waiting. A null
        // cancel label is dropped from the message by getParamString, which is how the plug-in
        // learns that there is only one button.
        Send(new KzmNativeCallShowAlert(title, message, okay, cancel), (onOkay ?? onCancel) is null ? null : OnAnswer);

        // The answer names the button by text: "0" runs onOkay, "1" runs onCancel. Anything else,
        // or an answer without a result, runs neither.
        void OnAnswer(int status, JsonNode? result)
        {
            var button = result?["button"].Value;
            if (button == "0")
                onOkay?.Invoke();
            else if (button == "1")
                onCancel?.Invoke();
        }
    }

    /// <summary>The text may be anybody's secret, so only its length is logged.</summary>
    public void SetTextToSystemClipboard(string text)
    {
        Log.Info($"[Corvialta] set Text to System clipboard ({text.Length} characters)");
        Send(new KzmNativeCallSetTextToSystemClipboard(text));
    }

    public void RequestPermission(string permission, CompleteDelegate? complete, ErrorDelegate? error)
    {
        Log.Info($"CorvialtaNativeExtension::RequestPermission()->permission {permission}");
        Send(new KzmNativeCallRequestPermission(permission), complete, error);
    }

    public void EnableSecure(bool isEnable, string imageFileName) =>
        Send(new KzmNativeCallEnableSecureDisplay(isEnable, imageFileName));

    public void GetPushId(CompleteDelegate? complete, ErrorDelegate? error) => Send(new(GET_PUSH_ID), complete, error);

    public void GetLanguage(CompleteDelegate? complete) => Send(new(GET_LANGUAGE), complete);

    public void GetScheme(CompleteDelegate? complete, ErrorDelegate? error) => Send(new(GET_SCHEME), complete, error);

    public void GetIntentData(CompleteDelegate? complete, ErrorDelegate? error) =>
        Send(new KzmNativeCallGetIntentData(), complete, error);

    /// <summary>The result holds "free_space_mb".</summary>
    public void GetStorageSpace(CompleteDelegate? complete, ErrorDelegate? error) =>
        Send(new KzmNativeCallGetStorageSpace(), complete, error);

    public void clearInstallReferrer() => Send(new(CLEAR_INSTALL_REFERRER));

    public void ClearScheme() => Send(new(CLEAR_SCHEME));

    public void ClearIntentData() => Send(new(CLEAR_INTENT_DATA));

    /// <summary>
    /// Callbacks are filed under the action and not under the single request, so two requests of
    /// the same action that are both open are both served by the first answer.
    /// </summary>
    static void Send(KzmNativeCall call, CompleteDelegate? complete = null, ErrorDelegate? error = null)
    {
        // This comes before the handlers are added: without a plug-in no answer would ever take
        // them out again. The caller hears nothing then, neither complete nor error.
        if (plugin is null)
            return;
        // The handler must be waiting before the request goes out, or an answer given within
        // request itself would find nobody. One entry holds both callbacks, so whichever kind of
        // answer comes first uses up the pair.
        if (complete is not null || error is not null)
            CorvialtaResponseHandler.Instance.AddHandler(call.getAction(), complete, error);
        plugin.request(call);
    }

    // --- questions that are answered at once ---------------------------------

    public string GetNetworkStatus() => plugin?.GetNetworkStatus() ?? ENetworkType.NOT_CONNECTED;

    public string GetSignature() => plugin?.GetSignature() ?? "";

    /// <summary>An <see cref="EPermissionGrantType"/>.</summary>
    public int CheckPermission(string permission)
    {
        Log.Info($"[Corvialta] Check Permission {permission}");
        // Without a plug-in the result is -1, which differs from ALREADY_GRANTED (0), so a missing
        // plug-in doesn't pass for a granted permission.
        return plugin?.GetPermissionGrantStatus(permission) ?? (int)EPermissionGrantType.NONE;
    }

    public string CheckAllPermission()
    {
        Log.Info("[Corvialta] CheckAllPermission");
        return plugin?.GetAllPermissions() ?? "";
    }

    public bool IsInstalled(string packageName) => plugin?.IsInstalled(packageName) ?? false;

    public void showAppDetail() => plugin?.showAppDetail();
}
