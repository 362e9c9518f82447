namespace Zemvora2;

/// <summary>Kinds of removal; the score of a removal is found by this name.</summary>
public enum ERemoveBlockInfo
{
    NONE = -1,
    MATCH_SINGLE_THREE,
    MATCH_SINGLE_STRIPE,
    MATCH_SINGLE_CIRCLE,
    MATCH_SINGLE_RANDOM,
    ACTION_SPECIAL_BLOCK,
    COMBINE_STRIPE_STRIPE,
    COMBINE_STRIPE_CIRCLE,
    COMBINE_STRIPE_RANDOM,
    COMBINE_CIRCLE_CIRCLE,
    COMBINE_CIRCLE_RANDOM,
    COMBINE_RANDOM_RANDOM,
    EXPLODE_SINGLE_STRIPE,
    EXPLODE_SINGLE_CIRCLE,
    EXPLODE_SINGLE_RANDOM,
    EXPLODE_LAZER,
    EXPLODE_STEEL_STRIPE,
    EXPLODE_STEEL_CIRCLE,
    EXPLODE_SPACE_SHIP,
    EXPLODE_QEP_SINGLE,
    EXPLODE_QEP_STRIPE,
    EXPLODE_FIRE_CRACKER,
    EXPLODE_LIGHTNING,
    ACTIVE_CLICK_BLIV,
    ATTACK_HAMMER,
}

/// <summary>One removal of a turn: a match, a combination of two specials, or a blast.</summary>
public sealed class RemoveBlocksInfo
{
    public ERemoveBlockInfo specialMatchType = ERemoveBlockInfo.MATCH_SINGLE_THREE;

    /// <summary>The specials that fire as part of it.</summary>
    public List<int> explodeSpIndex = [];

    /// <summary>The cell that receives the new special.</summary>
    public List<int> changeSpIndex = [];

    /// <summary>The cells that go.</summary>
    public List<int> indexs = [];

    /// <summary>Place in <see cref="indexs"/> of the cell from which the match was found; -1 for none.</summary>
    public int crossIndex = -1;
    public EBlockType matchedType = EBlockType.EMPTY;
    public ECharacterType matchedCharacterType = ECharacterType.RANDOM;

    /// <summary>The cells whose qep block fires.</summary>
    public List<int> qepExplodeIndexList = [];

    /// <summary>A plain match.</summary>
    public static bool IsNormalExplode(ERemoveBlockInfo kind) =>
        kind is >= ERemoveBlockInfo.NONE and <= ERemoveBlockInfo.MATCH_SINGLE_RANDOM;

    public static bool IsSpecialExplode(ERemoveBlockInfo kind) => !IsNormalExplode(kind);
}

/// <summary>Marks of pending damage, summed up for each cell.</summary>
public static class EExplodeDamage
{
    public const int DAMAGE_NONE = 0;

    /// <summary>A plain match: hits the cell and its four neighbours once.</summary>
    public const int DAMAGE_NORMAL = 1;

    /// <summary>A blast: hits what stands on the cell once.</summary>
    public const int DAMAGE_SPECIAL = 100;

    /// <summary>A mark that hits nothing.</summary>
    public const int DAMAGE_OTHER = 1000;
}
