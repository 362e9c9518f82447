namespace GameServer;

/// <summary>The call's player has called a sleeping friend.</summary>
sealed record FriendWoken(Player Friend);

/// <summary>Who stays away for long enough sleeps, and later sleeps deeply.</summary>
static class Sleep
{
    const int UsualMinutes = 21_600;

    /// <summary>In milliseconds.</summary>
    public static long Span(Tables tables, bool isDeep) =>
        tables.System(isDeep ? "deep_sleep_user_interval" : "sleep_user_interval", UsualMinutes)
        * TimeSpan.MillisecondsPerMinute;

    public static bool HasBegun(Call call, long lastSeen, bool isDeep = false) =>
        call.Now - lastSeen > Span(call.Tables, isDeep);
}
