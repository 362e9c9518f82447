namespace Engine;

/// <summary>Something a sequence can wait on: it goes on in the first frame in which this is done.</summary>
public interface IWait
{
    bool IsDone { get; }
}

/// <summary>What a sequence yields to wait. <c>yield return null</c> waits for the next frame.</summary>
public static class Wait
{
    /// <summary>Resumes after everything else of this frame has run.</summary>
    public static readonly object FrameEnd = new();

    /// <summary>Seconds of play; stands still while <see cref="Time.Scale"/> is 0.</summary>
    public static IWait Seconds(double seconds) => new Until(Time.Now + seconds, scaled: true);

    public static IWait RealSeconds(double seconds) => new Until(Time.Unscaled + seconds, scaled: false);

    public static IWait For(Func<bool> condition) => new Condition(condition);

    // Half a frame of tolerance: sums of sixtieths end a hair before or behind the number meant.
    internal static bool HasCome(double end, double now) => now >= end - Time.FrameSeconds / 2;

    sealed class Until(double end, bool scaled) : IWait
    {
        public bool IsDone => HasCome(end, scaled ? Time.Now : Time.Unscaled);
    }

    sealed class Condition(Func<bool> condition) : IWait
    {
        public bool IsDone => condition();
    }
}
