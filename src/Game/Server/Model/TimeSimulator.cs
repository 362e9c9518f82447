using R3;

namespace Zemvora2;

/// <summary>The server's clock. It jumps to the time of every answer and runs on between them, also while this machine sleeps.</summary>
/// <remarks>It is worked out when it is read: no timer runs while the window is minimised, and the return needs the right time at once.</remarks>
public sealed class TimeSimulator(ServerModel model)
{
    IDisposable? _updater;
    DateTime _stoppedAt = DateTime.MinValue;

    /// <summary>The server's clock in universal time. The earliest date there is stands for "not known yet".</summary>
    public DateTime serverTime =>
        _updater is null || model.stm == 0
            ? _stoppedAt
            : TimeManager.GetTimeFromUnixTimeStamp(model.stm, isMilliSeconds: true)
                + Time.Clock.GetElapsedTime(model.StmReceived);

    /// <summary>The server's clock in the game's time zone.</summary>
    public DateTime localServerTime => KZMCommon.ConvertToLocalTime(serverTime);

    /// <summary>In seconds.</summary>
    public double serverTimeToUnix => (serverTime - KZMCommon.Time1970).TotalSeconds;

    /// <summary>False when it runs already. It complains every second until the server has told its time.</summary>
    public bool Start()
    {
        if (_updater is not null)
            return false;
        _updater = Observable
            .Interval(TimeSpan.FromSeconds(1), Time.Clock)
            .Prepend(Unit.Default)
            .TakeWhile(_ => model.stm == 0)
            .Subscribe(static _ => Log.Error("[SERVER_HEART] not initialed ServerModel"));
        return true;
    }

    public void Stop()
    {
        _stoppedAt = serverTime;
        _updater?.Dispose();
        _updater = null;
    }
}
