namespace GameServer;

/// <summary>
/// Remembers the last time at which the machine's clock was set back, so that nobody waits for a date that only a wrong clock knew.
/// Stored times stay as they are: when the clock was right before and is put right again, they hold as if nothing had been.
/// </summary>
sealed class ClockHistory
{
    /// <summary>What a clock is set back by when it is merely adjusted.</summary>
    const long Leeway = 60_000;

    public long Latest { get; set; }
    public long SetBackFrom { get; set; }
    public long SetBackTo { get; set; }

    /// <summary>The time now, in unix milliseconds.</summary>
    public long Read(TimeProvider clock)
    {
        var now = Math.Max(1, clock.GetUtcNow().ToUnixTimeMilliseconds());
        if (now < Latest - Leeway)
            (SetBackFrom, SetBackTo) = (Latest, now);
        return Latest = now;
    }

    /// <summary>When a gift was taken or a wait began. A moment that lies ahead counts as that of the setting back.</summary>
    public long Past(long time) => time <= Latest + Leeway ? Math.Min(time, Latest) : Math.Min(SetBackTo, Latest);

    /// <summary>When something ends that began so long before.</summary>
    public long End(long end, long length)
    {
        var start = end - length;
        return start <= Latest ? end : Past(start) + length;
    }

    /// <summary>
    /// Since when something lasts that the player would lose with time, or is thanked for. What began while the clock was behind did not begin
    /// before it was put right.
    /// </summary>
    public long Since(long time)
    {
        var wasBehind = SetBackTo <= time && time < SetBackFrom && SetBackFrom <= Latest;
        return wasBehind ? SetBackFrom : Past(time);
    }
}
