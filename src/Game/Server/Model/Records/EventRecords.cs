using Zemvora2;

namespace ServerDatas;

/// <summary>Marks that the events go by.</summary>
public sealed class EventFlag : Record
{
    public string last_stage_clear { get; set; } = ""; // "yyyy-MM-dd HH:mm:ss"
}

/// <summary>The player's state in an event with offers.</summary>
public sealed class EventInfo : Record
{
    public string season { get; set; } = "";
    public string created { get; set; } = ""; // unix seconds
    public string offer_id { get; set; } = "";
    public string progress { get; set; } = "";
}

/// <summary>A step of an offer that was taken.</summary>
public sealed class EventRewardStep : Record
{
    public string created { get; set; } = ""; // unix seconds
}

/// <summary>The player's entry in a ranking event.</summary>
public sealed class ContestInfo : Record
{
    public string user_id { get; set; } = "";
    public string event_id { get; set; } = "";
    public string group_id { get; set; } = "";
    public string s_point { get; set; } = "";
    public string rank { get; set; } = "";
    public string reward_received { get; set; } = ""; // "1" when it was taken
    public string season { get; set; } = "";
    public string modified { get; set; } = "";
}

/// <summary>Goods of the events that the player owns.</summary>
public sealed class ContestItem : Record
{
    public string item_id { get; set; } = "";
    public string count { get; set; } = "";
}

/// <summary>A member of the player's ranking group.</summary>
public sealed class ContestMember : Record
{
    public string user_id { get; set; } = "";
    public string score { get; set; } = "";
    public string timestamp { get; set; } = "";
}

/// <summary>Who a member of the ranking group is.</summary>
public sealed class ContestProfile : Record
{
    public string name { get; set; } = "";
    public string img_url { get; set; } = "";
    public string img_visible { get; set; } = "";
}

/// <summary>The player's bakery.</summary>
public sealed class BakeryInfo : Record
{
    public string complete_count { get; set; } = "";
    public string free_received { get; set; } = ""; // empty while today's free material is to be had
}

/// <summary>An oven of the bakery.</summary>
public sealed class BakeryOven : Record
{
    public string cook_id { get; set; } = "";
    public string end { get; set; } = ""; // unix seconds

    public enum EState
    {
        Idle,
        Cooking,
        CookingEnd,
    }

    public EState State =>
        CookId == 0 || end.ToDouble() == 0 ? EState.Idle
        : TimeManager.GetUtcNow() <= EndAt ? EState.Cooking
        : EState.CookingEnd;
    public int CookId => cook_id.ToInt();
    public DateTime EndAt => TimeManager.GetTimeFromUnixTimeStamp(end, isMilliSeconds: false);
}

/// <summary>How often a recipe was baked.</summary>
public sealed class BakeryHistory : Record
{
    public string count { get; set; } = "";
    public string score { get; set; } = "";
}

/// <summary>What came out of an oven.</summary>
public sealed class BakeryCookResult : Record
{
    public string cook_id { get; set; } = "";
    public string score { get; set; } = "";
    public string is_perfect { get; set; } = "";
}

/// <summary>The player's candy factory.</summary>
public sealed class UserCandyFactory : Record
{
    public string candy { get; set; } = "";
    public string box { get; set; } = "";
    public string clean_end { get; set; } = ""; // unix seconds
    public string juice_buy { get; set; } = "";
    public string juice_tm { get; set; } = "";
    public string candy_make_cnt { get; set; } = "";
    public string box_repack_cnt { get; set; } = "";
    public string score { get; set; } = "";
}

/// <summary>Progress on a mission of the candy factory.</summary>
public sealed class UserCandyMission : Record
{
    public string count { get; set; } = "";
    public string step { get; set; } = "";
}

/// <summary>The player's pond.</summary>
public sealed class FishingInfo : Record
{
    public string fish { get; set; } = "";
    public string rest_end { get; set; } = ""; // unix seconds
}

/// <summary>A catch.</summary>
public sealed class FishingResult : Record
{
    public string fish_id { get; set; } = "";
    public string grade { get; set; } = "";
    public string weight { get; set; } = "";
    public string reward { get; set; } = "";
}

/// <summary>The player's bait.</summary>
public sealed class UserFishingBait : Record
{
    public string end { get; set; } = ""; // unix seconds
    public string is_free { get; set; } = "";
}
