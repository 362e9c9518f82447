namespace ServerStatics;

/// <summary>A card that is bought once and pays rubies day by day. The id is the event's connected data id.</summary>
public sealed class RubyCard : Row
{
    public int payment_standard_id { get; init; }
    public int group_id { get; init; }
    public int step_type { get; init; }
    public int max_step { get; init; }
    public string offer_img_url { get; init; } = "";
    public string result_img_url { get; init; } = "";
    public string detail_img_url { get; init; } = "";
}

/// <summary>An offer of the ruby mine.</summary>
public sealed class RubyMine : Row
{
    public int conn_id { get; init; } // the event's connected data id
    public int offer { get; init; } // its number within the event
    public int payment_standard_id { get; init; }
    public int group_id { get; init; }
    public int step_type { get; init; }
    public int max_step { get; init; }
    public string offer_img_url { get; init; } = "";
    public string result_img_url { get; init; } = "";
}

/// <summary>The look of an event that adds rubies to every purchase.</summary>
public sealed class RubyBonusEvent : Row
{
    public int event_id { get; init; }
    public string worldmap_banner_url { get; init; } = "";
    public string banner_img_url { get; init; } = "";
}

/// <summary>A card that is bought once and pays out day by day.</summary>
public sealed class ItemCard : Row
{
    public int payment_standard_id { get; init; }
    public int group_id { get; init; }
    public int step_type { get; init; }
    public int max_step { get; init; }
    public int m_type { get; init; }
    public string offer_img_url { get; init; } = "";
    public string result_img_url { get; init; } = "";
}

/// <summary>A package at a lower price.</summary>
public sealed class Coupon : Row
{
    public int payment_standard_id { get; init; }
    public int message_count { get; init; }
    public int item_package_id { get; init; }
    public int standard_price_cash { get; init; }
    public int standard_price_coin { get; init; }
    public int discount_percent { get; init; }
    public string offer_img_url { get; init; } = "";
    public string result_img_url { get; init; } = "";
}

/// <summary>Two products offered together, for players who have paid before or who have not.</summary>
public sealed class DiscountCoupon : Row
{
    public int group { get; init; }
    public int pu { get; init; } // 1 for players who have paid
    public int payment_standard_id_1 { get; init; }
    public int payment_standard_id_2 { get; init; }
    public string offer_img_url { get; init; } = "";
    public string result_img_url_1 { get; init; } = "";
    public string result_img_url_2 { get; init; } = "";
}

/// <summary>A package offered by an event.</summary>
public sealed class SpecialOfferPackage : Row
{
    public int payment_standard_id { get; init; }
    public string offer_img_url { get; init; } = "";
    public string result_img_url { get; init; } = "";
}

/// <summary>A real gift that comes with a purchase.</summary>
public sealed class Gift : Row
{
    public int event_id { get; init; }
    public int gift_id { get; init; }
    public int m_type { get; init; }
    public string gift_name { get; init; } = "";
    public string banner_img_url { get; init; } = "";
    public string shop_img_url { get; init; } = "";
    public string popup_img_url { get; init; } = "";
}

/// <summary>What a gift package holds.</summary>
public sealed class PresentOld : Row
{
    public string name { get; init; } = "";
    public int present_id { get; init; }
    public int cash { get; init; }
    public string item_ids { get; init; } = "";
    public int additional_count { get; init; } // more rubies for some gifts
}
