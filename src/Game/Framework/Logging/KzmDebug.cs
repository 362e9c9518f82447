/*
 * Sends the framework's messages to sinks that KzmDebugConfig holds. Every log method passes its
 * sink to Write, which checks Active and skips a sink that is null. KzmDebugInitializer.Init fills
 * the sinks with the engine's log and sets Active from the build settings, so it has to run before
 * messages can appear.
 */
using Corvialta;

namespace Zemvora2;

/// <summary>The framework's log; silent in the build for players and before <see cref="KzmDebugInitializer.Init"/>.</summary>
public static class KzmDebug
{
    /// <summary>
    /// The sink is looked up at each call, so a replaced one counts from the next message on.
    /// </summary>
    public static void Log(object message) => Write(KzmDebugConfig.Log, message);

    /// <summary>
    /// Formats first, even when the log is inactive.
    /// </summary>
    public static void LogFormat(string format, params object?[] args) => Log(StringHelper.Format(format, args));

    public static void LogWarning(object message) => Write(KzmDebugConfig.Warning, message);

    public static void LogWarningFormat(string format, params object?[] args) =>
        LogWarning(StringHelper.Format(format, args));

    public static void LogError(object message) => Write(KzmDebugConfig.Error, message);

    public static void LogErrorFormat(string format, params object?[] args) =>
        LogError(StringHelper.Format(format, args));

    /// <summary>
    /// Passes the condition on unjudged; what a failed one means is up to the sink.
    /// </summary>
    public static void Assert(bool condition, string message)
    {
        if (KzmDebugConfig.Active)
            KzmDebugConfig.Assert?.Invoke(condition, message);
    }

    static void Write(Action<object>? sink, object message)
    {
        if (KzmDebugConfig.Active)
            sink?.Invoke(message);
    }
}

public static class KzmDebugConfig
{
    /// <summary>
    /// Starts as true, yet nothing is printed while the sinks are null.
    /// </summary>
    public static bool Active { get; set; } = true;
    public static Action<object>? Log { get; set; }
    public static Action<object>? Warning { get; set; }
    public static Action<object>? Error { get; set; }
    public static Action<bool, string>? Assert { get; set; }
    public static Action<Exception>? ExceptionDev { private get; set; }
    public static Action<Exception>? ExceptionService { private get; set; }
}

public static class KzmDebugInitializer
{
    public static void Init()
    {
        // May load the build settings, as the first code to ask for them does.
        KzmDebugConfig.Active = !KzmBuildSettings.IsService;
        // Interpolation turns any object into text, and null into "".
        KzmDebugConfig.Log = static message => Engine.Log.Info($"{message}");
        KzmDebugConfig.Warning = static message => Engine.Log.Warning($"{message}");
        KzmDebugConfig.Error = static message => Engine.Log.Error($"{message}");
        KzmDebugConfig.Assert = Assert;
        KzmDebugConfig.ExceptionDev = LogException;
        KzmDebugConfig.ExceptionService = LogException;
    }

    /// <summary>Assertions are silent in every build.</summary>
    public static void Assert(bool condition, string message) { }

    /// <summary>
    /// Hands over the exception itself, not only its message, and doesn't look at Active.
    /// </summary>
    static void LogException(Exception error) => Engine.Log.Exception(error, "The framework failed");
}
