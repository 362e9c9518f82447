/*
 * Builds the text of a request to the native side. The base class holds an action and a list of
 * key and value pairs; getParamString starts from the object of makeDefaultParam, adds the pairs
 * and returns the JSON. The derived classes add no behaviour: each fixes one action and the keys
 * of its constructor's values, so a new request needs only another such class, or the base class
 * itself when it has no parameters.
 */
using static KZM_Common.KzmNativeStringKeys;

namespace KZM_Common;

/// <summary>One request to the native plug-in: a JSON object of its action and its parameters, all as texts.</summary>
public class KzmNativeCall(KzmNativeAction action, params (string Key, object? Value)[] parameters)
{
    public KzmNativeAction getAction() => action;

    /// <summary>
    /// Makes a new object at each call, so getParamString can be called repeatedly without
    /// gathering old parameters.
    /// </summary>
    public JsonNode makeDefaultParam()
    {
        var data = JsonNode.Object();
        data[Params.action] = action.ToString();
        return data;
    }

    /// <summary>A parameter without a value is left out.</summary>
    public virtual string getParamString()
    {
        var data = makeDefaultParam();
        // Only null is left out; an empty text is still sent. Numbers and truth values become
        // texts: cancelling notification 7 of type 1 gives action "LOCAL_NOTIFICATION_CANCEL",
        // alarmId "7" and type "1".
        foreach (var (key, value) in parameters)
            if (value is not null)
                data[key] = Convert.ToString(value);
        return data.ToString();
    }
}

public sealed class KzmNativeCallInitialize(string mainActivityClassName)
    : KzmNativeCall(KzmNativeAction.INITIALIZE, (Params.main_activity_name, mainActivityClassName));

public sealed class KzmNativeCallAddLocalNotification(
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
    : KzmNativeCall(
        KzmNativeAction.LOCAL_NOTIFICATION_ADD,
        (Params.alarmId, id),
        (Params.time, time),
        (Params.title, title),
        (Params.message, message),
        (Params.counter, counter),
        (Params.type, type),
        (Params.bgImageName, bgImageName),
        (Params.titleColor, titleColor),
        (Params.msgColor, msgColor),
        (Params.titleSize, titleSize),
        (Params.msgSize, msgSize)
    );

/// <summary>
/// Sends the id under the same key as the request that adds a notification, so both must be given
/// the same number.
/// </summary>
public sealed class KzmNativeCallCancelLocalNotification(int id, int type)
    : KzmNativeCall(KzmNativeAction.LOCAL_NOTIFICATION_CANCEL, (Params.alarmId, id), (Params.type, type));

/// <summary>
/// Of these values only cancel may be null, and then its key is missing from the message.
/// </summary>
public sealed class KzmNativeCallShowAlert(string title, string message, string okay, string? cancel)
    : KzmNativeCall(
        KzmNativeAction.SHOW_ALERT,
        (Params.title, title),
        (Params.message, message),
        (Params.okay, okay),
        (Params.cancel, cancel)
    );

public sealed class KzmNativeCallSetTextToSystemClipboard(string text)
    : KzmNativeCall(KzmNativeAction.SET_TEXT_TO_SYSTEM_CLIPBOARD, (Params.text, text));

public sealed class KzmNativeCallRequestPermission(string permission)
    : KzmNativeCall(KzmNativeAction.REQUEST_PERMISSION, (Params.permission, permission));

/// <summary>
/// The flag travels as the text "True" or "False", not as a JSON truth value.
/// </summary>
public sealed class KzmNativeCallEnableSecureDisplay(bool isEnable, string imageFileName)
    : KzmNativeCall(
        KzmNativeAction.ENABLE_SECURE_DISPLAY,
        (Params.is_enable, isEnable),
        (Params.image_file_name, imageFileName)
    );

public sealed class KzmNativeCallGetIntentData() : KzmNativeCall(KzmNativeAction.GET_INTENT_DATA);

public sealed class KzmNativeCallGetStorageSpace() : KzmNativeCall(KzmNativeAction.GET_STORAGE_SPACE);
