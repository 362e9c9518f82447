/*
 * Translates the numeric codes of a stage file into block and trigger kinds, and game records back
 * into codes. For a cell, the block code is looked up in a table of ranges and the special code in
 * a dictionary, and GetBlockDataByLegacyData joins the two results into one BlockData. The way
 * back searches the same tables by value, so a changed row changes both directions. Floor tiles
 * and obstacles that hold their strength in the code get it as base type plus hp less one. Trigger
 * positions are scaled between the finer grid and whole cells.
 */
using static Zemvora2.EBlockType;
using static Zemvora2.ELegacySpecialType;
using Code = Zemvora2.ELegacyBlockType;

namespace Zemvora2;

/// <summary>
/// Converts between the codes of the stage files and the records of the game. Each cell there has a block code,
/// which names a character or a kind of block, and a special code, which says what was made of it.
/// </summary>
public static partial class LegacyConvertHelper
{
    /// <summary>Triggers lie on a grid that is so many times finer than the cells.</summary>
    const int PositionsOfCell = 5;

    /// <summary>Codes that stand in no row are plain blocks.</summary>
    static readonly (Code First, Code Last, EBlockType Type)[] _blockTypes =
    [
        (Code.BLOCK_EMPTY, Code.BLOCK_EMPTY, EMPTY),
        (Code.LIGHTNING, Code.LIGHTNING, PASSIVE_LIGHTNING),
        (Code.RANDOM_BLIV, Code.RANDOM_BLIV, SPECIAL_BLIV_RANDOM),
        (Code.ENERGY, Code.ENERGY, TRIGGER_ENERGY),
        (Code.WATER, Code.WATER, TRIGGER_WATER),
        (Code.SEED, Code.SEED, FLOWER_SEED),
        (Code.FIRE_CRACKER, Code.FIRE_CRACKER, PASSIVE_FIRE_CRACKER),
        (Code.SNOW_BALL, Code.SNOW_BALL, TRIGGER_SNOW_BALL),
        (Code.GEMSTONE_1, Code.GEMSTONE_3, MATCHABLE_GEMSTONE),
        (Code.SHEEP, Code.SHEEP, TRIGGER_SHEEP),
        (Code.SPACESHIP_1, Code.SPACESHIP_3, MATCHABLE_SPACESHIP),
        (Code.METEOLITE_1, Code.METEOLITE_5, METEOLITE),
        (Code.MAGNETIC_FIELD, Code.MAGNETIC_FIELD, MAGNETIC_FIELD),
        (Code.LAZER_BULLET, Code.LAZER_BULLET, LAZER_BULLET),
        (Code.KEY, Code.KEY, ENERGY_LOCK_KEY),
        (Code.BORTEKI, Code.BORTEKI, BORTEKI),
        (Code.TREASURE_KEY, Code.TREASURE_KEY, TREASURE_KEY),
        (Code.BILLARD_TIRPO, Code.BILLARD_WIXA, BILLIARD_BALL),
        (Code.LOTTERY_BLOCK, Code.LOTTERY_BLOCK, LOTTERY),
    ];

    /// <summary>
    /// Read by key on the way in and by value on the way out, where the first row with the wanted
    /// type wins. Each block type may therefore stand in one row at most, or the later code could
    /// not be written again.
    /// </summary>
    static readonly Dictionary<ELegacySpecialType, EBlockType> _specialTypes = new()
    {
        [STATE_H_STRIPE] = SPECIAL_BLIV_STRIPE_H,
        [STATE_V_STRIPE] = SPECIAL_BLIV_STRIPE_V,
        [STATE_CIRCLE_BLIV] = SPECIAL_BLIV_CIRCLE,
        [STATE_RANDOM_BLIV] = SPECIAL_BLIV_RANDOM,
        [STATE_STEEL_N] = STEEL_BLOCK_NORMAL,
        [STATE_STEEL_H] = STEEL_BLOCK_STRIPE_H,
        [STATE_STEEL_V] = STEEL_BLOCK_STRIPE_V,
        [STATE_STEEL_C] = STEEL_BLOCK_CIRCLE,
        [STATE_TURN] = ADD_TURN,
        [STATE_COIN] = ADD_COIN,
        [STATE_MAKE_RADOM] = CREATION_TURN_LAST,
        [STATE_MAKE_NONE] = CREATION_NONE,
    };

    /// <summary>
    /// A code without a row becomes EMPTY, and AddTriggerData drops such a trigger. A new kind also
    /// needs an arm in GetTriggerIndexByLegacyIndex, whose default gives cell 0.
    /// </summary>
    static readonly Dictionary<ELegacyTriggerType, ETriggerType> _triggerTypes = new()
    {
        [ELegacyTriggerType.WARP_OUT] = ETriggerType.WARP_OUT,
        [ELegacyTriggerType.WARP_IN] = ETriggerType.WARP_IN,
        [ELegacyTriggerType.ENERGY_ENDPOINT] = ETriggerType.END_POINT_ENERGY,
        [ELegacyTriggerType.SHEEP_FENCE] = ETriggerType.END_POINT_SHEEP_FENCE,
        [ELegacyTriggerType.BLACK_HOLE_PROTECTOR] = ETriggerType.BLACK_HOLE_PROTECTOR,
    };

    // --- from codes to blocks ----------------------------------------------------

    public static EBlockType GetBlockTypeByLegacyBlockType(int code)
    {
        // Both ends of a row count as inside and the first fitting row wins, so the ranges must
        // not overlap.
        foreach (var (first, last, type) in _blockTypes)
            if (code >= (int)first && code <= (int)last)
                return type;
        return NORMAL;
    }

    /// <summary>
    /// NORMAL means that nothing special was made of the cell: GetBlockDataByLegacyData then falls
    /// to the default arm of its inner switch, where the block code alone decides.
    /// </summary>
    public static EBlockType GetBlockTypeByLegacySpecialType(int code) =>
        _specialTypes.GetValueOrDefault((ELegacySpecialType)code, NORMAL);

    /// <summary>
    /// The block code picks the outer arm; the special code counts only for plain blocks, billiard
    /// balls and lightning. The condition is used only for turn and coin blocks made from a plain
    /// or ball code.
    /// </summary>
    public static BlockData GetBlockDataByLegacyData(int cell, int blockCode, int specialCode, int condition)
    {
        var type = GetBlockTypeByLegacyBlockType(blockCode);
        var special = GetBlockTypeByLegacySpecialType(specialCode);
        var colour = (ECharacterType)blockCode;
        // The first fitting arm wins, so a random bliv is caught before the range arm could keep
        // its colour. CREATION_TURN_LAST leaves the kind as it is and travels as the character's
        // number instead. Gemstones and spaceships store the distance from their first code, so
        // GEMSTONE_1 gives 0, while a meteolite stores the whole code.
        return type switch
        {
            NORMAL or BILLIARD_BALL => special switch
            {
                SPECIAL_BLIV_RANDOM => new(cell, special, ECharacterType.NONE),
                > SPECIAL_BLIV_START and < SPECIAL_BLIV_MAX => new(cell, special, colour),
                > STEEL_BLOCK_START and < STEEL_BLOCK_MAX => new(cell, special, colour),
                ADD_TURN or ADD_COIN => new(cell, special, colour, condition),
                CREATION_TURN_LAST => new(cell, type, (ECharacterType)CREATION_TURN_LAST),
                _ => new(cell, type, colour),
            },
            PASSIVE_LIGHTNING => special switch
            {
                ADD_TURN => new(cell, ADD_TURN, ECharacterType.RANDOM),
                CREATION_NONE => new(cell, CREATION_NONE, ECharacterType.NONE),
                _ => new(cell, NORMAL, ECharacterType.RANDOM),
            },
            MATCHABLE_GEMSTONE => new(cell, type, ECharacterType.NONE, blockCode - (int)Code.GEMSTONE_1),
            MATCHABLE_SPACESHIP => new(cell, type, ECharacterType.NONE, blockCode - (int)Code.SPACESHIP_1),
            METEOLITE or MAGNETIC_FIELD => new(cell, type, ECharacterType.NONE, blockCode),
            _ => new(cell, type, ECharacterType.NONE),
        };
    }

    // --- from blocks to codes ----------------------------------------------------

    /// <summary>
    /// The way back loses things: stripes, circles, steel, turn and coin blocks come out as empty cells.
    /// The content builder therefore writes its stages by itself.
    /// </summary>
    public static (Code Block, ELegacySpecialType Special) GetLegacyBlockType(BlockData block) =>
        (GetLegacyBlockTypeByBlockType(block), GetLegacySpecialTypeByBlockType(block.Kind));

    /// <summary>
    /// Takes the first code of the kind's row and adds what the record holds on top: a gemstone
    /// with condition_value 2 becomes GEMSTONE_1 + 2, and one with any value but 1 or 2 becomes
    /// GEMSTONE_1.
    /// </summary>
    public static Code GetLegacyBlockTypeByBlockType(BlockData block)
    {
        var colour = block.character_type;
        var hasColour = colour is >= ECharacterType.TIRPO and <= ECharacterType.WIXA;
        // A kind without a row falls back to row 0 and comes out as BLOCK_EMPTY, so that row must
        // stay first. NORMAL has no row either, but its own arms below don't use this result.
        var first = _blockTypes.FirstOrDefault(row => row.Type == block.Kind, _blockTypes[0]).First;
        return block.Kind switch
        {
            NORMAL when hasColour => (Code)colour,
            NORMAL => colour == ECharacterType.QEP ? Code.QEP : Code.BLOCK_RANDOM,
            MATCHABLE_GEMSTONE or MATCHABLE_SPACESHIP when block.condition_value is 1 or 2 => first
                + block.condition_value,
            METEOLITE => (Code)block.condition_value,
            BILLIARD_BALL => hasColour ? first + (colour - ECharacterType.TIRPO) : Code.BILLARD_WIXA,
            _ => first,
        };
    }

    /// <summary>
    /// A type without a row finds an empty pair, whose key is the enum's zero value. The circle has
    /// a row but is caught before the search and gets STATE_NORMAL.
    /// </summary>
    public static ELegacySpecialType GetLegacySpecialTypeByBlockType(EBlockType type) =>
        type == SPECIAL_BLIV_CIRCLE ? STATE_NORMAL : _specialTypes.FirstOrDefault(row => row.Value == type).Key;

    // --- triggers ------------------------------------------------------------------

    public static ETriggerType GetTriggerTypeByLegacyType(int code) =>
        _triggerTypes.GetValueOrDefault((ELegacyTriggerType)code, ETriggerType.EMPTY);

    public static ELegacyTriggerType GetLegacyTriggerTypeByTriggerType(ETriggerType type) =>
        _triggerTypes.FirstOrDefault(row => row.Value == type).Key;

    /// <summary>End points stand one row below the cell that they name. The board is the played one unless its side is given.</summary>
    public static int GetTriggerIndexByLegacyIndex(ETriggerType type, int position, int? side = null) =>
        type switch
        {
            ETriggerType.END_POINT_ENERGY => (side ?? EConfig.Screen.VERTICAL) + position / PositionsOfCell,
            ETriggerType.WARP_IN or ETriggerType.WARP_OUT or ETriggerType.BLACK_HOLE_PROTECTOR => position
                / PositionsOfCell,
            _ => 0,
        };

    /// <summary>
    /// Gives the first fine position of the cell, so the place inside the cell is lost: on a side
    /// of 9, an energy end point at 37 is read as cell 9 + 7 = 16 and goes back as (16 - 9) * 5 =
    /// 35. The side is always that of the played board.
    /// </summary>
    public static int GetLegacyTriggerIndexByTriggerIndex(ETriggerType type, int cell) =>
        (type == ETriggerType.END_POINT_ENERGY ? cell - EConfig.Screen.VERTICAL : cell) * PositionsOfCell;

    // --- codes that hold the strength ------------------------------------------------

    /// <summary>The levels of a carpenter's wood are not his own strength.</summary>
    public static int GetLegacyObstacleType(ObstacleData obstacle) =>
        ObstacleTraits.LevelsFrom(obstacle.Kind) > 1 && obstacle.Kind != EObstacleType.CARPENTER_WOOD_1
            ? obstacle.type + obstacle.hp - 1
            : obstacle.type;

    /// <summary>
    /// Only ice and rainbow tiles add their layers to the code: with hp 3 the code is type + 2,
    /// with hp 1 it is the type itself.
    /// </summary>
    public static int GetLegacyBoardType(BoardData tile)
    {
        var hasLayers = Board.GetBoardType(tile.Kind) is EBoardType.ICE_TILE or EBoardType.RAINBOW_TILE;
        // A tile that GetActualType maps to another kind keeps its type as the code, whatever its
        // hp.
        return hasLayers && Board.GetActualType(tile.Kind) == tile.Kind ? tile.type + tile.hp - 1 : tile.type;
    }
}
