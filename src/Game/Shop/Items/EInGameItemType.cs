namespace Zemvora2;

/// <summary>The items that the buying popups know; the numbers are their sub ids.</summary>
public enum EInGameItemType
{
    UNKNOWN = 0,
    ADDMOVE3 = 1,
    RANDOMBLIV = 2,
    SUMMON_LINEBLIV = 3,
    SUPPORTGROUP = 4,
    MULMOVE2 = 5,
    LIGHTINFBLIV = 6,
    FIREWORKBLIV = 7,
    CIRCLE_BLIV = 11,
    CLICK_BLIV = 12,
    STRIPE_BLIV = 13,
    CHANGE_BLIV = 14,
    RANDOMBOX = 99,
}

/// <summary>What a random box can hold; the numbers are sub ids.</summary>
public enum ERandomBoxItemType
{
    UNKNOWN = 0,
    ADDMOVE2 = 21,
    RANDOMBLIV = 22,
    SUMMON_LINEBLIV = 23,
    LINEBLIV = 24,
    CIRCLEBLIV = 25,
}
