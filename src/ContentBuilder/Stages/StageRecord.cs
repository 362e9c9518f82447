/*
 * Translates a checked stage into the JSON text that goes into the map files. Write builds one
 * object: strings with a number for each cell, entries for things that need more than a code, and
 * sections made from the stage's rules. Rules that list things to appear share Before, Behind,
 * Codes and AddList, which split a line at its ":" and write the things as parallel lists.
 * CreationFields offers the same reading to code that needs it as fields of a floor or gate. A
 * rule that can't be understood throws a mistake at its line.
 */
using System.Text;
using Zemvora2;
using static ContentBuilder.StageKinds;

namespace ContentBuilder;

/// <summary>Turns a stage into the record that the game reads.</summary>
public sealed class StageRecord(StageSource stage)
{
    /// <summary>
    /// Cells are numbered row by row from 0, so cell % Side is the column and cell + Side the cell
    /// below.
    /// </summary>
    const int Side = StageSource.Side,
        Positions = 5; // triggers lie on a grid five times as fine

    /// <summary>In lists of things to make, an obstacle is written as its code and this.</summary>
    const int ObstacleCodes = 100;

    static readonly string[] KingFields =
    [
        "king_hp",
        "step0_pos",
        "step0_hp",
        "step0_type",
        "step1_pos",
        "step1_hp",
        "step1_type",
        "step2_pos",
        "step2_hp",
        "step2_type",
    ];
    /// <summary>
    /// Things that the rule "again" may name, and the key for each. Spaceships have a key for each
    /// of their first two levels, so a third is refused.
    /// </summary>
    static readonly Dictionary<string, string> Returning = new()
    {
        ["energy"] = "creationEnergyTerm",
        ["gemstone"] = "creationGemstoneTerm",
        ["lazer_bullet"] = "creationLazerBulletTerm",
        ["spaceship1"] = "creationSpaceship1Term",
        ["spaceship2"] = "creationSpaceship2Term",
    };

    public byte[] Write()
    {
        // The fallbacks differ by layer: no block is -1, no special state, value, hidden floor or
        // obstacle is 0. In "layer_board" 0 means that the cell doesn't exist, and 1 a cell
        // without a special floor.
        var record = Object(
            ("worldType", stage.World),
            ("index", stage.Number),
            ("boardSize", Side),
            ("blockKind", stage.Colours),
            ("limit", stage.Moves),
            ("goal", Goal()),
            ("layer_block", Layer(cell => cell.Block?.Code ?? -1)),
            ("layer_block_special", Layer(cell => cell.Block?.Kind.Special ?? 0)),
            (
                "layer_block_item",
                Layer(cell => int.Parse(cell.Block?.Field("value") ?? "0", CultureInfo.InvariantCulture))
            ),
            ("layer_board", Layer(cell => !cell.Exists ? 0 : cell.Floor?.Code ?? 1)),
            ("layer_hidden_board", Layer(cell => cell.Hidden?.Code ?? 0)),
            ("layer_obstacle", Layer(cell => cell.Obstacle?.Code ?? 0)),
            ("boards", Object(("board", JsonNode.Array(Entries(cell => cell.Floor))))),
            ("obstacles", Object(("obstacle", JsonNode.Array(Obstacles())))),
            ("triggers", Object(("trigger", JsonNode.Array(Triggers())))),
            (
                "waterWayInfo",
                Paths(stage.Rules["path"].Where(StageWays.IsRing).Select(static line => (line, line.Word(2))))
            ),
            ("iceCreatorInfo", Paths(stage.Rules["ice_creator"].Select(static line => (line, line.Word(1))))),
            ("blockCreation", Creation()),
            ("blackHoleInfo", BlackHoles()),
            ("warpGroupInfo", Groups()),
            ("kingBlivInfo", King()),
            (
                "hidden_counts",
                Object(
                    (
                        "hidden",
                        JsonNode.Array(
                            stage
                                .Rules["keep"]
                                .Select(line =>
                                    Object(("type", Thing(line, line.Word(1)).Code), ("value", line.Whole(2)))
                                )
                        )
                    )
                )
            )
        );
        return Encoding.UTF8.GetBytes(Object(("stages", Object(("stage", record)))).ToString());
    }

    static JsonNode Object(params (string Key, JsonNode Value)[] members)
    {
        var node = JsonNode.Object();
        foreach (var (key, value) in members)
            node[key] = value;
        return node;
    }

    /// <summary>
    /// The invariant culture keeps the minus sign of numbers such as -1 the same on every machine.
    /// </summary>
    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// One number for each cell, in cell order, so the place in the string is the cell's number and
    /// an empty cell must still give a value.
    /// </summary>
    string Layer(Func<StageSource.Cell, int> code) => string.Join(',', stage.Cells.Select(cell => Text(code(cell))));

    static StageThing Thing(TextLine line, string name) => StageThing.Read(line, [name]);

    JsonNode Goal()
    {
        var goal = Object(("type", (int)stage.Goal), ("goalCount", stage.GoalCount));
        for (var i = 0; i < 3; i++)
        {
            // Three missions are written whatever the stage has. With one sub-goal, the second and
            // third get kind 0 and count 0 from the default tuple.
            var (kind, count) = i < stage.SubGoals.Count ? stage.SubGoals[i] : default;
            goal[$"blockMission{i + 1}"] = (int)kind;
            goal[$"blockCount{i + 1}"] = count;
            goal[$"score{i + 1}"] = stage.Stars[i];
        }
        return goal;
    }

    // --- cells -----------------------------------------------------------

    static JsonNode Entry(int cell, StageThing thing)
    {
        var entry = Object(("index", cell), ("type", thing.Code));
        // A field with one value is written plainly, one with several as an array.
        foreach (var (field, values) in thing.Fields)
            entry[field] = values.Count == 1 ? values[0] : JsonNode.Array(values.Select(value => (JsonNode)value));
        return entry;
    }

    /// <summary>
    /// Takes just the things whose kind has fields; for the others the code in the layer string
    /// says everything.
    /// </summary>
    IEnumerable<JsonNode> Entries(Func<StageSource.Cell, StageThing?> part) =>
        stage
            .Cells.Index()
            .Where(cell => part(cell.Item) is { Kind.Fields.Length: > 0 })
            .Select(cell => Entry(cell.Index, part(cell.Item)!));

    /// <summary>Crates and webs say everything by their code; any other obstacle has an entry.</summary>
    IEnumerable<JsonNode> Obstacles()
    {
        foreach (var (at, cell) in stage.Cells.Index())
        {
            if (cell.Obstacle is not { } obstacle || Has(obstacle.Kind, EObstacleTrait.StrengthInCode))
                continue;
            var entry = Entry(at, obstacle);
            // The thing held inside lies in the same cell, so it repeats the index and is nested
            // in the obstacle's entry.
            if (cell.Held is not null)
                entry["lockedObject"] = Entry(at, cell.Held);
            yield return entry;
        }
    }

    IEnumerable<JsonNode> Triggers()
    {
        foreach (var line in stage.Rules["warp"])
        {
            if (line.Words is not [_, var from, ">", var to])
                throw line.Mistake("write \"warp c8 > f1\": what falls into c8 comes out of f1");
            // Cell numbers are multiplied to become trigger positions: cell 12 has the index 60.
            // One warp gives two triggers, 100 at the entrance and 101 at the exit, and each names
            // the other as its pair.
            var (entrance, exit) = (Cell(line, from) * Positions, Cell(line, to) * Positions);
            // In and out are seen from the board: blocks go out of it here and come in again there.
            yield return Object(("type", 100), ("index", entrance), ("pair", exit));
            yield return Object(("type", 101), ("index", exit), ("pair", entrance));
        }
        // A line may name many cells, and every one of them becomes a trigger of its own, without
        // a pair.
        foreach (var (word, type) in new[] { ("exit", 102), ("protector", 104) })
        foreach (var line in stage.Rules[word])
        foreach (var cell in line.Words.Skip(1).SelectMany(cells => StageThing.Cells(line, cells)))
            yield return Object(("type", type), ("index", cell * Positions));
    }

    static int Cell(TextLine line, string name) =>
        StageThing.Cells(line, name) is [var cell] ? cell : throw line.Mistake($"{name} is more than one cell");

    // --- rules -----------------------------------------------------------

    static JsonNode Paths(IEnumerable<(TextLine Line, string Cells)> written)
    {
        var paths = JsonNode.Object();
        foreach (var (n, (line, text)) in written.Index())
        {
            var cells = StageThing.Cells(line, text);
            // A ring may be written with its first cell again at the end, and that repetition is
            // dropped: 3,4,12,11,3 becomes 3,4,12,11. The test of the count keeps a path of a
            // single cell from ending up empty.
            if (cells.Count > 1 && cells[0] == cells[^1])
                cells.RemoveAt(cells.Count - 1);
            paths[$"path{n}"] = string.Join(',', cells.Select(Text));
        }
        return paths;
    }

    /// <summary>
    /// Gathers where blocks enter the board and what they are. "positions" holds every entry point,
    /// "listed" the keys of those that have their own list from a rule "spawn".
    /// </summary>
    JsonNode Creation()
    {
        var creation = JsonNode.Object();
        var (positions, listed) = (new List<int>(), new List<int>());
        foreach (var line in stage.Rules["spawn"])
        {
            foreach (var cell in Before(line).SelectMany(cells => StageThing.Cells(line, cells)))
            {
                // The point lies above the cell that its blocks enter; those above the top row count down from -1.
                var position = cell < Side ? -cell - 1 : cell - Side;
                // Positions are compared over all lines so far, so a cell may appear once among
                // all the "spawn" rules; a second list would overwrite the first under the same
                // key.
                if (positions.Contains(position))
                    throw line.Mistake("these cells already have a line \"spawn\"");
                positions.Add(position);
                // A key can't carry a minus sign, so negative positions move above 100: cell 2 in
                // the top row has position -3 and key 103. The cell below it has position 2 and
                // key 2.
                var number = position < 0 ? 100 - position : position;
                listed.Add(number);
                // "then" is no thing to look up; it goes into the list as type 0 with state 12,
                // between the things around it.
                AddList(creation, number, Behind(line).Select(word => word == "then" ? (0, 12, 0) : Codes(line, word)));
            }
        }
        // A column that starts further down is filled from there, unless a warp does that.
        var fed = stage
            .Rules["warp"]
            .Where(line => line.Words.Length == 4)
            .Select(line => Cell(line, line.Words[3]))
            .ToHashSet();
        // Finds the first existing cell of each column. A column that begins in the top row or has
        // no cells at all gives a number below Side (FirstOrDefault returns 0 for the latter) and
        // is passed over. One that begins in row 2 of column 3 gets the position 3 + Side, right
        // above that cell, unless a "spawn" line has already taken it.
        for (var column = 0; column < Side; column++)
            if (
                Enumerable
                    .Range(0, Side)
                    .Select(row => column + row * Side)
                    .FirstOrDefault(cell => stage.Cells[cell].Exists)
                    is >= Side
                        and var top
                && !fed.Contains(top)
                && !positions.Contains(top - Side)
            )
                positions.Add(top - Side);

        creation["creationBlockPosition"] = string.Join(',', positions.Select(Text));
        // Positions from "spawn" were added first, so these keys match the beginning of the list
        // above; the filled columns behind them have no key.
        creation["blockIndexByPos"] = string.Join(',', listed.Select(Text));
        // Each line "turn" gives one thing, the first behind the ":". The three strings below are
        // parallel, so the same place in each belongs to the same line.
        var turns = stage
            .Rules["turn"]
            .Select(line => (Turn: line.Whole(1), Codes: Codes(line, Behind(line).First())))
            .ToList();
        creation["creationBlockTurn"] = string.Join(',', turns.Select(turn => Text(turn.Turn)));
        creation["creationBlockType"] = string.Join(',', turns.Select(turn => Text(turn.Codes.Type)));
        creation["creationSpecialType"] = string.Join(',', turns.Select(turn => Text(turn.Codes.State)));
        // All the keys start at -1, and the lines "again" then overwrite the ones they name, so
        // this has to come before them.
        foreach (var key in Returning.Values)
            creation[key] = -1;
        foreach (var line in stage.Rules["again"])
            creation[
                Returning.TryGetValue(line.Word(1), out var key)
                    ? key
                    : throw line.Mistake(
                        $"{line.Word(1)} can't come again{Spelling.Hint(line.Word(1), Returning.Keys)}"
                    )
            ] = line.Whole(2);
        // The values are single numbers, so with several such lines the last one counts.
        foreach (var line in stage.Rules["capsules"])
            (creation["creationCapsuleTerm"], creation["creationCapsuleCount"]) = (line.Whole(1), line.Whole(2));
        return creation;
    }

    JsonNode BlackHoles()
    {
        var lines = stage.Rules["blackhole"].ToList();
        var holes = Object(("isBlackHoleWorking", lines.Count > 0 ? 1 : 0));
        var making = new List<int>();
        // A line without ":" switches the black hole on but makes nothing. It has to be left out
        // here, because Behind throws when there is no ":".
        foreach (var line in lines.Where(line => line.Text.Contains(':')))
        {
            // Only the column of a cell matters: one in column 3 gives Side * Side + 3, whatever
            // its row.
            foreach (var cell in Before(line).SelectMany(cells => StageThing.Cells(line, cells)))
            {
                // Things rise from the row below the board.
                var below = Side * Side + cell % Side;
                making.Add(below);
                AddList(holes, below, Behind(line).Select(word => Codes(line, word)));
            }
        }
        holes["blockMakingPosition"] = string.Join(',', making.Select(Text));
        return holes;
    }

    JsonNode Groups()
    {
        var lines = stage.Rules["group"].ToList();
        var groups = Object(("need_group", lines.Count > 0 ? 1 : 0), ("group_count", lines.Count));
        // Groups are numbered from 0 in the order of their lines, as group0_st and group0_ed,
        // group1_st and so on.
        foreach (var (n, line) in lines.Index())
        {
            if (line.Words is not [_, var from, ">", var to])
                throw line.Mistake("write \"group a1,b1 > a8,b8\"");
            // The commas are split here and each piece is read by itself, so the cells keep the
            // order in which they are written.
            string List(string cells) =>
                string.Join(',', cells.Split(',').SelectMany(cell => StageThing.Cells(line, cell)).Select(Text));
            (groups[$"group{n}_st"], groups[$"group{n}_ed"]) = (List(from), List(to));
        }
        return groups;
    }

    JsonNode King()
    {
        var king = JsonNode.Object();
        foreach (var line in stage.Rules["king"])
        {
            foreach (var word in line.Words.Skip(1))
            {
                if (word.Split('=') is not [var field, var value] || !KingFields.Contains(field))
                    throw line.Mistake($"the king knows {string.Join(", ", KingFields)}, each with =");
                // Each part between commas is read on its own. One that starts with "@" becomes
                // cell numbers, whatever the field; otherwise a field ending in "_type" takes
                // names, so step0_type=tirpo becomes 1. Anything else, such as step0_hp=10,20,
                // stays as written.
                king[field] = string.Join(
                    ',',
                    value
                        .Split(',')
                        .SelectMany(part =>
                            part is ['@', ..] ? StageThing.Cells(line, part[1..]).Select(Text)
                            : field.EndsWith("_type") ? [Text(Thing(line, part).Code)]
                            : [part]
                        )
                );
            }
        }
        return king;
    }

    // --- lists of things that appear one after the other -------------------

    static IEnumerable<string> Before(TextLine line) => line.Words.Skip(1).TakeWhile(word => word != ":");

    /// <summary>
    /// Throws both when the line has no ":" and when nothing follows it, so callers can rely on at
    /// least one word.
    /// </summary>
    static IEnumerable<string> Behind(TextLine line) =>
        line.Words.SkipWhile(word => word != ":").Skip(1) is var words && words.Any()
            ? words
            : throw line.Mistake("write what appears behind a \":\"");

    /// <summary>
    /// Writes four parallel lists under one position. Three things at 103 give pos103_num the value
    /// "0,1,2", and the other lists have their type, state and count in the same order.
    /// </summary>
    static void AddList(JsonNode node, int number, IEnumerable<(int Type, int State, int Count)> things)
    {
        // The things are read from the line as they are asked for; the list keeps that from
        // happening again for each of the four strings.
        var list = things.ToList();
        node[$"pos{number}_num"] = string.Join(',', list.Select((_, at) => Text(at)));
        node[$"pos{number}_type"] = string.Join(',', list.Select(thing => Text(thing.Type)));
        node[$"pos{number}_state"] = string.Join(',', list.Select(thing => Text(thing.State)));
        node[$"pos{number}_count"] = string.Join(',', list.Select(thing => Text(thing.Count)));
    }

    /// <summary>What a floor or gate makes, one thing after another.</summary>
    public static string[] CreationFields(TextLine line)
    {
        // The number behind "=" goes into one of two lists, depending on the type. Block codes
        // stay below 100, so "tirpo=4" has type 1, hp 0 and turn 4, while an obstacle with code 7
        // has type 107 and its number counts as hp. The lists stay equally long because the other
        // one gets a 0.
        var things = Behind(line).Select(word => Codes(line, word)).ToList();
        string List(Func<(int Type, int State, int Count), int> number) =>
            string.Join(',', things.Select(thing => Text(number(thing))));
        return
        [
            $"create_count={things.Count}",
            $"create_block_type={List(static thing => thing.Type)}",
            $"create_block_sptype={List(static thing => thing.State)}",
            $"create_minion_hp={List(static thing => thing.Type > ObstacleCodes ? thing.Count : 0)}",
            $"create_turn_block={List(static thing => thing.Type > ObstacleCodes ? 0 : thing.Count)}",
        ];
    }

    /// <summary>"tirpo", "stripe_h", "wood2" or "hammer=5".</summary>
    static (int Type, int State, int Count) Codes(TextLine line, string word)
    {
        // A word without "=" is all name and has the number 0: "hammer=5" gives "hammer" and 5,
        // "wood2" just "wood2".
        var (name, value) = word.Split('=') is [var before, var behind]
            ? (before, (int)line.Number(behind))
            : (word, 0);
        var thing = Thing(line, name);
        // A block keeps its code and state, so "stripe_h" has state 1. An obstacle is moved up by
        // 100 to set it apart from blocks in the same list, and has no state.
        return thing.Kind.Layer switch
        {
            StageKinds.Layer.Block => (thing.Code, thing.Kind.Special, value),
            StageKinds.Layer.Obstacle => (ObstacleCodes + thing.Code, 0, value),
            _ => throw line.Mistake($"{name} is floor and can't appear"),
        };
    }
}
