namespace Zemvora2;

/// <summary>Stands in for a crash-reporting service. It keeps nothing: the log file has every error with its stack.</summary>
public sealed class CrashReporter
{
    public static CrashReporter Instance => SingletonController.Get<CrashReporter>();

    /// <summary>Where such a service would listen.</summary>
    public event Action<LogReport>? Recorded;

    /// <summary>Ends the program on the spot, with that reason.</summary>
    public Action<string> EndProcess { get; set; } = Environment.FailFast;

    public void Crash() => EndProcess("A crash was forced.");

    public void RecordCustomException(LogReport report) => Recorded?.Invoke(report);
}
