using System.Globalization;
using Zemvora2;

namespace ServerDatas;

/// <summary>The player's best on a stage. A fresh one is also what the game reports after a clear.</summary>
public sealed class Stage : Record
{
    public string season { get; set; } = "";
    public string score { get; set; } = "";
    public string play_time { get; set; } = ""; // how often it was cleared or lost
    public string star_cnt { get; set; } = "";
    public string cl_rwd_normal { get; set; } = "";
    public string cl_rwd_hard { get; set; } = "";
    public string cl_rwd_very_hard { get; set; } = "";
    public string bonus_stage_reward_level { get; set; } = "";
    public string stage_num { get; set; } = ""; // its number in the world
    public string star_rewarded { get; set; } = ""; // unix seconds; empty until it was taken
    public string created { get; set; } = "";
    public string updated { get; set; } = ""; // unix milliseconds

    public DateTime UpdatedAt => TimeManager.GetTimeFromUnixTimeStamp(updated, isMilliSeconds: true);
    public bool Star3Rewarded => !star_rewarded.IsNullOrEmpty();
    public DateTime Star3RewardedAt => TimeManager.GetTimeFromUnixTimeStamp(star_rewarded, isMilliSeconds: false);

    /// <summary>Marks the stage as cleared just now.</summary>
    public void OnClearStage() =>
        updated = TimeManager.GetUnixTimeStamp(TimeManager.serverTime).ToString(CultureInfo.InvariantCulture);
}

/// <summary>How far the player has come in a world.</summary>
public sealed class StageInfo : Record
{
    public string season { get; set; } = "";
    public int current_stage { get; set; } // the first that is not cleared
    public int current_episode { get; set; }
    public string star1_cnt { get; set; } = "";
    public string star2_cnt { get; set; } = "";
    public string star3_cnt { get; set; } = "";
    public string star4_cnt { get; set; } = "";
    public string star5_cnt { get; set; } = "";
}

/// <summary>The player's state of an episode.</summary>
public sealed class Episode : Record
{
    public string season { get; set; } = "";
    public string friends { get; set; } = "";
    public string invite_count { get; set; } = "";
    public string modified { get; set; } = "";
    public string complete { get; set; } = ""; // "true" or "false"
    public string unlock_start_tm { get; set; } = "";
    public string unlock_method { get; set; } = "";
    public string complete_tm { get; set; } = "";
    public string star_rewarded { get; set; } = ""; // empty until it was taken
    public string star_cnt { get; set; } = "";
}

/// <summary>A stage whose last gift was given.</summary>
public sealed class StageClearAllReward : Record
{
    public string stage_id { get; set; } = "";
}

/// <summary>A stage of the day.</summary>
public sealed class DailyStageInfo : Record
{
    public string status { get; set; } = "";
    public string item_ids { get; set; } = "";
}

/// <summary>The time for which the stages of the day hold.</summary>
public sealed class UserDailyStage : Record
{
    public string created { get; set; } = ""; // unix seconds
    public string expired { get; set; } = ""; // unix seconds
}
