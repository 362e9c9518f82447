using Zemvora2;

namespace ServerDatas;

/// <summary>An item that the player owns.</summary>
public sealed class Item : Record
{
    public long count { get; set; }
    public int item_id { get; set; }
    public double expire_at { get; set; } // unix milliseconds; 0: it is used up one by one

    public string Name => ItemIdsData.NameKey((int)EItemType.ITEM, item_id).Locale();
    public string Desc => ItemIdsData.DescKey((int)EItemType.ITEM, item_id).Locale();

    /// <summary>It lasts until a time instead of being used up.</summary>
    public bool IsUnlimited => expire_at != 0;
    public DateTime ExpiredAt => TimeManager.GetTimeFromUnixTimeStamp(expire_at, isMilliSeconds: true);
}

/// <summary>A message in the mailbox.</summary>
public sealed class Message : Record
{
    public string id { get; set; } = "";
    public string sender { get; set; } = "";
    public string tm { get; set; } = ""; // unix milliseconds
    public int m_type { get; set; }
    public string item_ids { get; set; } = ""; // one item
    public string title { get; set; } = "";
    public string msg_text { get; set; } = "";
    public string body { get; set; } = "";
    public string campaign { get; set; } = "";
    public string gift_code { get; set; } = "";
    public string data { get; set; } = "";
    public string sub_info { get; set; } = "";
    public int user_event_gift_id { get; set; }
    public int day { get; set; }
    public int event_id { get; set; }
    public int offer_id { get; set; }
    public int msg_notice_id { get; set; }

    /// <summary>All that the message holds, for what few messages have.</summary>
    public JsonNode jsonNode { get; private set; } = JsonNode.Object();

    public EItemType ItemType => (EItemType)Reward.item_type;
    public int rewardSubType => Reward.item_subId;
    public int rewardQuantity => Reward.item_count;

    /// <summary>In local server time.</summary>
    public DateTime ReceivedDate =>
        tm.IsNullOrEmpty() ? KZMCommon.Time1970 : TimeManager.GetTimeZoneDate(tm, isMilliSeconds: true);

    ItemIdsData Reward => new(item_ids);

    public override void DecodeFromJson(JsonNode node)
    {
        base.DecodeFromJson(node);
        jsonNode = node;
    }
}

/// <summary>How many messages there are.</summary>
public sealed class MessageStat : Record
{
    public string total_cnt { get; set; } = "";
    public string unread_cnt { get; set; } = "";
}

/// <summary>Something that the server gave, and why.</summary>
public sealed class Reward : Record
{
    public string item_ids { get; set; } = "";
    public string reason { get; set; } = "";
}

/// <summary>What a lucky box held.</summary>
public sealed class LuckyboxReward : Record
{
    public string id { get; set; } = "";
    public string item_ids { get; set; } = "";
}

/// <summary>What became of a coupon.</summary>
public sealed class CouponResult : Record
{
    public string result { get; set; } = ""; // a CouponResultID
    public string msg { get; set; } = "";
    public string reward { get; set; } = "";
    public string count { get; set; } = "";
    public string event_id { get; set; } = "";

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
public sealed class Attend : Record
{
    public string last { get; set; } = ""; // days since 1970
    public string times { get; set; } = "";
    public string start { get; set; } = "";
}

/// <summary>How often adverts were watched at a place today.</summary>
public sealed class AdsInfo : Record
{
    public int view { get; set; }
    public string last_updated { get; set; } = ""; // unix seconds
}

/// <summary>When the roulette is free again.</summary>
public sealed class TicketInfo : Record
{
    public string next_usable_time { get; set; } = ""; // unix seconds
}

/// <summary>Where a real gift is to be sent.</summary>
public sealed class UserGiftInfo : Record
{
    public string season { get; set; } = "";
    public string gift_id { get; set; } = "";
    public string data { get; set; } = "";
}

/// <summary>A treasure that was taken.</summary>
public sealed class TreasureRewardStatus : Record
{
    public string id { get; set; } = "";
    public string tm { get; set; } = "";
}

/// <summary>A tutorial whose gift was taken.</summary>
public sealed class TutorialRewardStatus : Record
{
    public string id { get; set; } = "";
    public string tm { get; set; } = "";
}
