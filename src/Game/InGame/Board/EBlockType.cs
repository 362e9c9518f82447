namespace Zemvora2;

/// <summary>Block kinds. START and MAX members only mark the ranges that <see cref="InGameTypeHelper"/> tests.</summary>
public enum EBlockType
{
    EMPTY = -1,
    START = 0,
    NORMAL = 1,

    SPECIAL_BLIV_START = 1000,

    /// <summary>Clears a row.</summary>
    SPECIAL_BLIV_STRIPE_H = 1001,

    /// <summary>Clears a column.</summary>
    SPECIAL_BLIV_STRIPE_V = 1002,
    SPECIAL_BLIV_CIRCLE = 1003,

    /// <summary>Takes every block of one colour.</summary>
    SPECIAL_BLIV_RANDOM = 1004,
    SPECIAL_BLIV_MAX = 1999,

    SPECIAL_ATTACK_START = 2000,
    SPECIAL_ATTACK_QEP_H,
    SPECIAL_ATTACK_QEP_V,
    SPECIAL_ATTACK_QEP_CROSS,
    SPECIAL_ATTACK_SPACESHIP_H,
    SPECIAL_ATTACK_SPACESHIP_V,
    SPECIAL_ATTACK_LASER,
    SPECIAL_ATTACK_MAX = 2999,

    STEEL_BLOCK_START = 3000,
    STEEL_BLOCK_NORMAL,
    STEEL_BLOCK_STRIPE_H,
    STEEL_BLOCK_STRIPE_V,
    STEEL_BLOCK_CIRCLE,
    STEEL_BLOCK_MAX = 3999,

    TRIGGER_START = 4000,
    TRIGGER_ENERGY,
    TRIGGER_WATER,
    TRIGGER_SHEEP,
    TRIGGER_SNOW_BALL,
    TRIGGER_MAX = 4999,

    MATCHABLE_START = 5000,
    MATCHABLE_GEMSTONE,
    MATCHABLE_SPACESHIP,
    MATCHABLE_MAX = 5999,

    PASSIVE_START = 6000,
    PASSIVE_LIGHTNING,
    PASSIVE_FIRE_CRACKER,
    PASSIVE_MAX = 6999,

    MAPTOOL_START = 7000,
    MAPTOOL_MAKE_RANDOM,
    MAPTOOL_MAKE_NONE,
    MAPTOOL_MAX = 7999,

    ETC_START = 50000,
    ADD_TURN,
    ADD_COIN,
    FLOWER_SEED,
    METEOLITE,
    MAGNETIC_FIELD,
    BORTEKI,
    LAZER_BULLET,
    ENERGY_LOCK_KEY,
    TREASURE_KEY,
    LOTTERY,
    BILLIARD_BALL,
    ETC_MAX = 79999,

    CREATION_TURN_LAST = 80000,
    CREATION_NONE = 80001,
    MAX = 99999,
}

/// <summary>The character of a block, which is its colour.</summary>
public enum ECharacterType
{
    NONE = -1,
    RANDOM,
    TIRPO,
    VANU,
    SOLPA,
    KETRAB,
    UVE,
    WIXA,

    /// <summary>Stands in for one of the colours on qep stages.</summary>
    QEP,

    /// <summary>What mission blocks of the first and second level match as.</summary>
    MATCHABLE_OBJ_1,
    MATCHABLE_OBJ_2,
    MAX,

    /// <summary>Lightning blocks match only each other; their colour has the number of their kind.</summary>
    LIGHTNING = EBlockType.PASSIVE_LIGHTNING,
}

/// <summary>What a block looks like right now.</summary>
public enum EBlockState
{
    NONE,
    NORMAL,
    CLICK,
    HIT,
    SLIDING,
    CATCH,
}
