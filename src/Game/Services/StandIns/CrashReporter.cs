using Zemvora2.StandIns;

namespace Zemvora2;

/// <summary>Stands in for a crash-reporting service: what it records stays in a file of the data folder.</summary>
public sealed class CrashReporter
{
    public static CrashReporter Instance => SingletonController.Get<CrashReporter>();

    public static string FilePath => Device.DataFolder + "/crashes.jsonl";

    /// <summary>Where such a service would listen.</summary>
    public event Action<LogReport>? Recorded;

    /// <summary>Ends the program on the spot, with that reason.</summary>
    public Action<string> EndProcess { get; set; } = Environment.FailFast;

    public void Crash() => EndProcess("A crash was forced.");

    public void RecordCustomException(LogReport report)
    {
        RecordFile.Append(
            FilePath,
            ("name", $"{report.Type}"),
            ("reason", report.Message),
            ("stack", report.StackTrace)
        );
        Recorded?.Invoke(report);
    }
}
