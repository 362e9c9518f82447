using System.Globalization;

namespace GameServer;

/// <summary>How values travel in records. A record replaces the client's whole record, so each is written whole.</summary>
static class Records
{
    /// <summary>The game's calendar is that of Korea, wherever a player is.</summary>
    public static readonly TimeSpan TimeZone = TimeSpan.FromHours(9);

    /// <summary>A set travels as an object whose members are named by the records' keys.</summary>
    public static JsonObject Set<K, V>(
        IEnumerable<KeyValuePair<K, V>> entries,
        Func<KeyValuePair<K, V>, JsonNode> record
    ) => new(entries.Select(entry => KeyValuePair.Create(Text(entry.Key!), (JsonNode?)record(entry))));

    /// <summary>The number of the day that a moment falls on.</summary>
    public static long Day(long time) => (time + (long)TimeZone.TotalMilliseconds) / 86_400_000;

    /// <summary>The midnight with which a day begins.</summary>
    public static long StartOf(long day) => day * TimeSpan.MillisecondsPerDay - (long)TimeZone.TotalMilliseconds;

    public static string Text(object value) => Convert.ToString(value, CultureInfo.InvariantCulture)!;

    public static string Date(long time) =>
        DateTimeOffset
            .FromUnixTimeMilliseconds(time)
            .ToOffset(TimeZone)
            .ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
}
