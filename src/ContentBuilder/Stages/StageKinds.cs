/*
 * Keeps the vocabulary of the stage files: each name leads to a Kind with its layer, code, levels
 * and fields. Blocks are listed by hand, while obstacles and floors are derived from the game's
 * own enums and trait rows, and all of them meet in the dictionary Kinds. Find looks names up
 * there, NumberOf translates words in fields, and Signs gives the characters for drawing a board.
 * The static fields build on one another, so their order in the class matters.
 */
using Zemvora2;

namespace ContentBuilder;

/// <summary>What can lie in a cell of a stage, and under which words and signs people write it.</summary>
public static class StageKinds
{
    /// <summary>
    /// Tells which numbering a Kind's code belongs to: the block codes listed here, EBoardType for
    /// floors, or EObstacleType for obstacles.
    /// </summary>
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

    /// <summary>
    /// A floor that is missing here gets no fields, and StageRecord then writes it by its code
    /// alone, without an entry of its own.
    /// </summary>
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

    /// <summary>
    /// The words of this kind and field go before the toys, so "any" is 4 for a slot box's
    /// createType but 0 elsewhere. Directions differ as well: "down" is 3 for a lazer and 2 for a
    /// steam machine. Array.Find gives an empty tuple when nothing fits, hence the test for a Word
    /// that isn't null. A word known to neither list gives null.
    /// </summary>
    public static int? NumberOf(Kind kind, string field, string word) =>
        Words.TryGetValue((kind.Name, field), out var words)
        && Array.Find(words, entry => entry.Word == word) is { Word: not null } known
            ? known.Number
        : Array.IndexOf(Toys, word) is >= 0 and var toy ? toy
        : null;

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

    /// <summary>
    /// Static fields are set from top to bottom, so this has to stay below Toys, Blocks and
    /// FloorFields, which it reads; above them it would meet null. ToDictionary throws when two
    /// kinds share a name, which would make the whole class unusable.
    /// </summary>
    static readonly Dictionary<string, Kind> Kinds = Blocks
        .Concat(Obstacles())
        .Concat(Floors())
        .ToDictionary(kind => kind.Name);

    public static IReadOnlyCollection<string> Names => Kinds.Keys;

    public static Kind? Find(string name) => Kinds.GetValueOrDefault(name);

    /// <summary>
    /// The layer is tested first, because the code of a block or floor would turn into an unrelated
    /// obstacle type in the cast.
    /// </summary>
    public static bool Has(Kind kind, EObstacleTrait traits) =>
        kind.Layer == Layer.Obstacle && ((EObstacleType)kind.Code).Has(traits);

    /// <summary>
    /// There is no test of the layer here, so the caller must pass an obstacle.
    /// </summary>
    public static bool HoldsBlock(Kind obstacle) => ((EObstacleType)obstacle.Code).CoversBlock();

    static Kind Block(string name, int code, int levels = 1) => new(name, Layer.Block, code, levels, 0, []);

    /// <summary>
    /// The code stays 0 because the colour is given by the field "colour", which goes before any
    /// further fields; the special number tells the states apart.
    /// </summary>
    static Kind State(string name, int special, params string[] fields) =>
        new(name, Layer.Block, 0, 1, special, ["colour", .. fields]);

    static IEnumerable<Kind> Obstacles()
    {
        foreach (var (type, row) in ObstacleTraits.Rows)
        {
            var hasLevels = row.Levels > 1;
            var name = type.ToString().ToLowerInvariant();
            // The enum names the first level of a sort with "_1". Cutting that off leaves the name
            // of the sort, and the level is written behind it as a number.
            if (hasLevels && name.EndsWith("_1"))
                name = name[..^2];
            // A block of the same name goes before; its obstacle is called after its sort.
            if (Array.Exists(Blocks, block => block.Name == name))
                name += "_cover";
            // Where neither a level nor the code tells the strength, the stage has to give it, so
            // such an obstacle gets a field "hp" in front of its own.
            var knowsHp = !hasLevels && !type.Has(EObstacleTrait.StrengthInCode);
            var fields = knowsHp ? ["hp", .. row.Fields] : row.Fields;
            yield return new(name, Layer.Obstacle, (int)type, row.Levels, 0, fields);
        }
    }

    static IEnumerable<Kind> Floors()
    {
        foreach (var type in Enum.GetValues<EBoardType>())
        {
            // These values mark a missing cell, the end of the enum or the end of a range, and are
            // no floors that one could write.
            if (type is EBoardType.NOT_EXIST or >= EBoardType.TOTAL || type.ToString().EndsWith("_MAX"))
                continue;
            // "and" binds tighter than "or" in a pattern: ice and the range of rainbow tiles have
            // five levels, other floors one.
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
