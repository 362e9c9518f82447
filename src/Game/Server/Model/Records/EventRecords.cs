namespace ServerDatas;

/// <summary>Marks that the events go by.</summary>
public sealed class EventFlag : KzmServerModelDataBase
{
    public string last_stage_clear { get; set => Set(ref field, value); } = ""; // "yyyy-MM-dd HH:mm:ss"
}

/// <summary>The player's state in an event with offers.</summary>
public sealed class EventInfo : KzmServerModelDataBase
{
    public string season { get; set => Set(ref field, value); } = "";
    public string created { get; set => Set(ref field, value); } = ""; // unix seconds
    public string offer_id { get; set => Set(ref field, value); } = "";
    public string progress { get; set => Set(ref field, value); } = "";
}

/// <summary>A step of an offer that was taken.</summary>
public sealed class EventRewardStep : KzmServerModelDataBase
{
    public string created { get; set => Set(ref field, value); } = ""; // unix seconds
}

/// <summary>The player's entry in a ranking event.</summary>
public sealed class ContestInfo : KzmServerModelDataBase
{
    public string user_id { get; set => Set(ref field, value); } = "";
    public string event_id { get; set => Set(ref field, value); } = "";
    public string group_id { get; set => Set(ref field, value); } = "";
    public string s_point { get; set => Set(ref field, value); } = "";
    public string rank { get; set => Set(ref field, value); } = "";
    public string reward_received { get; set => Set(ref field, value); } = ""; // "1" when it was taken
    public string season { get; set => Set(ref field, value); } = "";
    public string modified { get; set => Set(ref field, value); } = "";
}

/// <summary>Goods of the events that the player owns.</summary>
public sealed class ContestItem : KzmServerModelDataBase
{
    public string item_id { get; set => Set(ref field, value); } = "";
    public string count { get; set => Set(ref field, value); } = "";
}

/// <summary>A member of the player's ranking group.</summary>
public sealed class ContestMember : KzmServerModelDataBase
{
    public string user_id { get; set => Set(ref field, value); } = "";
    public string score { get; set => Set(ref field, value); } = "";
    public string timestamp { get; set => Set(ref field, value); } = "";
}

/// <summary>Who a member of the ranking group is.</summary>
public sealed class ContestProfile : KzmServerModelDataBase
{
    public string name { get; set => Set(ref field, value); } = "";
    public string img_url { get; set => Set(ref field, value); } = "";
    public string img_visible { get; set => Set(ref field, value); } = "";
}

/// <summary>The player's bakery.</summary>
public sealed class BakeryInfo : KzmServerModelDataBase
{
    public string complete_count { get; set => Set(ref field, value); } = "";
    public string free_received { get; set => Set(ref field, value); } = ""; // empty while today's free material is to be had
}

/// <summary>How often a recipe was baked.</summary>
public sealed class BakeryHistory : KzmServerModelDataBase
{
    public string count { get; set => Set(ref field, value); } = "";
    public string score { get; set => Set(ref field, value); } = "";
}

/// <summary>What came out of an oven.</summary>
public sealed class BakeryCookResult : KzmServerModelDataBase
{
    public string cook_id { get; set => Set(ref field, value); } = "";
    public string score { get; set => Set(ref field, value); } = "";
    public string is_perfect { get; set => Set(ref field, value); } = "";
}

/// <summary>The player's candy factory.</summary>
public sealed class UserCandyFactory : KzmServerModelDataBase
{
    public string candy { get; set => Set(ref field, value); } = "";
    public string box { get; set => Set(ref field, value); } = "";
    public string clean_end { get; set => Set(ref field, value); } = ""; // unix seconds
    public string juice_buy { get; set => Set(ref field, value); } = "";
    public string juice_tm { get; set => Set(ref field, value); } = "";
    public string candy_make_cnt { get; set => Set(ref field, value); } = "";
    public string box_repack_cnt { get; set => Set(ref field, value); } = "";
    public string score { get; set => Set(ref field, value); } = "";
}

/// <summary>Progress on a mission of the candy factory.</summary>
public sealed class UserCandyMission : KzmServerModelDataBase
{
    public string count { get; set => Set(ref field, value); } = "";
    public string step { get; set => Set(ref field, value); } = "";
}

/// <summary>The player's pond.</summary>
public sealed class FishingInfo : KzmServerModelDataBase
{
    public string fish { get; set => Set(ref field, value); } = "";
    public string rest_end { get; set => Set(ref field, value); } = ""; // unix seconds
}

/// <summary>A catch.</summary>
public sealed class FishingResult : KzmServerModelDataBase
{
    public string fish_id { get; set => Set(ref field, value); } = "";
    public string grade { get; set => Set(ref field, value); } = "";
    public string weight { get; set => Set(ref field, value); } = "";
    public string reward { get; set => Set(ref field, value); } = "";
}

/// <summary>The player's bait.</summary>
public sealed class UserFishingBait : KzmServerModelDataBase
{
    public string end { get; set => Set(ref field, value); } = ""; // unix seconds
    public string is_free { get; set => Set(ref field, value); } = "";
}
