namespace Zemvora2;

/// <summary>The push messages that the player wants, by topic. Nobody sends any to a desktop: that wish is all there is.</summary>
public static class KzmFcmInit
{
    public enum EStatus
    {
        NONE,
        SUBSCRIBED,
        UNSUBSCRIBED,
    }

    static string TOPIC_ALL => "all_aos_" + KzmBuildSettings.Deploy.ToString().ToLowerInvariant();

    public static void SubscribeAllUser() => Set(TOPIC_ALL, EStatus.SUBSCRIBED);

    public static void UnsubscribeAllUser() => Set(TOPIC_ALL, EStatus.UNSUBSCRIBED);

    public static EStatus GetSubscribeStatus(string topic) => (EStatus)Prefs.GetInt("fcm_" + topic);

    static void Set(string topic, EStatus status) => Prefs.SetInt("fcm_" + topic, (int)status);
}
