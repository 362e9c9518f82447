using System.Collections.Concurrent;
using KzmGameService;

namespace Zemvora2;

/// <summary>
/// Hands every logged error to the crash reporter, and reports each different one once in a run: to the developers' chat or,
/// in the players' build, to the monitoring service. Without an address nothing is sent.
/// </summary>
public sealed class AppLogCollector : Behaviour
{
    static readonly string[] IGNORED_CONTENT = ["YelkoGameSDK object disabled"];
    static AppLogCollector? _instance;

    readonly HashSet<int> _reportedHashes = [];

    /// <summary>Workers write to the log too; their errors wait here for the next frame.</summary>
    readonly ConcurrentQueue<LogReport> _heard = [];

    /// <summary>By <see cref="LogLevel"/>.</summary>
    bool[] _logLevel = [];

    public static AppLogCollector Instance => _instance.Exists() ? _instance : _instance = Create();

    public void Initialize(
        bool inEnableError,
        bool inEnableException,
        bool inEnableAssert,
        bool inEnableWarning,
        bool inEnableDebug
    ) => _logLevel = [inEnableError, inEnableAssert, inEnableWarning, inEnableDebug, inEnableException];

    public new bool IsEnabled(int type) => _logLevel.ElementAtOrDefault(type);

    public void EnableRemoteReport(bool inEnable)
    {
        Log.Written -= Hear;
        if (inEnable)
            Log.Written += Hear;
    }

    public static bool IsIgnored(string message) => IGNORED_CONTENT.Any(message.Contains);

    /// <summary>True for an id that is new in this run.</summary>
    public bool RecordReport(int reportId) => IsAlive && _reportedHashes.Add(reportId);

    protected override void OnFrame()
    {
        while (_heard.TryDequeue(out var report))
            Handle(report);
    }

    protected override void OnDestroy() => EnableRemoteReport(false);

    static AppLogCollector Create()
    {
        var holder = new SceneObject("(Singleton)AppLogCollector");
        SceneManager.Keep(holder);
        return holder.Add<AppLogCollector>();
    }

    void Hear(LogLevel type, string message, string stackTrace)
    {
        if (type is LogLevel.Error or LogLevel.Assert or LogLevel.Exception)
            _heard.Enqueue(new(type, message, stackTrace));
    }

    void Handle(LogReport report)
    {
        CrashReporter.Instance.RecordCustomException(report);
        if (!KzmBuildSettings.IsService)
        {
            if (!IsIgnored(report.Message) && RecordReport(report.Id))
                Post(KzmBuildSettings.SLACK_CHANNEL_URL, report.ToChatForm(), "application/x-www-form-urlencoded");
        }
        else if (!ServerModel.Instance.user_info.id.IsNullOrEmpty() && RecordReport(report.Id))
        {
            var address = Statics.Instance.systems.Get("monitor_url", ApiSpec.MonitorUrl);
            Post(address, report.ToMonitorForm(), "application/json"); // a form, but that is the type which the service expects
        }
    }

    /// <summary>Nobody reads the answer: a failure that was logged would be reported in its turn.</summary>
    static void Post(string address, Dictionary<string, string> form, string contentType)
    {
        using var fields = new FormUrlEncodedContent(form);
        _ = Web.Post(address, fields.ReadAsByteArrayAsync().Result, contentType);
    }
}
