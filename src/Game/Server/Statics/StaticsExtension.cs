using ServerStatics;

namespace Zemvora2;

/// <summary>Searches in a table.</summary>
public static class StaticsExtension
{
    // A value that is there but no number reads as 0; the default stands in for a missing one only.
    public static string Get(this Table<string, Systems> systems, string key, string missing) =>
        systems.TryGetValue(key, out var row) ? row.value : missing;

    public static int Get(this Table<string, Systems> systems, string key, int missing) =>
        systems.TryGetValue(key, out var row) ? row.intValue : missing;

    public static float Get(this Table<string, Systems> systems, string key, float missing) =>
        systems.TryGetValue(key, out var row) ? row.floatValue : missing;

    public static double Get(this Table<string, Systems> systems, string key, double missing) =>
        systems.TryGetValue(key, out var row) ? row.doubleValue : missing;

    /// <summary>The run of an event that begins next, at that local server time or later.</summary>
    public static GameEvent? Get(this Table<GameEvent> events, int eventId, DateTime from) =>
        events.Values.Where(row => row.event_id == eventId && row.StartAt >= from).MinBy(row => row.StartAt);

    /// <summary>The reward for that many invited friends; -1 when there is none yet.</summary>
    public static int GetInviteRewardId(this Table<InviteReward> rewards, int campaign, int invited) =>
        rewards
            .Values.Where(row => row.campaign_version == campaign && row.goal_count <= invited)
            .MaxBy(row => row.goal_count)
            ?.id
        ?? -1;

    /// <summary>The product as this build's store sells it.</summary>
    public static Payment? GetByStandardId(this Table<Payment> payments, int standardId) =>
        payments.Values.FirstOrDefault(row => row.standard_id == standardId && row.IsOfThisMarket);

    /// <summary>Where a downloaded content file lies; none when the list lacks it.</summary>
    public static string? GetCdnDataPath(this Table<CdnUrl> files, string key) =>
        files.Values.FirstOrDefault(row => row.file_key == key) is { IsSafe: true } file
            ? $"{Device.DataFolder}/{file.file_key}_{file.file_ver}"
            : null;
}
