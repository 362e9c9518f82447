/*
 * Turns one logged error into string fields that AppLogCollector posts as a form. The collector's
 * Handle drops repeats by Id, then asks for the chat form or the monitor form, depending on the
 * build. Both forms read player, device and build when they are called, which is a frame or so
 * after the error was heard, not at the moment it happened.
 */
namespace Zemvora2;

/// <summary>An error of the log, and the two forms in which it is reported.</summary>
public sealed record LogReport(LogLevel Type, string Message, string StackTrace)
{
    const string Unknown = "UNKNOWN";

    /// <summary>Equal for equal messages, within one run.</summary>
    public int Id => (Message.Length > 0 ? Message : StackTrace).GetHashCode();

    /// <summary>
    /// The form's values are plain strings, so the nested parts, message and report_data, are JSON
    /// objects written out as text. A missing player gives empty fields, not UNKNOWN as in the
    /// chat.
    /// </summary>
    public Dictionary<string, string> ToMonitorForm() =>
        new()
        {
            ["game_id"] = $"{KzmBuildSettings.XPROMO_APP_ID}",
            ["user_id"] = ServerModel.Instance.user_id ?? "",
            ["version"] = KzmBuildSettings.CLIENT_VERSION,
            ["message"] = Json(("content", Message), ("stack_trace", StackTrace)).ToString(),
            ["report_data"] = Json(("type", $"{Type}")).ToString(),
            ["device_id"] = KZMCommon.DeviceID,
            ["device_name"] = Device.Model,
            ["country"] = Sns.Instance?.userInfo?.countryIso ?? "",
            ["lang"] = Device.Language,
            ["osver"] = Device.System,
            ["os"] = KZMCommon.OS,
            ["market"] = $"{KzmPaymentSettings.Market}",
        };

    public Dictionary<string, string> ToChatForm()
    {
        var build = $"`{KZMCommon.osKey}` `{KzmBuildSettings.Deploy}` `{KzmBuildSettings.CLIENT_VERSION}`";
        var payload = Json(("text", $"{build} `{VersionLog.Instance.VersionText}`"));
        // Json takes text members only, so the array is added afterwards, and before the payload
        // is turned into text.
        payload["attachments"] = JsonNode.Array([
            Attachment("ff5040", $"{Type}", Message),
            Attachment("50ff40", "Callstack", StackTrace),
            Attachment("5040ff", "Additional Info", DescribeRun()),
        ]);
        return new() { ["payload"] = payload.ToString() };
    }

    /// <summary>
    /// The cast to long drops the fraction of the running time: 3725.8 seconds read 01:02:05.
    /// </summary>
    static string DescribeRun()
    {
        var player = Sns.Instance?.userInfo;
        return string.Join(
            '\n',
            $"userId: {OrUnknown(ServerModel.Instance.user_id)}",
            $"platformId: {OrUnknown(player?.userId)}",
            $"name: {OrUnknown(player?.nickName)}",
            $"device: {Device.Model}",
            $"network: {CorvialtaNativeExtension.Instance.GetNetworkStatus()}",
            $"os: {Device.System}",
            $"memory: (sys: {Device.MemoryMegabytes}MB, gpu: {Unknown} 0MB)", // the window's library tells nothing of the card
            $"runningTime: {TimeSpan.FromSeconds((long)Time.Unscaled)}",
            $"language: (sys: {Device.Language}, config: {ServerStatics.LocaleUrl.Language})"
        );
    }

    /// <summary>
    /// Covers both null, as when nobody is signed in, and empty text.
    /// </summary>
    static string OrUnknown(string? text) => text.IsNullOrEmpty() ? Unknown : text;

    static JsonNode Attachment(string color, string title, string text) =>
        Json(("color", color), ("title", title), ("text", text));

    static JsonNode Json(params ReadOnlySpan<(string Key, string Text)> members)
    {
        var node = JsonNode.Object();
        foreach (var (key, text) in members)
            node[key] = text;
        return node;
    }
}
