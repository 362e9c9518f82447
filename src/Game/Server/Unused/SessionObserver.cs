/*
 * Adds up played seconds in a coroutine that wakes about once a second and measures how much time
 * has really passed. Each wake stores the sum in the preferences, so that it outlives the process
 * and the next Init can send it. A session that ends while the game still runs is sent by
 * CheckSessionTime instead.
 */
namespace Zemvora2;

/// <summary>A simpler count of sessions, which goes to the server's log: a long gap between two frames ends one.</summary>
public sealed class SessionObserver : Behaviour
{
    const string PLAYER_PREF_KEY = "SessionObserver.SessionTime";
    const double LongestCountedGap = 10,
        LongestBreak = 180;

    static SessionObserver? singleton;

    double sessionTime;

    /// <summary>Begins to count, and reports what the last run has left.</summary>
    public static void Init()
    {
        if (!singleton.Exists())
        {
            singleton = new SceneObject(nameof(SessionObserver)).Add<SessionObserver>();
            SceneManager.Keep(singleton.Object);
            singleton.Run(singleton.Co_Counter());
        }
        // The new coroutine waits a second before its first store, so this still reads the number
        // of the last run.
        SendSessionTime(Prefs.GetInt(PLAYER_PREF_KEY));
    }

    IEnumerator Co_Counter()
    {
        var second = new Delay(1);
        for (; ; )
        {
            var prvSessionTime = Time.Clock.GetUtcNow();
            yield return second.FromNow();
            CheckSessionTime((Time.Clock.GetUtcNow() - prvSessionTime).TotalSeconds);
        }
    }

    void CheckSessionTime(double seconds)
    {
        // A gap of 1 second is added, one of 60 is left out but keeps the session open, and one of
        // 200 sends the sum and starts again from 0.
        if (seconds > LongestBreak)
        {
            SendSessionTime((int)sessionTime);
            sessionTime = 0;
        }
        else if (seconds < LongestCountedGap)
            sessionTime += seconds;
        Prefs.SetCounter(PLAYER_PREF_KEY, (int)sessionTime);
    }

    static void SendSessionTime(int seconds)
    {
        // Fractions are cut off before this, so a session of 0.9 seconds is not sent.
        if (seconds == 0)
            return;
        var vars = JsonNode.Object();
        vars["time"] = $"{seconds}";
        Server.Instance.logs_stats(null, "session", vars);
    }
}
