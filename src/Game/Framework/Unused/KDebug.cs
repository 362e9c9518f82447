namespace Zemvora2;

/// <summary>Aids for hunting a fault: log lines with the frame's number, a file of its own, and lines drawn into the scene.</summary>
public static class KDebug
{
    const float LineWidth = 2;

    static string? FILE_LOG_PATH;

    public static string APP_NAME { get; set; } = "KZMAPP";

    /// <summary>Reading it sets it back to 0.</summary>
    public static int latestErrorCode
    {
        get => Interlocked.Exchange(ref field, 0);
        set;
    }

    public static void Log(object message) => Engine.Log.Info($"[{Time.Frame}][{APP_NAME}] {message}");

    public static void Log(object message, SceneObject context) =>
        Engine.Log.Write(LogLevel.Info, $"[{Time.Frame}] {message}", context.Name);

    public static void ThreadSafeLog(object message) => Engine.Log.Info($"{message}");

    public static void LogError(object message) => Engine.Log.Error($"[{Time.Frame}][{APP_NAME}][ERROR] {message}");

    public static void LogError(object message, SceneObject context) =>
        Engine.Log.Write(LogLevel.Error, $"{message}", context.Name);

    public static void LogWarning(object message, SceneObject? context = null) =>
        Engine.Log.Write(LogLevel.Warning, $"{message}", context?.Name ?? "");

    public static void Assert(bool condition, string? message = null)
    {
        if (!condition)
            throw new Exception(message);
    }

    /// <summary>The first line of a run begins the file anew.</summary>
    public static void fileLog(string text)
    {
        if (FILE_LOG_PATH is null)
        {
            FILE_LOG_PATH = $"{Device.DataFolder}/{APP_NAME.ToLowerInvariant()}.log";
            File.WriteAllText(FILE_LOG_PATH, "");
        }
        File.AppendAllLines(FILE_LOG_PATH, [text]);
    }

    /// <summary>Without depthTest the line lies over everything of its layer.</summary>
    public static void DrawLine(Vector2 start, Vector2 end, Color color, float seconds = 0, bool depthTest = true)
    {
        var way = end - start;
        var line = new SceneObject("DebugLine")
        {
            Position2 = start + way / 2,
            Rotation = KZMMath.GetBetweenAngle(start, end),
        };
        line.AddRect().Size = new(way.Length(), LineWidth);
        line.Add(new Image { Color = color, SortingOrder = depthTest ? 0 : short.MaxValue });
        Tween.Sequence(line).Interval(Math.Max(seconds, 2 * Time.FrameSeconds)).Call(line.Destroy);
    }

    public static void DrawRay(
        Vector2 start,
        Vector2 direction,
        Color color,
        float seconds = 0,
        bool depthTest = true
    ) => DrawLine(start, start + direction, color, seconds, depthTest);
}
