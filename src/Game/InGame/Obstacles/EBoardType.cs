namespace Zemvora2;

/// <summary>What a floor tile is. The values are those of the stage files; those between a name and its MAX are its further levels.</summary>
public enum EBoardType
{
    NOT_EXIST = 0,
    EXIST = 1,
    ICE_TILE = 2,
    ICE_MAX = 6,
    WATERWAY = 7,
    OBJECT_CREATOR = 8,
    TELEPORTER_BLUE = 9,
    TELEPORTER_RED = 10,
    RAINBOW_TIRPO = 11,
    RAINBOW_TIRPO_MAX = 15,
    RAINBOW_VANU = 16,
    RAINBOW_VANU_MAX = 20,
    RAINBOW_SOLPA = 21,
    RAINBOW_SOLPA_MAX = 25,
    RAINBOW_KETRAB = 26,
    RAINBOW_KETRAB_MAX = 30,
    RAINBOW_UVE = 31,
    RAINBOW_UVE_MAX = 35,
    RAINBOW_WIXA = 36,
    RAINBOW_WIXA_MAX = 40,
    WATER_TILE = 41,
    GROUND_TILE = 43,
    CONVEYOR_BELT = 48,
    CONVEYOR_BELT_CIRCULAR = 49,
    ABSORB_WATER = 55,
    TURTLE_TILE = 56,
    CARPET_TILE = 57,
    CARPET_FLOW = 58,
    CARROT_1X2 = 103,
    CARROT_2X1 = 104,
    CARROT_2X3 = 105,
    CARROT_3X2 = 106,
    INCREASE_ICE_1 = 107,
    INCREASE_ICE_2 = 108,
    INCREASE_ICE_3 = 109,
    ICE_CREATOR = 110,
    TOTAL = 111,

    /// <summary>The family of all rainbow colours and levels.</summary>
    RAINBOW_TILE = 112,

    /// <summary>The family of the four carrot sizes.</summary>
    CARROT = 113,
    TURTLE_START = 114,
    TURTLE_MID = 115,
    TURTLE_CORNER = 116,

    /// <summary>The family of both teleporter colours.</summary>
    TELEPORTER = 117,
}
