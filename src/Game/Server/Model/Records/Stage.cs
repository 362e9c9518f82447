using System.Text.Json.Serialization;
using Zemvora2;

namespace ServerDatas;

/// <summary>The player's best on a stage. A fresh one is also what the game reports after a clear.</summary>
public sealed class Stage : KzmServerModelDataBase
{
    public string season { get; set => Set(ref field, value); } = "";
    public string score { get; set => Set(ref field, value); } = "";
    public string play_time { get; set => Set(ref field, value); } = ""; // how often it was cleared or lost
    public string star_cnt { get; set => Set(ref field, value); } = "";
    public string cl_rwd_normal { get; set => Set(ref field, value); } = "";
    public string cl_rwd_hard { get; set => Set(ref field, value); } = "";
    public string cl_rwd_very_hard { get; set => Set(ref field, value); } = "";
    public string bonus_stage_reward_level { get; set => Set(ref field, value); } = "";
    public string stage_num { get; set => Set(ref field, value); } = ""; // its number in the world
    public string star_rewarded { get; set => Set(ref field, value); } = ""; // unix seconds; empty until it was taken
    public string created { get; set => Set(ref field, value); } = "";
    public string updated { get; set => Set(ref field, value); } = ""; // unix milliseconds

    public DateTime UpdatedAt
    {
        get => TimeManager.GetTimeFromUnixTimeStamp(updated, isMilliSeconds: true);
        set => Quietly(() => updated = (value - KZMCommon.Time1970).TotalMilliseconds.ToString());
    }

    public DateTime Star3RewardedAt
    {
        get => TimeManager.GetTimeFromUnixTimeStamp(star_rewarded, isMilliSeconds: false);
        set => Quietly(() => star_rewarded = ToSecondsText(value));
    }

    [JsonIgnore]
    public bool Star3Rewarded
    {
        get => !star_rewarded.IsNullOrEmpty();
        set => Quietly(() => star_rewarded = value ? ToSecondsText(Star3RewardedAt) : "");
    }

    /// <summary>Marks the stage as cleared just now.</summary>
    public void OnClearStage() => UpdatedAt = TimeManager.serverTime;
}
