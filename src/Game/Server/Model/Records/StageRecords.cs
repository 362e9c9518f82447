namespace ServerDatas;

/// <summary>How far the player has come in a world.</summary>
public sealed class StageInfo : KzmServerModelDataBase
{
    public string season { get; set => Set(ref field, value); } = "";
    public int current_stage { get; set => Set(ref field, value); } // the first that is not cleared
    public int current_episode { get; set => Set(ref field, value); }
    public string star1_cnt { get; set => Set(ref field, value); } = "";
    public string star2_cnt { get; set => Set(ref field, value); } = "";
    public string star3_cnt { get; set => Set(ref field, value); } = "";
    public string star4_cnt { get; set => Set(ref field, value); } = "";
    public string star5_cnt { get; set => Set(ref field, value); } = "";
}

/// <summary>The player's state of an episode.</summary>
public sealed class Episode : KzmServerModelDataBase
{
    public string season { get; set => Set(ref field, value); } = "";
    public string friends { get; set => Set(ref field, value); } = "";
    public string invite_count { get; set => Set(ref field, value); } = "";
    public string modified { get; set => Set(ref field, value); } = "";
    public string complete { get; set => Set(ref field, value); } = ""; // "true" or "false"
    public string unlock_start_tm { get; set => Set(ref field, value); } = "";
    public string unlock_method { get; set => Set(ref field, value); } = "";
    public string complete_tm { get; set => Set(ref field, value); } = "";
    public string star_rewarded { get; set => Set(ref field, value); } = ""; // empty until it was taken
    public string star_cnt { get; set => Set(ref field, value); } = "";
}

/// <summary>A stage whose last gift was given.</summary>
public sealed class StageClearAllReward : KzmServerModelDataBase
{
    public string stage_id { get; set => Set(ref field, value); } = "";
}

/// <summary>A stage of the day.</summary>
public sealed class DailyStageInfo : KzmServerModelDataBase
{
    public string status { get; set => Set(ref field, value); } = "";
    public string item_ids { get; set => Set(ref field, value); } = "";
}

/// <summary>The time for which the stages of the day hold.</summary>
public sealed class UserDailyStage : KzmServerModelDataBase
{
    public string created { get; set => Set(ref field, value); } = ""; // unix seconds
    public string expired { get; set => Set(ref field, value); } = ""; // unix seconds
}

/// <summary>How far the player has come in a world, all in texts. No answer holds one.</summary>
public sealed class StageInfoS2 : KzmServerModelDataBase
{
    public string season { get; set => Set(ref field, value); } = "";
    public string current_stage { get; set => Set(ref field, value); } = "";
    public string current_episode { get; set => Set(ref field, value); } = "";
    public string star1_cnt { get; set => Set(ref field, value); } = "";
    public string star2_cnt { get; set => Set(ref field, value); } = "";
    public string star3_cnt { get; set => Set(ref field, value); } = "";
    public string star4_cnt { get; set => Set(ref field, value); } = "";
    public string star5_cnt { get; set => Set(ref field, value); } = "";
}
