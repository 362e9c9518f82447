namespace KZM_Common;

/// <summary>What the native plug-in can be asked. It is sent by name.</summary>
public enum KzmNativeAction
{
    UNKNOWN,
    INITIALIZE,
    CHANGED_NETWORK_STATUS,
    LOCAL_NOTIFICATION_ADD,
    LOCAL_NOTIFICATION_CANCEL,
    LOCAL_NOTIFICATION_ALL_CANCEL,
    APNS_NOTIFICATION_REGIST,
    SHOW_ALERT,
    GET_PUSH_ID,
    SET_TEXT_TO_SYSTEM_CLIPBOARD,
    REQUEST_PERMISSION,
    ENABLE_SECURE_DISPLAY,
    CLEAR_INSTALL_REFERRER,
    GET_LANGUAGE,
    GET_INTENT_DATA,
    GET_SCHEME,
    CLEAR_SCHEME,
    GET_STORAGE_SPACE,
    CLEAR_INTENT_DATA,
}

/// <summary>What becomes of a notification that has the same id as a new one.</summary>
public static class ELocalNotificationType
{
    public const int CANCEL_CURRENT = 1;
    public const int NO_CREATE = 2;
    public const int ONE_SHOT = 3;
    public const int UPDATE_CURRENT = 4;
}

public static class ENetworkType
{
    public const string NOT_CONNECTED = "NOT_CONNECTED";
    public const string WIFI = "WIFI";
    public const string MOBILE = "MOBILE";
}

public enum EPermissionGrantType
{
    NONE = -1,
    ALREADY_GRANTED = 0,
    NEED_EXPLANATION = 1,
    NOT_NEED_EXPLANATION = 2,
}

public enum EPermissionResponseType
{
    GRANTED = 0,
    DENIED = -1,
}
