/*
 * Prints tagged lines through the sinks in ColorLogConfig, which all logs share, one sink for each
 * level. A line goes out only when the log's own Active and the shared Active are both on and its
 * level has a sink. The sinks start as null, so nothing is printed until ColorLogInitializer.Init
 * or other code sets them. Init leads them to the engine's log, turns the colour tags off and
 * silences service builds.
 */
using Corvialta;

namespace Zemvora2;

/// <summary>A log with its owner's tag before each line.</summary>
public sealed class ColorLog(string header, string htmlColor)
{
    /// <summary>
    /// The numbers are places in ColorLogConfig.LogFunctions, which has room for three; a new level
    /// needs a longer array.
    /// </summary>
    public enum Level
    {
        Verbose = 0,
        Warning = 1,
        Error = 2,
    }

    /// <summary>
    /// The tag in Print adds its own '#', so "#ff0000" and "ff0000" both work.
    /// </summary>
    readonly string _htmlColor = htmlColor.Replace("#", "");

    public static ColorLogDefault Default { get; } = new();
    public bool Active { private get; set; } = true;

    public void Verbose(object message) => Print(Level.Verbose, message);

    /// <summary>
    /// The text is formatted before Print looks at Active, so the arguments are read even when the
    /// log is off.
    /// </summary>
    public void VerboseFormat(string format, params object?[] args) => Verbose(StringHelper.Format(format, args));

    public void Warning(object message) => Print(Level.Warning, message);

    public void WarningFormat(string format, params object?[] args) => Warning(StringHelper.Format(format, args));

    void Print(Level level, object message)
    {
        // Comes before the line is put together, so a silent log doesn't turn the message into
        // text.
        if (!Active || !ColorLogConfig.Active)
            return;
        ColorLogConfig
            .LogFunctions[(int)level]
            ?.Invoke(
                ColorLogConfig.Coloring
                    ? $"<color=#{_htmlColor}><b>[{header}]</b> {message}</color>"
                    : $"[{header}] {message}"
            );
    }

    /// <summary>Prints without a tag.</summary>
    public sealed class ColorLogDefault
    {
        public void VerboseFormat(string htmlColor, string format, params object?[] args)
        {
            // Unlike the methods with a tag, this one checks before it formats. It has no switch
            // of its own.
            if (!ColorLogConfig.Active)
                return;
            var text = StringHelper.Format(format, args);
            ColorLogConfig
                .LogFunctions[(int)Level.Verbose]
                ?.Invoke(ColorLogConfig.Coloring ? $"<color=#{htmlColor.Replace("#", "")}>{text}</color>" : text);
        }
    }
}

public static class ColorLogConfig
{
    public static bool Coloring { get; set; } = true;
    public static bool Active { get; set; } = true;

    /// <summary>By <see cref="ColorLog.Level"/>.</summary>
    public static Action<object>?[] LogFunctions { get; } = new Action<object>?[3];
    /// <summary>
    /// Setting replaces the present sink, and null silences this level alone.
    /// </summary>
    public static Action<object>? VerboseFunc
    {
        set => LogFunctions[(int)ColorLog.Level.Verbose] = value;
    }
    public static Action<object>? WarningFunc
    {
        set => LogFunctions[(int)ColorLog.Level.Warning] = value;
    }
    public static Action<object>? ErrorFunc
    {
        set => LogFunctions[(int)ColorLog.Level.Error] = value;
    }
}

public static class ColorLogInitializer
{
    public static void Init()
    {
        ColorLogConfig.Coloring = false;
        // Asking for IsService loads the build settings if nothing has done so yet.
        ColorLogConfig.Active = !KzmBuildSettings.IsService;
        ColorLogConfig.VerboseFunc = static message => Engine.Log.Info($"{message}");
        ColorLogConfig.WarningFunc = static message => Engine.Log.Warning($"{message}");
        ColorLogConfig.ErrorFunc = static message => Engine.Log.Error($"{message}");
    }

    /// <summary>Back to the settings of the start; the sinks stay.</summary>
    public static void Release() => ColorLogConfig.Coloring = ColorLogConfig.Active = true;
}
