namespace Zemvora2;

/// <summary>What a removal gains beyond its blocks, under the name of its <see cref="ERemoveBlockInfo"/>. The values are points.</summary>
public enum EScoreType
{
    NONE = 100,
    ACTIVE_CLICK_BLIV = 100,
    EXPLODE_SINGLE_STRIPE = 1000,
    EXPLODE_SINGLE_CIRCLE = 2500,
    EXPLODE_SINGLE_RANDOM = 5000,
    EXPLODE_STEEL_STRIPE = 100,
    EXPLODE_STEEL_CIRCLE = 100,
    COMBINE_STRIPE_STRIPE = 5000,
    COMBINE_STRIPE_CIRCLE = 10000,
    COMBINE_CIRCLE_CIRCLE = 15000,
    COMBINE_STRIPE_RANDOM = 20000,
    COMBINE_CIRCLE_RANDOM = 25000,
    COMBINE_RANDOM_RANDOM = 30000,
    LAST_BLIV = 3000,
    ENERSY_BLOCK = 35000,
    ICE = 50,
    WOOD = 50,
    JAIL = 50,
    MATCHABLE = 50,
}
