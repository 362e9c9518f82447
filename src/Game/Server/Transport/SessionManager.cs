using System.Globalization;

namespace Zemvora2;

/// <summary>
/// Counts how long the program is used, for a report at the next start. A player who comes back to the map after a long time, or on
/// another day, goes through the title once more: much may have changed.
/// </summary>
public sealed class SessionManager : SingletonBehaviour<SessionManager>
{
    const string APP_SESSION_TIME = "[ZEMVORA2]APP_SESSION_TIME",
        APP_SESSION_TIME_DATA = "[ZEMVORA2]APP_SESSION_TIME_DATA";

    string _userId = "";
    double _backgroundStayingSeconds;
    long _sessionStart;
    DateTimeOffset _leftAt;

    /// <summary>The window was restored (true) or minimised. What goes by the time of day looks at it anew then.</summary>
    public readonly record struct Message(bool focus);

    static DateTimeOffset Now => Time.Clock.GetUtcNow().ToOffset(TimeSpan.FromHours(KZMCommon.timeZone));

    /// <summary>Counts for this player from now on; a session goes on over absences of up to so many seconds.</summary>
    public bool Init(string? userId, double backgroundSeconds)
    {
        _backgroundStayingSeconds = backgroundSeconds;
        if (userId.IsNullOrEmpty())
        {
            Log.Error("[SessionManager][Start] Wrong user id.");
            return false;
        }
        if (userId == _userId)
            return true;
        Keep();
        _userId = userId;
        BeginSession(); // ends what the last run has left
        return true;
    }

    /// <summary>The sessions that the server doesn't know yet: {"st": {when each ended: its seconds}}; empty when there are none.</summary>
    public JsonNode GetSessionTimeData()
    {
        var (data, sessions) = (JsonNode.Object(), JsonNode.Object());
        foreach (
            var session in Prefs
                .GetText(APP_SESSION_TIME_DATA + _userId)
                .Split(',', StringSplitOptions.RemoveEmptyEntries)
        )
            if (session.Split(':') is [var time, var seconds])
                sessions[time] = seconds;
        if (sessions.Count > 0)
            data["st"] = sessions;
        return data;
    }

    public void RemoveSessionTimeData() => Prefs.Delete(APP_SESSION_TIME_DATA + _userId);

    protected override void OnAway(bool away)
    {
        Broker.Publish(new Message(!away));
        if (away)
        {
            _leftAt = Now;
            Keep();
        }
        else if ((Now - _leftAt).TotalSeconds > _backgroundStayingSeconds || Now.Date != _leftAt.Date)
        {
            BeginSession();
            if (SceneManager.Current.Name == nameof(ESceneType.WorldMapScene))
                SimplePopup.Alert<SystemPopupManager>(
                    "TITLE_ALERT",
                    "ALERT_GO_TO_TITLE",
                    inCenterButtonClick: static () => AppManager.GotoTitleScene(isLogout: false)
                );
        }
    }

    protected override void OnQuit() => Keep();

    void Keep()
    {
        if (_userId.Length > 0)
            Prefs.SetInt(APP_SESSION_TIME + _userId, (int)Time.Clock.GetElapsedTime(_sessionStart).TotalSeconds);
    }

    void BeginSession()
    {
        _sessionStart = Time.Clock.GetTimestamp();
        var (count, list) = (Prefs.GetInt(APP_SESSION_TIME + _userId), Prefs.GetText(APP_SESSION_TIME_DATA + _userId));
        Prefs.Delete(APP_SESSION_TIME + _userId);
        if (count == 0)
            return;
        var session = string.Create(CultureInfo.InvariantCulture, $"{TimeManager.GetUnixTimeStampNow()}:{count}");
        Prefs.SetText(APP_SESSION_TIME_DATA + _userId, list.Length == 0 ? session : $"{list},{session}");
    }
}
