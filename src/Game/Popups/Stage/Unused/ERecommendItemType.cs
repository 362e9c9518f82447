namespace Zemvora2;

/// <summary>The boosters that a stage can recommend, by their ids.</summary>
public enum ERecommendItemType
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
    SHUFFLE = 15,
    RANDOMBOX = 99,
}
