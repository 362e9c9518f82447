using Zemvora2;

namespace ServerStatics;

/// <summary>One run of a game event.</summary>
public sealed class GameEvent : Row, IMarketChecker, IVersionChecker, IDateTimeChecker
{
    public int event_id { get; init; }
    public string name { get; init; } = "";
    public int contest_id { get; init; } // above 0: a ranking event
    public int banner_order { get; init; } // below 1: no banner
    public int season { get; init; }
    public int event_world { get; init; } // 1 island, 2 space, 9 both
    public string conn_data_id { get; init; } = "";
    public string market { get; init; } = "";
    public string start_at { get; init; } = "";
    public string end_at { get; init; } = "";
    public string min_ver { get; init; } = "";
    public string max_ver { get; init; } = "";
    public string etc { get; init; } = ""; // a JSON object

    /// <summary>Settings of this run alone; empty when there are none.</summary>
    public JsonNode ETCJson => field ??= ReadEtc();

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

/// <summary>A ranking event; the id is its event id.</summary>
public sealed class Contest : Row
{
    public string name { get; init; } = "";
    public int group_member { get; init; }
    public string grouping_type { get; init; } = "";
    public int is_date_split { get; init; }
    public int pu_price { get; init; }
    public int pu_criteria { get; init; }
    public int push_rank { get; init; }
}

/// <summary>One reward of a group, found by its grade.</summary>
public sealed class EventReward : Row
{
    public int group_id { get; init; }
    public int grade { get; init; }
    public string item_ids { get; init; } = "";
}

/// <summary>What a day of attendance gives.</summary>
public sealed class AttendReward : Row
{
    public int attend_type { get; init; }
    public int attend_count { get; init; }
    public string item_ids { get; init; } = "";
}

/// <summary>What inviting so many friends gives.</summary>
public sealed class InviteReward : Row
{
    public int campaign_version { get; init; }
    public int goal_count { get; init; }
    public int send_type { get; init; }
    public string item_ids { get; init; } = "";
}

/// <summary>A day's gift for a player who was away for long.</summary>
public sealed class SleepReward : Row
{
    public int type { get; init; }
    public int day { get; init; }
    public string item_ids { get; init; } = "";
}

/// <summary>Settings of a run of the running event.</summary>
public sealed class RunningEndEvent : Row
{
    public int new_stage_mag { get; init; }
    public int result_reward_group_id { get; init; }
}

/// <summary>Settings of a festival of special blocks.</summary>
public sealed class BlivblivFestivalEvent : Row
{
    public int item_id { get; init; } // what it collects
    public int result_reward_group_id { get; init; }
}
