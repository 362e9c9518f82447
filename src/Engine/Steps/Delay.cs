namespace Engine;

/// <summary>Seconds of play that can be waited for again and again, so that a sequence which goes round for ever allocates nothing.</summary>
public sealed class Delay(double seconds) : IWait
{
    double _end;

    public bool IsDone => Wait.HasCome(_end, Time.Now);

    /// <summary>Begins the wait anew: <c>yield return delay.FromNow();</c></summary>
    public IWait FromNow()
    {
        _end = Time.Now + seconds;
        return this;
    }
}
