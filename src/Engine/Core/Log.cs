namespace Engine;

public enum LogLevel
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Info = 3,
    Exception = 4,
}

/// <summary>The program's log: one stream of lines to whoever listens, the log file first.</summary>
public static class Log
{
    /// <summary>Level, text, place (a stack trace for errors, else empty).</summary>
    public static event Action<LogLevel, string, string>? Written;

    public static void Info(string text) => Write(LogLevel.Info, text, "");

    public static void Warning(string text) => Write(LogLevel.Warning, text, "");

    public static void Error(string text) => Write(LogLevel.Error, text, Environment.StackTrace);

    public static void Exception(Exception error, string doing) =>
        Write(LogLevel.Exception, $"{doing}: {error.GetType().Name}: {error.Message}", error.ToString());

    public static void Write(LogLevel level, string text, string place) => Written?.Invoke(level, text, place);
}
