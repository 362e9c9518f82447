namespace Zemvora2;

/// <summary>Kinds of goods, the first number of an item id.</summary>
public enum EItemType
{
    UNKNOWN = 0,
    RUBY = 1,
    COIN = 2,
    ITEM = 3,
    HEART = 5,
    COUPON = 6,
    COIN_RANDOM = 7,
    PRIZES = 8,
    INFINITE_HEART = 10,
    GACHA_TICKET = 11,
    ITEM_CARD = 13,
    EVENT_GOOD = 15,
    PAID_GOOD = 1001,
}

/// <summary>Boosters and items, the second number of an item id of the kind ITEM.</summary>
public enum EItemSubType
{
    UNKNOWN = 0,

    // chosen before a stage
    ADD_3TURNS = 1,
    RANDOM_BLIV = 2,
    CALLING_STRAIGHT_BLIV = 3,
    CALLING_SUPPORT_GROUP = 4,
    ADD_TURNS_X2 = 5,
    LIGHTNING_BLIV = 6,
    FIRECRACKER_BLIV = 7,

    // used during a stage
    ACTIVE_CIRCLE_BLIV = 11,
    ACTIVE_CLICK_BLIV = 12,
    ACTIVE_STRIPE_BLIV = 13,
    ACTIVE_CHANGE_BLIV = 14,
    ACTIVE_SHUFFLE = 15,

    RANDOMBOX_ADD_2TURNS = 21,
    RANDOMBOX_RANDOM_BLIV = 22,
    RANDOMBOX_CALLING_STRAIGHT_BLIV = 23,
    RANDOMBOX_STRAIGHT_BLIV = 24,
    RANDOMBOX_CIRCLE_BLIV = 25,

    // free for a time
    INFINITE_HEART = 26,
    INFINITE_ADD_3TURNS = 27,
    INFINITE_RANDOM_BLIV = 28,
    INFINITE_CALLING_STRAIGHT_BLIV = 29,
    INFINITE_FIRECRACKER_BLIV = 30,

    ROULETTE_TICKET = 31,
    ADD_5TURNS = 96,
    ACTIVE_STRIPE_BLIV_VERTICAL = 97,
    ACTIVE_STRIPE_BLIV_HORIZONTAL = 98,
    RANDOM_BOX = 99,
}

/// <summary>Goods of the events, the second number of an item id of the kind EVENT_GOOD.</summary>
public enum EEventGoodType
{
    UNKNOWN = 0,
    LURE = 1,
    DICE = 2,
    SWAN = 3,
    NOS_COIN = 4,
    JUICE = 5,
    EGG = 101,
    FLOUR = 102,
    WHIPPING_CREAM = 103,
    CHOCOLATE = 104,
    STRAWBERRY = 105,
}

/// <summary>How goods arrive: at once, or through the mailbox.</summary>
public enum EItemSendingType
{
    UNKNOWN = 0,
    DIRECT = 1,
    MESSAGE = 2,
}

/// <summary>Where the cash shop shows a product.</summary>
public enum EShopCategory
{
    CASH_SHOP = 1,
    CASH_SHOP_PREMIUM = 2,
}

/// <summary>The wheels of the table roulette_reward.</summary>
public enum ERouletteEventId
{
    GameEvent = 1,
    RandomBox = 5,
}

/// <summary>What a cast brings up.</summary>
public enum EFishGrade
{
    Fail = 0,
    Lure = 1,
    Heart = 2,
    SmallFish = 3,
    BigFish = 4,
}
