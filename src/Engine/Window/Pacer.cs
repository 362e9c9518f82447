namespace Engine;

/// <summary>Turns the time between two pictures into whole frames of play.</summary>
public sealed class Pacer
{
    /// <summary>After a stall play goes on a little late instead of rushing through what it missed.</summary>
    const int MostSteps = 4;
    const double Frame = 1.0 / Time.FramesPerSecond;

    double _owed;
    bool _hasSlept;

    /// <summary>Whole milliseconds that may be slept without coming late to the next frame; at least one.</summary>
    public int SpareMilliseconds => Math.Max(1, (int)((Frame - _owed) * 1000) - 1);

    public int Steps(double elapsed)
    {
        // A monitor at about sixty pictures a second gives one frame each: without this its small drift doubles or drops one now and then.
        // Where no frame was due, the time was slept, and counts as it is.
        if (!_hasSlept && Math.Abs(elapsed - Frame) < Frame * 0.1)
            elapsed = Frame;
        _owed += elapsed;
        var steps = (int)(_owed / Frame + 1e-6);
        _hasSlept = steps == 0;
        _owed = steps > MostSteps ? 0 : Math.Max(0, _owed - steps * Frame);
        return Math.Min(steps, MostSteps);
    }
}
