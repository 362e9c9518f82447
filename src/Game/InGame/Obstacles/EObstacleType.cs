namespace Zemvora2;

/// <summary>What can stand on a cell besides a block. The values are those of the stage files.</summary>
public enum EObstacleType
{
    NONE = 0,
    WOOD = 1,
    WOOD_MAX = 5,
    JAIL = 10,
    CLOUD = 11,
    STONE = 12,
    KING_MINION = 13,
    GEAR = 14,
    VINE = 15,
    STEEL_BOX = 16,
    SLOT_BOX = 17,
    WATERWAY_GATE = 18,
    ALIEN_JAIL = 19,
    FLOWER_POT = 20,
    OCTOPUS_ARM = 21,
    HAMMER = 22,
    SPIDER_WEB_1 = 23,
    SPIDER_WEB_2 = 24,
    LOCK = 25,
    LOCK_CHAIN = 26,
    ICE_1 = 27,
    ICE_2 = 28,
    PIPE = 29,
    WEED = 30,
    MANDU_CASE = 31,
    WANDERER = 32,
    WANDERER_GOAL = 33,
    WATER_TANK = 34,
    CONVEYOR_GATE = 35,
    KIDNAP_CAPSULE = 36,
    SPACE_PLANT = 37,
    SPACE_PLANT_JAIL = 38,
    SPACE_CAPSULE = 39,
    LAZER = 40,
    SPACE_MOLE = 41,
    WORM_HOLE = 42,
    SNOW_MAN = 43,
    GERM = 44,
    FAKE_NINJA = 45,
    MINION_START = 50,
    STONE_MINION = 51,
    VINE_MINION = 52,
    GREEDY_MINION = 53,
    LUPIN_MINION = 54,
    ALIEN_MINION = 55,
    CARPENTER_MINION = 56,
    CARPENTER_WOOD_1 = 57,
    CARPENTER_WOOD_2 = 58,
    CARPENTER_WOOD_3 = 59,
    CARPENTER_WOOD_4 = 60,
    CARPENTER_WOOD_MAX = 61,
    OCTOPUS_MINION = 62,
    NINJA_MINION = 63,
    ICE_MINION = 64,
    WEED_MINION = 65,
    FROG_MINION = 66,
    WATER_MINION = 67,
    BULL_MINION = 68,
    MINION_END = 70,
    SHEEP = 90,
    GLASS_BOX = 91,
    GLASS_BOX_2 = 92,
    GLASS_BOX_3 = 93,
    GIFT_BOX_1 = 94,
    GIFT_BOX_2 = 95,
    GIFT_BOX_3 = 96,
    WATER = 97,
    RAINBOW_DICE = 98,
    BALLOON_BOX = 99,
    PUSH_BOX = 100,
    STEAM_MACHINE = 101,
    STEAM = 102,
    TURTLE = 103,
    TURTLE_GOAL = 104,
    WARP_CONVEYOR_GATE = 105,
    BILLIARD_BALL = 106,
    FIREWORK = 107,
    CARPET_ROLLER = 108,
    BONFIRE = 109,
    ENERGY_LOCK = 110,
    TOTAL = 111,
}

/// <summary>How an obstacle gets on with the block on its cell.</summary>
[Flags]
public enum EObstacleAttributeType
{
    Default = 0,

    /// <summary>It encloses the block.</summary>
    IncludeBlock = 1,

    /// <summary>The enclosed block still takes part in matches.</summary>
    CanMatchBlock = 2,

    /// <summary>It moves along with its block.</summary>
    CanSlidingWithBlock = 4,
    CanNotChangeBlockStateByClick = 8,

    /// <summary>Its block stays in the state CATCH.</summary>
    CanNotChangeBlockState = 16,
    CanNotDestroy = 32,
}

public enum EAttributeResult
{
    /// <summary>No obstacle on the cell, or no cell.</summary>
    NullOrEmpty = 0,
    No = 1,
    Yes = 2,
}

/// <summary>Depth of the views whose kind is named here; smaller is nearer.</summary>
public enum EObstacleDepth
{
    OCTOPUS_ARM_BRIDGE = 16,
    DEFAULT = 0,
    GLASS_BOX = -1,
    WATERWAY_GATE = -2,
    CONVEYOR_GATE = -3,
    GEAR = -4,
    STEAM = -5,
}
