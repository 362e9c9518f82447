namespace Engine;

/// <summary>
/// The <see cref="TimeProvider"/> behind every timer of the game: timers fire on the main thread, between frames.
/// With a window it follows the machine's clock; without one it moves by whole frames, so that hours of play pass in seconds.
/// </summary>
public sealed class FrameClock(TimeProvider machine) : TimeProvider
{
    /// <summary>A date that is merely corrected moves less.</summary>
    static readonly TimeSpan LeastSleep = TimeSpan.FromMinutes(1);

    readonly long _start = machine.GetTimestamp();
    DateTimeOffset _startDate = machine.GetUtcNow();
    TimeSpan _slept;

    readonly List<Timer> _timers = [];
    readonly Lock _lock = new();
    DateTimeOffset _simulated = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>True when time moves by frames alone.</summary>
    public bool IsSimulated { get; private set; }

    public void Simulate(DateTimeOffset start)
    {
        IsSimulated = true;
        _simulated = start;
    }

    public override DateTimeOffset GetUtcNow() => IsSimulated ? _simulated : machine.GetUtcNow();

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => IsSimulated ? _simulated.UtcTicks : Running.Ticks;

    TimeSpan Running => machine.GetElapsedTime(_start) + _slept;

    /// <summary>How far the date has run ahead of the running time.</summary>
    TimeSpan Missed => machine.GetUtcNow() - _startDate - Running;

    /// <summary>
    /// Holds the date against the running time; true when the machine has slept. Many count no running time meanwhile, and until
    /// <see cref="WakeUp"/> timers and waits lack it too.
    /// </summary>
    public bool NoticeSleep()
    {
        if (Missed < TimeSpan.Zero)
            _startDate += Missed; // somebody has set the date back
        return Missed > LeastSleep;
    }

    public void WakeUp() => _slept += Missed;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        lock (_lock)
            _timers.Add(timer);
        return timer;
    }

    internal void ClearTimers()
    {
        lock (_lock)
            _timers.Clear();
    }

    internal void Advance()
    {
        if (IsSimulated)
            _simulated += TimeSpan.FromTicks(TimeSpan.TicksPerSecond / Time.FramesPerSecond);
        var now = GetTimestamp();
        for (var i = 0; ; i++)
        {
            Timer timer;
            lock (_lock)
            {
                while (i < _timers.Count && _timers[i].IsDisposed)
                    _timers.RemoveAt(i);
                if (i >= _timers.Count)
                    return;
                timer = _timers[i];
            }
            timer.FireWhenDue(now);
        }
    }

    sealed class Timer(FrameClock clock, TimerCallback callback, object? state) : ITimer
    {
        long _due = long.MaxValue;
        TimeSpan _period;

        public bool IsDisposed { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            _due = dueTime == Timeout.InfiniteTimeSpan ? long.MaxValue : clock.GetTimestamp() + dueTime.Ticks;
            _period = period;
            return !IsDisposed;
        }

        public void FireWhenDue(long now)
        {
            if (IsDisposed || now < _due)
                return;
            _due = _period > TimeSpan.Zero ? Math.Max(_due + _period.Ticks, now - _period.Ticks) : long.MaxValue;
            try
            {
                callback(state);
            }
            catch (Exception error)
            {
                Log.Exception(error, "A timer failed");
            }
        }

        public void Dispose() => IsDisposed = true;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
