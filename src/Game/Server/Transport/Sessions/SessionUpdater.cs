using R3;

namespace Zemvora2;

/// <summary>Counts a session's seconds in the preferences, and keeps the closed sessions as "when it ended:seconds", with commas between.</summary>
public sealed class SessionUpdater
{
    IDisposable? _updater;

    /// <summary>Without both keys it does nothing.</summary>
    public string sessionTimeKey { get; set; } = "";
    public string sessionTimeDataKey { get; set; } = "";

    bool HasKeys => sessionTimeKey.Length > 0 && sessionTimeDataKey.Length > 0;

    public void Init(string countKey, string listKey) => (sessionTimeKey, sessionTimeDataKey) = (countKey, listKey);

    /// <summary>Closes the last session, also one that a killed program has left, and begins another.</summary>
    public void Play()
    {
        if (!HasKeys)
            return;
        Stop();
        var seconds = 0;
        _updater = Observable
            .Interval(TimeSpan.FromSeconds(1), Time.Clock)
            .Subscribe(_ => Prefs.SetCounter(sessionTimeKey, seconds++));
    }

    public void Stop()
    {
        if (!HasKeys)
            return;
        if (Prefs.GetInt(sessionTimeKey) is > 0 and var seconds)
        {
            var closed = $"{TimeManager.GetUnixTimeStampNow():0}:{seconds}";
            var earlier = GetSessionTimeData();
            Prefs.SetText(sessionTimeDataKey, earlier.Length == 0 ? closed : $"{earlier},{closed}");
        }
        Prefs.SetInt(sessionTimeKey, 0);
        SessionTimeUpdaterClear();
    }

    public string GetSessionTimeData() => HasKeys ? Prefs.GetText(sessionTimeDataKey) : "";

    public void RemoveSessionTimeData()
    {
        if (HasKeys)
            Prefs.Delete(sessionTimeDataKey);
    }

    public void SessionTimeUpdaterClear()
    {
        _updater?.Dispose();
        _updater = null;
    }
}
