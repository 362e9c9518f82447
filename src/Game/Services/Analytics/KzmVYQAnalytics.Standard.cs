/*
 * Sends events with fixed names and parameter names. The public methods only pair names with
 * values; SendStandard turns the values into text, logs them and passes them to Client if Firebase
 * is available. Unlike logs sent with SendLog, these events need no uid, use no queue and aren't
 * filtered by the allowed parameters.
 */
namespace Zemvora2;

// The analytics client's own events. They never wait: before the client is ready they are dropped.
public partial class KzmVYQAnalytics
{
    public static void SendJoinGroup(string groupId) => SendStandard("join_group", ("group_id", groupId));

    public static void SendLogin(string method) => SendStandard("login", ("method", method));

    public static void SendPresentOffer(string itemId, string itemName, string itemCategory) =>
        SendStandard("present_offer", ("item_id", itemId), ("item_name", itemName), ("item_category", itemCategory));

    public static void SendSearch(string searchTerm) => SendStandard("search", ("search_term", searchTerm));

    public static void SendSelectContent(string contentType, string itemId) =>
        SendStandard("select_content", ("content_type", contentType), ("item_id", itemId));

    public static void SendShare(string contentType, string itemId) =>
        SendStandard("share", ("content_type", contentType), ("item_id", itemId));

    public static void SendSignUp(string method) => SendStandard("sign_up", ("method", method));

    public static void SendEarnVirtualCurrency(string itemName, string name, long value) =>
        SendStandard(
            "earn_virtual_currency",
            ("item_name", itemName),
            ("virtual_currency_name", name),
            ("value", value)
        );

    /// <summary>
    /// The event name tells spending from earning, not the sign: SendChange reports a loss of 30
    /// here as a value of 30.
    /// </summary>
    public static void SendSpendVirtualCurrency(string itemName, string name, long value) =>
        SendStandard(
            "spend_virtual_currency",
            ("item_name", itemName),
            ("virtual_currency_name", name),
            ("value", value)
        );

    /// <summary>
    /// With no values given, the parameter array is empty, and the event goes out with its name
    /// alone.
    /// </summary>
    public static void SendTutorialBegin() => SendStandard("tutorial_begin");

    public static void SendTutorialComplete() => SendStandard("tutorial_complete");

    /// <summary>character: the season; level: the stage.</summary>
    public static void SendLevelUp(int character, int level) =>
        SendStandard("level_up", ("character", character), ("level", level));

    public static void SendPostScore(int character, int level, long score) =>
        SendStandard("post_score", ("character", character), ("level", level), ("score", score));

    public static void SendUnlockAchievement(string achievementId) =>
        SendStandard("unlock_achievement", ("achievement_id", achievementId));

    /// <summary>
    /// Numbers and strings can be mixed, as Text converts both: SendLevelUp(2, 15) sends character
    /// "2" and level "15". A null becomes empty text and is still sent, whereas Set in
    /// Zemvora2Analytics leaves it out.
    /// </summary>
    static void SendStandard(string name, params (string Name, object Value)[] values)
    {
        AnalyticsParameter[] parameters =
        [
            .. values.Select(static value => new AnalyticsParameter(value.Name, Text(value.Value))),
        ];
        // Logged before the readiness check, so with LogEnable on, the log also shows events that
        // are then dropped.
        LogStep(name, string.Join(", ", parameters.Select(static parameter => $"{parameter.Name}: {parameter.Value}")));
        if (IsInitializedFirebaseAnalytics)
            Client.LogEvent(name, parameters);
    }
}
