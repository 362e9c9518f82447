namespace ServerDatas;

/// <summary>How many messages there are.</summary>
public sealed class MessageStat : KzmServerModelDataBase
{
    public string total_cnt { get; set => Set(ref field, value); } = "";
    public string unread_cnt { get; set => Set(ref field, value); } = "";
}

/// <summary>Something that the server gave, and why.</summary>
public sealed class Reward : KzmServerModelDataBase
{
    public string item_ids { get; set => Set(ref field, value); } = "";
    public string reason { get; set => Set(ref field, value); } = "";
}

/// <summary>What a lucky box held.</summary>
public sealed class LuckyboxReward : KzmServerModelDataBase
{
    public string id { get; set => Set(ref field, value); } = "";
    public string item_ids { get; set => Set(ref field, value); } = "";
}

/// <summary>What became of a coupon.</summary>
public sealed class CouponResult : KzmServerModelDataBase
{
    public string result { get; set => Set(ref field, value); } = ""; // a CouponResultID
    public string msg { get; set => Set(ref field, value); } = "";
    public string reward { get; set => Set(ref field, value); } = "";
    public string count { get; set => Set(ref field, value); } = "";
    public string event_id { get; set => Set(ref field, value); } = "";

    public static class CouponResultID
    {
        public const int SUCCESS = 200,
            ERROR_NOT_FOUND = 400,
            ERROR_WRONG_NO = 501,
            ERROR_USED = 502,
            ERROR_EXPIRED = 503,
            ERROR_PARAM = 504,
            ERROR_ABUSING = 505;
    }
}

/// <summary>The player's attendance of one kind.</summary>
public sealed class Attend : KzmServerModelDataBase
{
    public string last { get; set => Set(ref field, value); } = ""; // days since 1970
    public string times { get; set => Set(ref field, value); } = "";
    public string start { get; set => Set(ref field, value); } = "";
}

/// <summary>How often adverts were watched at a place today.</summary>
public sealed class AdsInfo : KzmServerModelDataBase
{
    public int view { get; set => Set(ref field, value); }
    public string last_updated { get; set => Set(ref field, value); } = ""; // unix seconds
    public int unspent { get; set => Set(ref field, value); } // free turns earned and not yet taken
}

/// <summary>When the roulette is free again.</summary>
public sealed class TicketInfo : KzmServerModelDataBase
{
    public string next_usable_time { get; set => Set(ref field, value); } = ""; // unix seconds
}

/// <summary>Where a real gift is to be sent.</summary>
public sealed class UserGiftInfo : KzmServerModelDataBase
{
    public string season { get; set => Set(ref field, value); } = "";
    public string gift_id { get; set => Set(ref field, value); } = "";
    public string data { get; set => Set(ref field, value); } = "";
}

/// <summary>A treasure that was taken.</summary>
public sealed class TreasureRewardStatus : KzmServerModelDataBase
{
    public string id { get; set => Set(ref field, value); } = "";
    public string tm { get; set => Set(ref field, value); } = "";
}

/// <summary>A tutorial whose gift was taken.</summary>
public sealed class TutorialRewardStatus : KzmServerModelDataBase
{
    public string id { get; set => Set(ref field, value); } = "";
    public string tm { get; set => Set(ref field, value); } = "";
}

/// <summary>What a treasure holds. No answer holds one.</summary>
public sealed class TreasureReward : KzmServerModelDataBase
{
    public string id { get; set => Set(ref field, value); } = "";
    public string item_ids { get; set => Set(ref field, value); } = "";
}
