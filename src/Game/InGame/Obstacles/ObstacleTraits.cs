using static Zemvora2.EObstacleAttributeType;
using static Zemvora2.EObstacleTrait;
using static Zemvora2.EObstacleType;

namespace Zemvora2;

/// <summary>What is so of every obstacle of a kind, besides how it gets on with its block.</summary>
[Flags]
public enum EObstacleTrait
{
    None = 0,

    /// <summary>It has the block of its cell under lock until it goes.</summary>
    LocksBlock = 1,

    /// <summary>Explosions don't hurt it, and lightning passes it by.</summary>
    NoHit = 2,

    /// <summary>The item that blasts a single cell can't be used on it.</summary>
    NoClickItem = 4,
    Unhurt = NoHit | NoClickItem,

    /// <summary>Lightning may hit it, but does not seek it.</summary>
    Unsought = 8,

    /// <summary>It never leaves its cell, so no block ever falls through there.</summary>
    Lasting = 16,

    /// <summary>It has no handler: it takes no turn and no hit.</summary>
    Still = 32,

    /// <summary>It stands on two by two cells.</summary>
    Large = 64,

    /// <summary>It counts for the goal that asks for minions.</summary>
    Minion = 128,

    /// <summary>A stage may put another obstacle into it.</summary>
    HoldsObstacle = 256,

    /// <summary>Its code in a stage file says how much it bears, and nothing else does.</summary>
    StrengthInCode = 512,

    /// <summary>It always starts alike, whatever a stage file says of it.</summary>
    AlwaysNew = 1024,

    /// <summary>Stage files may name it, but nothing of that kind ever stands on the board.</summary>
    Unmade = 2048,
}

/// <summary>The row of a kind.</summary>
public sealed record ObstacleRow(EObstacleAttributeType Attributes, EObstacleTrait Traits = None)
{
    public ObstacleRow(EObstacleTrait traits = None)
        : this(Default, traits) { }

    /// <summary>So many codes, from that of the kind on, are its strengths. A new kind needs one only: stage files say hp=2.</summary>
    public int Levels { get; init; } = 1;

    /// <summary>Whose classes it has, where it has none of its own.</summary>
    public EObstacleType Like { get; init; }

    /// <summary>What a stage file may say of it besides hp.</summary>
    public string[] Fields { get; init; } = [];
}

/// <summary>Says what each kind of obstacle is, for the game and for the builder of its stages. A new kind needs a row here and in no other list.</summary>
public static class ObstacleTraits
{
    static readonly string[] _lock = ["chargeCount", "lockType"];
    static readonly string[] _minion = ["healthPoint"];
    static readonly string[] _ranged = [.. _minion, "attackType", "attackCount", "attackListRange"];
    static readonly string[] _carpenter = [.. _minion, "positions", "movingType"];
    static readonly string[] _gate =
    [
        "pair",
        "direction",
        "activity_type",
        "position_type",
        "priority",
        "path",
        "create_count",
        "create_block_type",
        "create_block_sptype",
        "create_minion_hp",
        "create_turn_block",
    ];

    public static readonly IReadOnlyDictionary<EObstacleType, ObstacleRow> Rows = new Dictionary<
        EObstacleType,
        ObstacleRow
    >
    {
        // In the place of a block.
        [WOOD] = new(StrengthInCode) { Levels = 5 },
        [STONE] = new(StrengthInCode),
        [WEED] = new(),
        [SPACE_PLANT] = new(NoClickItem),
        [SPACE_CAPSULE] = new(),
        [GERM] = new() { Fields = ["create_count"] },
        [RAINBOW_DICE] = new() { Fields = ["block_types", "floor"] },
        [BILLIARD_BALL] = new(Unhurt) { Fields = ["num", "blockType"] },
        [LOCK] = new(Unhurt | HoldsObstacle) { Fields = _lock },
        [ENERGY_LOCK] = new(NoHit) { Fields = _lock, Like = LOCK },

        // Over a block.
        [JAIL] = new(IncludeBlock | CanMatchBlock, StrengthInCode),
        [VINE] = new(IncludeBlock | CanMatchBlock),
        [OCTOPUS_ARM] = new(IncludeBlock | CanMatchBlock),
        [SPIDER_WEB_1] = new(IncludeBlock | CanMatchBlock, StrengthInCode) { Levels = 2 },
        [KIDNAP_CAPSULE] = new(
            IncludeBlock | CanMatchBlock | CanSlidingWithBlock | CanNotChangeBlockStateByClick | CanNotChangeBlockState
        ),
        [SPACE_PLANT_JAIL] = new(IncludeBlock | CanMatchBlock | CanNotChangeBlockStateByClick, LocksBlock),
        [ALIEN_JAIL] = new(IncludeBlock, LocksBlock),
        [ICE_1] = new(IncludeBlock, LocksBlock),
        [ICE_2] = new(IncludeBlock, LocksBlock),
        [WATER] = new(IncludeBlock, LocksBlock),
        [GLASS_BOX] = new(IncludeBlock, LocksBlock | HoldsObstacle) { Levels = 3 },
        [GIFT_BOX_1] = new(IncludeBlock, LocksBlock | HoldsObstacle) { Levels = 3, Like = GLASS_BOX },
        [STEAM] = new(IncludeBlock, LocksBlock | Unhurt),
        [LOCK_CHAIN] = new(LocksBlock | Unhurt | Still),

        // For good.
        [CLOUD] = new(CanNotDestroy, Lasting),
        [HAMMER] = new(CanNotDestroy, Lasting | NoClickItem) { Fields = ["damage"] },
        [BALLOON_BOX] = new(CanNotDestroy, Lasting | AlwaysNew),
        [BONFIRE] = new(CanNotDestroy, Lasting | AlwaysNew),
        [FIREWORK] = new(CanNotDestroy, Lasting | Unsought) { Fields = ["block_type"] },
        [SNOW_MAN] = new(Lasting) { Fields = ["block_type", "turn_count"] },
        [STEEL_BOX] = new(CanNotDestroy, Lasting | Unhurt),
        [GEAR] = new(CanNotDestroy, Lasting | Unhurt) { Fields = ["priority", "rotateDirection"] },
        [LAZER] = new(CanNotDestroy, Lasting | Unhurt) { Fields = ["direction"] },
        [PIPE] = new(CanNotDestroy, Lasting | Unhurt) { Fields = ["direction"] },
        [WORM_HOLE] = new(CanNotDestroy, Lasting | Unhurt),
        [WATER_TANK] = new(CanNotDestroy, Lasting | Unhurt | Large),
        [SLOT_BOX] = new(CanNotDestroy, Lasting | Unhurt)
        {
            Fields = ["createType", "createDir", "matchType", "chargeCount"],
        },
        [WATERWAY_GATE] = new(CanNotDestroy, Lasting | Unhurt) { Fields = _gate },
        [CONVEYOR_GATE] = new(CanNotDestroy, Lasting | Unhurt) { Fields = _gate },
        [WARP_CONVEYOR_GATE] = new(CanNotDestroy, Lasting | Unhurt)
        {
            Fields = [.. _gate, "order"],
            Like = CONVEYOR_GATE,
        },

        // Until their work is done.
        [TURTLE] = new(CanNotDestroy, Unsought) { Fields = ["path"] },
        [TURTLE_GOAL] = new(CanNotDestroy, Unhurt | Still),
        [CARPET_ROLLER] = new(Unhurt) { Fields = ["carpetRoute", "dirType"] },
        [STEAM_MACHINE] = new(Unsought)
        {
            Fields = ["direction_count", "direction", "steam_index_count", "steam_index"],
        },

        // Minions.
        [KING_MINION] = new(Large),
        [FAKE_NINJA] = new(),
        [STONE_MINION] = new(Minion) { Fields = _minion },
        [VINE_MINION] = new(Minion) { Fields = _minion },
        [GREEDY_MINION] = new(Minion) { Fields = _minion },
        [LUPIN_MINION] = new(Minion) { Fields = _minion },
        [ALIEN_MINION] = new(Minion) { Fields = _ranged },
        [CARPENTER_MINION] = new(Minion) { Fields = _carpenter },
        [OCTOPUS_MINION] = new(Minion) { Fields = _ranged },
        [NINJA_MINION] = new(Minion) { Fields = _ranged },
        [ICE_MINION] = new(Minion) { Fields = _minion },
        [WEED_MINION] = new(Minion) { Fields = _minion },
        [FROG_MINION] = new(Minion) { Fields = _minion },
        [WATER_MINION] = new(Minion) { Fields = [.. _minion, "attackDirection"] },
        [BULL_MINION] = new(Minion) { Fields = _ranged },

        // Only in stage files. A carpenter on his wood becomes the two of them.
        [CARPENTER_WOOD_1] = new(Unmade) { Levels = 5, Fields = _carpenter },
        [FLOWER_POT] = new(Unmade),
        [MANDU_CASE] = new(Unmade),
        [WANDERER] = new(Unmade),
        [WANDERER_GOAL] = new(Unmade),
        [SPACE_MOLE] = new(Unmade),
        [SHEEP] = new(Unmade),
        [PUSH_BOX] = new(Unmade),
    };

    static readonly ObstacleRow _none = new();

    /// <summary>The board asks all the time, so the rows lie ready by their codes.</summary>
    static readonly ObstacleRow[] _byCode =
    [
        .. Enumerable
            .Range(0, (int)Enum.GetValues<EObstacleType>().Max() + 1)
            .Select(static code => Rows.GetValueOrDefault(FirstLevelOf((EObstacleType)code), _none)),
    ];

    /// <summary>The row of a kind, or of the kind whose strength the code tells; for any other code one without traits.</summary>
    public static ObstacleRow Of(EObstacleType kind) => (uint)kind < (uint)_byCode.Length ? _byCode[(int)kind] : _none;

    /// <summary>Whether it has all these traits.</summary>
    public static bool Has(this EObstacleType kind, EObstacleTrait traits) => (Of(kind).Traits & traits) == traits;

    /// <summary>A block lies below it. Other obstacles take the place of one.</summary>
    public static bool CoversBlock(this EObstacleType kind) =>
        Of(kind).Attributes.HasFlag(IncludeBlock) || kind.Has(LocksBlock);

    public static EObstacleType FirstLevelOf(EObstacleType kind)
    {
        foreach (var (first, row) in Rows)
            if (kind > first && (int)kind < (int)first + row.Levels)
                return first;
        return kind;
    }

    /// <summary>How many strengths the codes from this one on tell apart; 1 also for the further levels themselves.</summary>
    public static int LevelsFrom(EObstacleType kind) => Rows.TryGetValue(kind, out var row) ? row.Levels : 1;
}
