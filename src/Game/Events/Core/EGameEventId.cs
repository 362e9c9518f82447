namespace Zemvora2;

/// <summary>The kinds of game events, as the server numbers them.</summary>
public enum EGameEventId
{
    UNKNOWN = 0,

    // contests: players compete in groups
    RACING = 1,
    BLIVBLIV_FESTIVAL = 2,
    RUNNING_END = 3,
    FISHING_KING = 4,
    GACHA = 5,
    BAKERY = 6,
    WONDER = 7,
    CANDY_FACTORY = 8,

    // short times in which a contest gives more
    HOTTIME_BLIVBLIV_FESTIVAL = 102,
    HOTTIME_FISHING_KING_FREEBAIT = 104,
    HOTTIME_FISHING_KING_LURE = 105,

    // offers
    SPECIAL_OFFER_PACKAGE = 1001,
    SPECIAL_OFFER_AFFORD_PACKAGE = 1002,
    DISCOUNT_COUPON = 1003,
    RUBY_CARD = 1004,
    RUBY_PLUS_30PERCENTS = 1005,
    RUBY_PLUS_FIRST_PAYMENT = 1007,
    RUBY_MINE = 1008,
    SPECIAL_OFFER_ITEM_CARD = 1011,
    SUPERMARKET_VANU = 1101,
    SUPERMARKET_TIRPO = 1102,
    SUPERMARKET_ZEM = 1103,
    PAYMENT_33000WON = 1201,
    PAYMENT_55000WON = 1202,
    PAYMENT_99000WON = 1203,
    WEEKLY_PLANNER = 1204,

    // the rest
    HOTTIME_HEART = 2001,
    ITEM_POWER_UP = 2002,
    AWAKE_UP_DORMANCY_USER = 2004,
    SPIN = 2005,
    ROULETTE = 10003,
}

/// <summary>What goes on in an event now. Only contests have a time to join and a time for rewards.</summary>
public enum EGameEventState
{
    None,
    Run,
    Attendance,
    Reward,
}
