using R3;

namespace Zemvora2;

/// <summary>
/// Counts how long the program is used, for a report at the next start. A player who comes back to the map after a long time, or on
/// another day, goes through the title once more: much may have changed.
/// </summary>
public sealed class SessionManager : Behaviour
{
    const string APP_SESSION_TIME = "[ZEMVORA2]APP_SESSION_TIME",
        APP_SESSION_TIME_DATA = "[ZEMVORA2]APP_SESSION_TIME_DATA",
        INGAME_PLAY_TIME = "[ZEMVORA2]INGAME_PLAY_TIME",
        INGAME_PLAY_TIME_DATA = "[ZEMVORA2]INGAME_PLAY_TIME_DATA";

    static SessionManager? _instance;

    readonly SessionUpdater _appSessionTime = new(),
        _ingamePlayTime = new();
    double _backgroundStayingSeconds;
    long _leftAt;
    IDisposable? _memoryWarnings;
    SimplePopup? _wayToTitle;

    /// <summary>The window was restored (true) or minimised.</summary>
    public readonly record struct Message(bool focus);

    public static SessionManager Instance
    {
        get
        {
            if (_instance.Exists())
                return _instance;
            _instance = new SceneObject(nameof(SessionManager)).Add<SessionManager>();
            SceneManager.Keep(_instance.Object);
            return _instance;
        }
    }

    static DateTimeOffset Now => Time.Clock.GetUtcNow().ToLocalTime();

    /// <summary>Counts for this player from now on; a session goes on over absences of up to so many seconds.</summary>
    public bool Init(string? userId, double backgroundSeconds)
    {
        _backgroundStayingSeconds = backgroundSeconds;
        if (userId.IsNullOrEmpty())
        {
            Log.Error("[SessionManager][Start] Wrong user id.");
            _appSessionTime.Stop();
            _appSessionTime.Init("", "");
            return false;
        }
        if (_appSessionTime.sessionTimeKey == APP_SESSION_TIME + userId)
            return true;
        _appSessionTime.Stop();
        _appSessionTime.Init(APP_SESSION_TIME + userId, APP_SESSION_TIME_DATA + userId);
        _appSessionTime.Play();
        _ingamePlayTime.Stop();
        _ingamePlayTime.Init(INGAME_PLAY_TIME + userId, INGAME_PLAY_TIME_DATA + userId);
        return true;
    }

    public void PlayInGameTime() => _ingamePlayTime.Play();

    public void StopInGameTime() => _ingamePlayTime.Stop();

    /// <summary>What the server doesn't know yet: {when each ended: its seconds}, under "st" for the program and "pt" for play.</summary>
    public JsonNode GetSessionTimeData()
    {
        var data = JsonNode.Object();
        foreach (var (name, counter) in new[] { ("st", _appSessionTime), ("pt", _ingamePlayTime) })
        {
            if (counter.GetSessionTimeData() is not { Length: > 0 } list)
                continue;
            Log.Info($"[SessionManager]{name} : {list}");
            var sessions = data[name] = JsonNode.Object();
            foreach (var session in list.Split(','))
                if (session.Split(':') is [var time, var seconds])
                    sessions[time] = seconds;
        }
        Log.Info($"[SessionManager] {data}");
        return data;
    }

    public void RemoveSessionTimeData()
    {
        _appSessionTime.RemoveSessionTimeData();
        _ingamePlayTime.RemoveSessionTimeData();
    }

    protected override void OnCreate() =>
        _memoryWarnings = Broker.Receive<App.LowMemory>().Subscribe(static _ => Log.Error("[Low memory] Warning."));

    protected override void OnAway(bool away)
    {
        Broker.Publish(new Message(!away));
        if (away)
            _leftAt = Time.Clock.GetTimestamp();
        else
        {
            ComeBack();
            GameEventScheduler.Instance.Reset(); // now that events know of the alert
        }
    }

    protected override void OnDestroy()
    {
        _memoryWarnings?.Dispose();
        _appSessionTime.SessionTimeUpdaterClear();
        _ingamePlayTime.SessionTimeUpdaterClear();
    }

    void ComeBack()
    {
        var absence = Time.Clock.GetElapsedTime(_leftAt);
        var wasLongAway = absence.TotalSeconds > _backgroundStayingSeconds;
        if (!wasLongAway && Now.Date == (Now - absence).Date)
            return;
        _appSessionTime.Play();
        // Who leaves again before answering is told only once.
        if (SceneManager.Current.Name == nameof(ESceneType.WorldMapScene) && !_wayToTitle.Exists())
            SimplePopup.Alert<SystemPopupManager>(
                "TITLE_ALERT",
                "ALERT_GO_TO_TITLE",
                popup => _wayToTitle = popup,
                inCenterButtonClick: static () => AppManager.GotoTitleScene(isLogout: false)
            );
    }
}
