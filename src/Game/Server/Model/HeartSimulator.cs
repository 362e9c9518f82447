using KzmGameService;
using R3;

namespace Zemvora2;

/// <summary>
/// Shows the hearts recharging between the server's answers, and tells the server of each one gained. The server counts for itself;
/// its answer is what holds.
/// </summary>
public sealed class HeartSimulator
{
    const double UsualInterval = 900;

    readonly ServerModel _model;
    readonly ReactiveProperty<long> _heartCount = new();
    readonly ReactiveProperty<int> _nextHeartRemainSeconds = new();
    readonly IDisposable _userAttrUpdater;
    IDisposable? _updater;
    double _interval = UsualInterval;
    int _maxHeartByTime;
    long _fakeValue;
    bool _isSyncing;

    internal HeartSimulator(ServerModel model)
    {
        _model = model;
        _userAttrUpdater = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Where(key => key == KzmServerModel.EServerModelUpdateEventKey.user_attr)
            .Subscribe(_ => CallSimulateUpdater());
    }

    public long HeartCount => _heartCount.Value;

    /// <summary>0 when no more hearts come by themselves.</summary>
    public int NextHeartRemainSeconds => _nextHeartRemainSeconds.Value;

    /// <summary>Tells the present number at once, then every change.</summary>
    public Observable<long> HeartCountObserable => _heartCount;
    public Observable<int> NextHeartRemainSecondsObserable => _nextHeartRemainSeconds;

    DateTime LastChanged =>
        TimeManager.GetTimeFromUnixTimeStamp(_model.user_attr.heart_last_changed, isMilliSeconds: true);

    /// <summary>False when it runs already.</summary>
    public bool Start()
    {
        if (_updater is not null)
            return false;
        var seconds = Statics.Instance.systems.Get("heart_time", UsualInterval);
        _interval = seconds > 0 ? seconds : UsualInterval;
        _maxHeartByTime = IslandStageAllClearAssistant.GetHeartMaxCount();
        _updater = Observable.Interval(TimeSpan.FromSeconds(1), Time.Clock).Subscribe(_ => SimulateHeart());
        SimulateHeart();
        return true;
    }

    public void Stop()
    {
        _updater?.Dispose();
        (_updater, _isSyncing) = (null, false);
    }

    public int GetRemainTimeUntilMax()
    {
        var missing = _maxHeartByTime - _model.user_attr.heart;
        return missing < 1
            ? 0
            : Math.Max(0, (int)(_interval * missing - (_model.serverTime - LastChanged).TotalSeconds));
    }

    /// <summary>For trying things out: so many of the server's hearts are not shown.</summary>
    public void SetFakeValue(long value) => _fakeValue = value;

    public void CallSimulateUpdater() => SimulateHeart(force: true);

    /// <summary>One step. Unless forced it gives way to an answer on its way, which may bring other hearts.</summary>
    public void SimulateHeart(long tick = 0, bool force = false)
    {
        if (force || !ServerRequestManager.Instance.IsWaitingForServerResponse)
            Simulate();
    }

    /// <summary>Stops for good: answers move it no longer either.</summary>
    internal void Release()
    {
        Stop();
        _userAttrUpdater.Dispose();
    }

    void Simulate()
    {
        var attr = _model.user_attr;
        if (attr.heart_last_changed == 0)
            return;

        var elapsed = Math.Max(0, (_model.serverTime - LastChanged).TotalSeconds);
        var missing = _maxHeartByTime - (attr.heart - _fakeValue);
        var gained = missing > 0 && elapsed > _interval ? Math.Min((long)(elapsed / _interval), missing) : 0;
        if (gained > 0)
        {
            // Both together: a count without its time would be gained again at the next step.
            attr.heart += gained;
            attr.heart_last_changed += gained * _interval * 1000;
            elapsed -= gained * _interval;
        }
        _heartCount.Value = attr.heart - _fakeValue;
        _nextHeartRemainSeconds.Value = HeartCount >= _maxHeartByTime ? 0 : (int)_interval - (int)elapsed;
        if (gained > 0)
            SyncHeart();
    }

    void SyncHeart()
    {
        if (_isSyncing)
            return;
        _isSyncing = true;
        Server.Instance.userAttr_heart_sync(
            _ => _isSyncing = false,
            _model.user_attr.heart,
            (long)_model.user_attr.heart_last_changed
        );
    }
}
