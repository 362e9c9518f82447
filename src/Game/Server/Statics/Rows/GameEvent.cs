using Zemvora2;

namespace ServerStatics;

/// <summary>One run of a game event.</summary>
public sealed class GameEvent : ScheduledRow
{
    public int event_id { get; init; }
    public string name { get; init; } = "";
    public int contest_id { get; init; } // above 0: a ranking event
    public int banner_order { get; init; } // below 1: no banner
    public int season { get; init; }
    public int event_world { get; init; } // 1 island, 2 space, 9 both
    public string conn_data_id { get; init; } = "";
    public string etc { get; init; } = ""; // a JSON object

    /// <summary>Settings of this run alone; empty when there are none.</summary>
    public JsonNode ETCJson
    {
        get => field ??= ReadEtc();
        set;
    }

    // In local server time. A contest can be joined until its attendance ends, and gives its rewards from the reward time to the end.
    public DateTime StartAt => TimeManager.GetParseDate(start_at);
    public DateTime EndAt => TimeManager.GetParseDate(end_at);
    public DateTime RewardAt => EndAt.AddSeconds(-ETCJson[GameEventMachineKey.REWARD_AT].AsInt);
    public DateTime AttendanceEndAt => RewardAt.AddSeconds(-ETCJson[GameEventMachineKey.ATTENDANCE_END_AT].AsInt);
    public bool IsLive => DateTimeChecker.CheckEnableDateTime(this, TimeManager.localServerTime);

    /// <summary>The row with this run's settings in its event's own table; 0 when there is none. A second number has no meaning here.</summary>
    public int GetConnDataId()
    {
        if (conn_data_id.IsNullOrEmpty())
            return 0;
        var parts = conn_data_id.Split(',');
        if (parts.Length <= 2)
            return parts[0].ToInt();
        Zemvora2Debug.LogError("[ GameEvent ] can not parse _conn_data_id. invalid length.");
        return 0;
    }

    JsonNode ReadEtc()
    {
        if (etc.IsNullOrEmpty())
            return JsonNode.Object();
        if (JsonNode.TryParse(etc, out var settings) && settings.IsObject)
            return settings;
        Log.Warning($"The event {id} has settings that are no JSON object: {etc}");
        return JsonNode.Object();
    }
}
