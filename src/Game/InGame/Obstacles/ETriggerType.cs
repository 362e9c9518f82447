namespace Zemvora2;

/// <summary>Marks of a cell that hold no block and take no damage.</summary>
public enum ETriggerType
{
    EMPTY = -1,
    START = 0,
    END_POINT_START = 1000,
    END_POINT_ENERGY = 1001,
    END_POINT_SHEEP_FENCE = 1002,
    END_POINT_MAX = 1999,
    WARP_START = 2000,
    WARP_IN = 2001,
    WARP_OUT = 2002,
    WARP_MAX = 2999,
    ETC_START = 50000,
    BLACK_HOLE_PROTECTOR = 50001,
    ETC_MAX = 79999,
    MAX = 99999,

    /// <summary>The family of both ends of a warp.</summary>
    WARP = 100000,
}
