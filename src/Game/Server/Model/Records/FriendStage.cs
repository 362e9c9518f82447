namespace ServerDatas;

/// <summary>How far a friend has come in a world.</summary>
public sealed class FriendStage : KzmServerModelDataBase
{
    public string user_id { get; set => Set(ref field, value); } = "";
    public int season { get; set => Set(ref field, value); }

    /// <summary>Within the stages that this program has: friends may play a newer one.</summary>
    public int current_stage
    {
        get => Math.Min(field, StageManager.Instance.GetSeason(season).MaxStageId);
        set => Set(ref field, value);
    }
    public int current_episode { get; set => Set(ref field, value); }
    public int star1_cnt { get; set => Set(ref field, value); }
    public int star2_cnt { get; set => Set(ref field, value); }
    public int star3_cnt { get; set => Set(ref field, value); }
    public int star4_cnt { get; set => Set(ref field, value); }
    public int star5_cnt { get; set => Set(ref field, value); }

    public int StarCount => star1_cnt + 2 * star2_cnt + 3 * star3_cnt + 4 * star4_cnt + 5 * star5_cnt;
}
