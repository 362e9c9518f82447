using Zemvora2;

namespace ContentBuilder;

/// <summary>What can lie in a cell of a stage, and under which words and signs people write it.</summary>
public static class StageKinds
{
    public enum Layer
    {
        Block,
        Floor,
        Obstacle,
    }

    /// <summary>A number behind the name is a level: it raises the code, up to the last one.</summary>
    public sealed record Kind(string Name, Layer Layer, int Code, int Levels, int Special, string[] Fields);

    /// <summary>The toys by their colour; 0 is whichever comes.</summary>
    public static readonly string[] Toys = ["any", "tirpo", "vanu", "solpa", "ketrab", "uve", "wixa"];

    // Codes of blocks in the stage files.
    static readonly Kind[] Blocks =
    [
        Block("none", -1),
        .. Toys.Select((toy, colour) => Block(toy, colour)),
        Block("random", 8),
        Block("energy", 9),
        Block("water", 10),
        Block("seed", 11),
        Block("fire_cracker", 12),
        Block("qep", 13),
        Block("snow_ball", 14),
        Block("gemstone", 30, 3),
        Block("spaceship", 35, 3),
        Block("meteolite", 51, 5),
        Block("magnetic_field", 56),
        Block("lazer_bullet", 57),
        Block("key", 58),
        Block("borteki", 59),
        Block("treasure_key", 60),
        Block("lottery", 67),
        // States of a coloured block; "colour" says which.
        State("stripe_h", 1),
        State("stripe_v", 2),
        State("circle", 3),
        State("steel", 5),
        State("steel_stripe_h", 6),
        State("steel_stripe_v", 7),
        State("steel_circle", 8),
        State("turn", 9, "value"),
        State("coin", 10, "value"),
    ];

    static readonly string[] Minion = ["healthPoint"],
        Ranged = [.. Minion, "attackType", "attackCount", "attackListRange"],
        Gate =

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

    /// <summary>What else can be said of an obstacle; every one knows hp.</summary>
    static readonly Dictionary<EObstacleType, string[]> ObstacleFields = new()
    {
        [EObstacleType.ALIEN_MINION] = Ranged,
        [EObstacleType.NINJA_MINION] = Ranged,
        [EObstacleType.BULL_MINION] = Ranged,
        [EObstacleType.OCTOPUS_MINION] = Ranged,
        [EObstacleType.FROG_MINION] = Minion,
        [EObstacleType.ICE_MINION] = Minion,
        [EObstacleType.STONE_MINION] = Minion,
        [EObstacleType.VINE_MINION] = Minion,
        [EObstacleType.WEED_MINION] = Minion,
        [EObstacleType.GREEDY_MINION] = Minion,
        [EObstacleType.LUPIN_MINION] = Minion,
        [EObstacleType.CARPENTER_MINION] = [.. Minion, "positions", "movingType"],
        [EObstacleType.WATER_MINION] = [.. Minion, "attackDirection"],
        [EObstacleType.BILLIARD_BALL] = ["num", "blockType"],
        [EObstacleType.CARPET_ROLLER] = ["carpetRoute", "dirType"],
        [EObstacleType.FIREWORK] = ["block_type"],
        [EObstacleType.GEAR] = ["priority", "rotateDirection"],
        [EObstacleType.GERM] = ["create_count"],
        [EObstacleType.HAMMER] = ["damage"],
        [EObstacleType.LAZER] = ["direction"],
        [EObstacleType.PIPE] = ["direction"],
        [EObstacleType.LOCK] = ["chargeCount", "lockType"],
        [EObstacleType.ENERGY_LOCK] = ["chargeCount", "lockType"],
        [EObstacleType.RAINBOW_DICE] = ["block_types", "floor"],
        [EObstacleType.SLOT_BOX] = ["createType", "createDir", "matchType", "chargeCount"],
        [EObstacleType.SNOW_MAN] = ["block_type", "turn_count"],
        [EObstacleType.STEAM_MACHINE] = ["direction_count", "direction", "steam_index_count", "steam_index"],
        [EObstacleType.WATERWAY_GATE] = Gate,
        [EObstacleType.CONVEYOR_GATE] = Gate,
        [EObstacleType.TURTLE] = ["path"],
        [EObstacleType.WARP_CONVEYOR_GATE] = [.. Gate, "order"],
    };

    static readonly Dictionary<EBoardType, string[]> FloorFields = new()
    {
        [EBoardType.WATERWAY] = ["shape", "effect_OnOff_Option", "effect_dir_Option"],
        [EBoardType.CONVEYOR_BELT] = ["shape"],
        [EBoardType.CONVEYOR_BELT_CIRCULAR] = ["shape"],
        [EBoardType.TELEPORTER_BLUE] = ["activity_turn"],
        [EBoardType.TELEPORTER_RED] = ["activity_turn"],
        [EBoardType.OBJECT_CREATOR] =
        [
            "create_block_type",
            "create_block_sptype",
            "create_turn_block",
            "create_minion_hp",
            "create_count",
            "activity_turn",
        ],
    };

    /// <summary>Words for what the game keeps as numbers. Colours go by their names everywhere.</summary>
    static readonly Dictionary<(string Kind, string Field), (string Word, int Number)[]> Words = new()
    {
        [("firework", "block_type")] = [("row", 1), ("column", 2), ("cross", 18)],
        [("lazer", "direction")] = [("up", 1), ("right", 2), ("down", 3), ("left", 4)],
        [("steam_machine", "direction")] = [("up", 1), ("down", 2), ("left", 3), ("right", 4)],
        [("slot_box", "createType")] = [("stripe_h", 1), ("stripe_v", 2), ("circle", 3), ("any", 4)],
        [("slot_box", "createDir")] = [("row", 1), ("column", 2), ("around", 3)],
        [("lock", "lockType")] = [("minions", 7)],
    };

    public static int? NumberOf(Kind kind, string field, string word) =>
        Words.TryGetValue((kind.Name, field), out var words)
        && Array.Find(words, entry => entry.Word == word) is { Word: not null } known
            ? known.Number
        : Array.IndexOf(Toys, word) is >= 0 and var toy ? toy
        : null;

    /// <summary>Obstacles that lie over a block; the others stand in its place.</summary>
    static readonly HashSet<EObstacleType> Covers =
    [
        EObstacleType.JAIL,
        EObstacleType.VINE,
        EObstacleType.ALIEN_JAIL,
        EObstacleType.WATER,
        EObstacleType.ICE_1,
        EObstacleType.ICE_2,
        EObstacleType.OCTOPUS_ARM,
        EObstacleType.SPIDER_WEB_1,
        EObstacleType.SPIDER_WEB_2,
        EObstacleType.LOCK_CHAIN,
        EObstacleType.SPACE_PLANT_JAIL,
        EObstacleType.KIDNAP_CAPSULE,
        EObstacleType.GLASS_BOX,
        EObstacleType.GLASS_BOX_2,
        EObstacleType.GLASS_BOX_3,
        EObstacleType.GIFT_BOX_1,
        EObstacleType.GIFT_BOX_2,
        EObstacleType.GIFT_BOX_3,
    ];

    /// <summary>Signs that every stage may use without explaining them.</summary>
    public static readonly Dictionary<char, string> Signs = new()
    {
        ['o'] = "ice_tile",
        ['#'] = "wood",
        ['J'] = "jail",
        ['X'] = "steel_box",
        ['G'] = "glass_box",
        ['P'] = "gift_box",
        ['W'] = "spider_web",
        ['B'] = "balloon_box",
        ['F'] = "bonfire",
        ['e'] = "energy",
        ['*'] = "random",
        ['g'] = "gemstone",
        ['m'] = "meteolite",
    };

    static readonly Dictionary<string, Kind> Kinds = Blocks
        .Concat(Obstacles())
        .Concat(Floors())
        .ToDictionary(kind => kind.Name);

    public static IReadOnlyCollection<string> Names => Kinds.Keys;

    public static Kind? Find(string name) => Kinds.GetValueOrDefault(name);

    /// <summary>Covers four cells.</summary>
    public static bool IsLarge(Kind obstacle) =>
        obstacle is { Layer: Layer.Obstacle, Code: (int)EObstacleType.KING_MINION or (int)EObstacleType.WATER_TANK };

    public static bool HoldsBlock(Kind obstacle) => Covers.Contains((EObstacleType)obstacle.Code);

    static Kind Block(string name, int code, int levels = 1) => new(name, Layer.Block, code, levels, 0, []);

    static Kind State(string name, int special, params string[] fields) =>
        new(name, Layer.Block, 0, 1, special, ["colour", .. fields]);

    static IEnumerable<Kind> Obstacles()
    {
        Kind Leveled(string name, EObstacleType first, int levels) =>
            new(
                name,
                Layer.Obstacle,
                (int)first,
                levels,
                0,
                name == "carpenter_wood" ? ObstacleFields[EObstacleType.CARPENTER_MINION] : []
            );
        (EObstacleType First, int Levels, string Name)[] families =
        [
            (EObstacleType.WOOD, 5, "wood"),
            (EObstacleType.SPIDER_WEB_1, 2, "spider_web"),
            (EObstacleType.GLASS_BOX, 3, "glass_box"),
            (EObstacleType.GIFT_BOX_1, 3, "gift_box"),
            (EObstacleType.CARPENTER_WOOD_1, 5, "carpenter_wood"),
        ];
        foreach (var (first, levels, name) in families)
            yield return Leveled(name, first, levels);
        foreach (var type in Enum.GetValues<EObstacleType>())
        {
            if (
                type
                is EObstacleType.NONE
                    or EObstacleType.TOTAL
                    or EObstacleType.MINION_START
                    or EObstacleType.MINION_END
            )
                continue;
            if (Array.Exists(families, family => type >= family.First && (int)type < (int)family.First + family.Levels))
                continue;
            // A block of the same name goes before; its obstacle is called after its sort.
            var plain = type.ToString().ToLowerInvariant();
            yield return new(
                Array.Exists(Blocks, block => block.Name == plain) ? plain + "_cover" : plain,
                Layer.Obstacle,
                (int)type,
                1,
                0,
                ["hp", .. ObstacleFields.GetValueOrDefault(type) ?? []]
            );
        }
    }

    static IEnumerable<Kind> Floors()
    {
        foreach (var type in Enum.GetValues<EBoardType>())
        {
            if (type is EBoardType.NOT_EXIST or >= EBoardType.TOTAL || type.ToString().EndsWith("_MAX"))
                continue;
            var levels = type is EBoardType.ICE_TILE or >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA
                ? 5
                : 1;
            yield return new(
                type == EBoardType.EXIST ? "floor" : type.ToString().ToLowerInvariant(),
                Layer.Floor,
                (int)type,
                levels,
                0,
                FloorFields.GetValueOrDefault(type) ?? []
            );
        }
    }
}
