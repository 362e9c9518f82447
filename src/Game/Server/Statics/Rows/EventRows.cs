namespace ServerStatics;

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
