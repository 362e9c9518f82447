namespace ServerDatas;

/// <summary>The gifts for a player who comes back; without a start there are none.</summary>
public sealed class SleepInfo : KzmServerModelDataBase
{
    public string start { get; set => Set(ref field, value); } = "";
    public string type { get; set => Set(ref field, value); } = "";
    public string updated { get; set => Set(ref field, value); } = ""; // unix seconds
}

/// <summary>The gift for an invitation.</summary>
public sealed class InviteReward : KzmServerModelDataBase
{
    public string id { get; set => Set(ref field, value); } = "";
    public string invite_count { get; set => Set(ref field, value); } = "";
    public string item_ids { get; set => Set(ref field, value); } = "";
}

/// <summary>A gift for invitations that was taken.</summary>
public sealed class InviteRewardId : KzmServerModelDataBase
{
    public int id { get; set => Set(ref field, value); }
}

/// <summary>How far a friend has come in a world, all in texts. No answer holds one.</summary>
public sealed class FriendStageS2 : KzmServerModelDataBase
{
    public string user_id { get; set => Set(ref field, value); } = "";
    public string season { get; set => Set(ref field, value); } = "";
    public string current_stage { get; set => Set(ref field, value); } = "";
    public string current_episode { get; set => Set(ref field, value); } = "";
    public string star1_cnt { get; set => Set(ref field, value); } = "";
    public string star2_cnt { get; set => Set(ref field, value); } = "";
    public string star3_cnt { get; set => Set(ref field, value); } = "";
    public string star4_cnt { get; set => Set(ref field, value); } = "";
    public string star5_cnt { get; set => Set(ref field, value); } = "";
}
