namespace Zemvora2;

/// <summary>A sequence waits until another party signals. One signal ends one wait; one given early ends the next wait at once.</summary>
public sealed class WaitForSignal
{
    public bool signal { get; set; }

    public void Signal() => signal = true;

    public void Reset() => signal = false;

    /// <summary>A time-out of 0 waits without limit; an end by time-out looks like one by signal.</summary>
    public IEnumerator Wait(float timeout = 0)
    {
        for (var elapsed = 0f; !signal && (timeout <= 0 || elapsed <= timeout); elapsed += Time.Delta)
            yield return null;
        signal = false;
    }
}

/// <summary>The same for awaited tasks, which look at the flag every so many milliseconds.</summary>
public sealed class AsyncWaiting(int milliSecondsDelay)
{
    bool _signal;

    public void Signal() => _signal = true;

    public void Reset() => _signal = false;

    public async Task Wait()
    {
        while (!_signal)
            await Task.Delay(TimeSpan.FromMilliseconds(milliSecondsDelay), Time.Clock);
        _signal = false;
    }
}
