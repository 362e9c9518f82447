using static Zemvora2.EBlockType;

namespace Zemvora2;

/// <summary>
/// Reads the codes of the stage files. Each cell there has a block code, which names a character or a kind of block,
/// and a special code, which says what was made of it.
/// </summary>
public static class LegacyConvertHelper
{
    static readonly Dictionary<int, EBlockType> _blockTypes = new()
    {
        [-1] = EMPTY,
        [7] = PASSIVE_LIGHTNING,
        [8] = SPECIAL_BLIV_RANDOM,
        [9] = TRIGGER_ENERGY,
        [10] = TRIGGER_WATER,
        [11] = FLOWER_SEED,
        [12] = PASSIVE_FIRE_CRACKER,
        [14] = TRIGGER_SNOW_BALL,
        [30] = MATCHABLE_GEMSTONE,
        [31] = MATCHABLE_GEMSTONE,
        [32] = MATCHABLE_GEMSTONE,
        [33] = TRIGGER_SHEEP,
        [35] = MATCHABLE_SPACESHIP,
        [36] = MATCHABLE_SPACESHIP,
        [37] = MATCHABLE_SPACESHIP,
        [51] = METEOLITE,
        [52] = METEOLITE,
        [53] = METEOLITE,
        [54] = METEOLITE,
        [55] = METEOLITE,
        [56] = MAGNETIC_FIELD,
        [57] = LAZER_BULLET,
        [58] = ENERGY_LOCK_KEY,
        [59] = BORTEKI,
        [60] = TREASURE_KEY,
        [61] = BILLIARD_BALL,
        [62] = BILLIARD_BALL,
        [63] = BILLIARD_BALL,
        [64] = BILLIARD_BALL,
        [65] = BILLIARD_BALL,
        [66] = BILLIARD_BALL,
        [67] = LOTTERY,
    };

    static readonly Dictionary<int, EBlockType> _specialTypes = new()
    {
        [1] = SPECIAL_BLIV_STRIPE_H,
        [2] = SPECIAL_BLIV_STRIPE_V,
        [3] = SPECIAL_BLIV_CIRCLE,
        [4] = SPECIAL_BLIV_RANDOM,
        [5] = STEEL_BLOCK_NORMAL,
        [6] = STEEL_BLOCK_STRIPE_H,
        [7] = STEEL_BLOCK_STRIPE_V,
        [8] = STEEL_BLOCK_CIRCLE,
        [9] = ADD_TURN,
        [10] = ADD_COIN,
        [12] = CREATION_TURN_LAST,
        [13] = CREATION_NONE,
    };

    /// <summary>The first codes of the two mission blocks, from which their level counts.</summary>
    const int Gemstone = 30,
        SpaceShip = 35;

    public static EBlockType GetBlockTypeByLegacyBlockType(int code) => _blockTypes.GetValueOrDefault(code, NORMAL);

    public static BlockData GetBlockDataByLegacyData(int cell, int blockCode, int specialCode, int condition)
    {
        var type = GetBlockTypeByLegacyBlockType(blockCode);
        var special = _specialTypes.GetValueOrDefault(specialCode, NORMAL);
        return type switch
        {
            NORMAL or BILLIARD_BALL => special switch
            {
                SPECIAL_BLIV_RANDOM => new(cell, special, ECharacterType.NONE),
                (> SPECIAL_BLIV_START and < SPECIAL_BLIV_MAX) or (> STEEL_BLOCK_START and < STEEL_BLOCK_MAX) => new(
                    cell,
                    special,
                    (ECharacterType)blockCode
                ),
                ADD_TURN or ADD_COIN => new(cell, special, (ECharacterType)blockCode, condition),
                CREATION_TURN_LAST => new(cell, type, (ECharacterType)CREATION_TURN_LAST),
                _ => new(cell, type, (ECharacterType)blockCode),
            },
            PASSIVE_LIGHTNING => special switch
            {
                ADD_TURN => new(cell, ADD_TURN, ECharacterType.RANDOM),
                CREATION_NONE => new(cell, CREATION_NONE, ECharacterType.NONE),
                _ => new(cell, NORMAL, ECharacterType.RANDOM),
            },
            MATCHABLE_GEMSTONE => new(cell, type, ECharacterType.NONE, blockCode - Gemstone),
            MATCHABLE_SPACESHIP => new(cell, type, ECharacterType.NONE, blockCode - SpaceShip),
            METEOLITE or MAGNETIC_FIELD => new(cell, type, ECharacterType.NONE, blockCode),
            _ => new(cell, type, ECharacterType.NONE),
        };
    }

    /// <summary>Trigger codes start at 100.</summary>
    public static ETriggerType GetTriggerTypeByLegacyType(int code) =>
        code switch
        {
            100 => ETriggerType.WARP_OUT,
            101 => ETriggerType.WARP_IN,
            102 => ETriggerType.END_POINT_ENERGY,
            103 => ETriggerType.END_POINT_SHEEP_FENCE,
            104 => ETriggerType.BLACK_HOLE_PROTECTOR,
            _ => ETriggerType.EMPTY,
        };

    /// <summary>Triggers lie on a grid five times finer than the cells; end points stand one row below the one they name.</summary>
    public static int GetTriggerIndexByLegacyIndex(ETriggerType type, int position, int rows) =>
        type switch
        {
            ETriggerType.END_POINT_ENERGY => rows + position / 5,
            ETriggerType.WARP_IN or ETriggerType.WARP_OUT or ETriggerType.BLACK_HOLE_PROTECTOR => position / 5,
            _ => 0,
        };
}
