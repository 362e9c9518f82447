namespace Engine;

/// <summary>The one clock of the game. A frame is always a sixtieth of a second of play, whatever the monitor does.</summary>
public static class Time
{
    public const int FramesPerSecond = 60;
    public const float FrameSeconds = 1f / FramesPerSecond;

    /// <summary>Frames since the start.</summary>
    public static int Frame { get; private set; }

    /// <summary>Speed of play; 0 stands still, effects on real time go on.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Length of this frame in scaled seconds.</summary>
    public static float Delta => FrameSeconds * Scale;

    /// <summary>Scaled seconds since the start.</summary>
    public static double Now { get; private set; }

    /// <summary>Unscaled seconds since the start.</summary>
    public static double Unscaled { get; private set; }

    /// <summary>Time as services and timers see it; moves only between frames.</summary>
    public static FrameClock Clock { get; } = new(TimeProvider.System);

    internal static void Advance()
    {
        Frame++;
        Now += Delta;
        Unscaled += FrameSeconds;
        Clock.Advance();
    }
}
