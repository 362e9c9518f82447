/*
 * Turns the text of one stage into checked settings and an 8 by 8 array of cells, and stops with
 * an exception at the first mistake. The constructor does it all, in an order that matters: lines
 * are grouped and checked, numbers and goal are read, then signs, then the board that uses them.
 * StageWays and the "at" lines next add things through Put, which decides what may share a cell.
 * Complete comes last, because whether a cell gets a block depends on all that was laid there.
 */
using Zemvora2;

namespace ContentBuilder;

/// <summary>A stage as a person draws it: a few words about the goal, and the board.</summary>
public sealed class StageSource
{
    /// <summary>
    /// A cell's index is row * Side + column, both from 0, so c3 is 2 * 8 + 2 = 18 and h8 is 63.
    /// StageThing.Cells and StageWays count in the same way.
    /// </summary>
    public const int Side = 8;

    /// <summary>What lies in one cell.</summary>
    public sealed class Cell
    {
        /// <summary>
        /// Only the text "-" on the board clears this. Put then refuses to lay anything here, and
        /// Complete passes the cell by.
        /// </summary>
        public bool Exists = true;
        public StageThing? Block,
            Floor,
            Obstacle;

        /// <summary>What a box or lock holds besides a block.</summary>
        public StageThing? Held;

        /// <summary>Floor that appears when the one above is gone.</summary>
        public StageThing? Hidden;
    }

    /// <summary>
    /// The first words a line without indentation may have; anything else stops the reading. A new
    /// kind of rule has to be added here before it can be found in Rules.
    /// </summary>
    static readonly string[] Statements =
    [
        "stage",
        "moves",
        "colours",
        "goal",
        "stars",
        "board",
        "key",
        "at",
        "hidden",
        "keep",
        "spawn",
        "unfed",
        "turn",
        "again",
        "capsules",
        "warp",
        "exit",
        "protector",
        "path",
        "turtle",
        "maker",
        "ice_creator",
        "group",
        "blackhole",
        "king",
        "recommend",
        "tip",
        "disable",
        "star3",
        "qep",
        "lightning",
    ];

    /// <summary>
    /// Must be filled before the board is read. Cells using a sign share its things, so a change
    /// for one cell has to be made on a copy.
    /// </summary>
    readonly Dictionary<char, StageThing[]> _key = [];

    public string File { get; }
    public TextLine Head { get; }
    public int World { get; }
    public int Number { get; }
    public int Moves { get; }
    public int Colours { get; }
    /// <summary>
    /// Set by ReadGoal together with GoalCount and SubGoals; SubGoals stays empty unless the goal
    /// counts blocks.
    /// </summary>
    public EMainGoalType Goal { get; private set; }
    public int GoalCount { get; private set; }
    public List<(ESubGoalType Kind, int Count)> SubGoals { get; } = [];
    public int[] Stars { get; }
    public Cell[] Cells { get; } = new Cell[Side * Side];

    /// <summary>All lines that say more than a board can show, by their first word.</summary>
    public ILookup<string, TextLine> Rules { get; }

    public StageSource(string file)
    {
        File = file;
        var blocks = new List<(TextLine Head, List<TextLine> Body)>();
        foreach (var line in TextLine.Read(file))
        {
            // An indented line belongs to the last line before it that is not indented, so one at
            // the very top has no owner.
            if (!line.IsIndented)
                blocks.Add((line, []));
            else if (blocks.Count == 0)
                throw line.Mistake("the file starts with a line that is not indented");
            else
                blocks[^1].Body.Add(line);
        }
        foreach (var (head, body) in blocks)
        {
            var word = head.Words[0];
            if (!Statements.Contains(word))
                throw head.Mistake($"a stage knows no {word}{Spelling.Hint(word, Statements)}");
            // Only board and key are read with their bodies. Below any other word an indented line
            // would be dropped unseen, so it is refused.
            if (body.Count > 0 && word is not ("board" or "key"))
                throw body[0].Mistake($"nothing stands below {word}");
        }
        // Has to stand before the first call of Only, which looks its lines up here. Bodies are
        // left out and stay in blocks.
        Rules = blocks.ToLookup(block => block.Head.Words[0], block => block.Head);

        Head = Only("stage");
        World = Head.Word(1) switch
        {
            "island" => 1,
            "space" => 2,
            var other => throw Head.Mistake($"{other} is no world; there are island and space"),
        };
        Number = Head.Whole(2);
        Moves = Only("moves").Whole(1);
        if (Moves < 1)
            throw Only("moves").Mistake("a stage needs moves");
        Colours = Only("colours").Whole(1);
        if (Colours is < 3 or > 6)
            throw Only("colours").Mistake("a stage has 3 to 6 colours");
        // Takes words 1 to 3 of the line. The scores must rise strictly: 100 200 300 passes, 100
        // 100 300 does not.
        Stars = [.. Enumerable.Range(1, 3).Select(Only("stars").Whole)];
        if (Stars[0] < 1 || Stars[1] <= Stars[0] || Stars[2] <= Stars[1])
            throw Only("stars").Mistake("the three scores must rise");
        ReadGoal(Only("goal"));

        // There may be several key blocks; their lines are read as one list, and a sign explained
        // twice keeps its last meaning.
        foreach (var line in blocks.Where(block => block.Head.Words[0] == "key").SelectMany(block => block.Body))
        {
            // These characters already mean something in a cell: "-" is no cell, "." and "_" begin
            // the block, and digits are colours or levels.
            if (line.Words[0].Length != 1 || line.Words[0][0] is '.' or '-' or '_' || char.IsDigit(line.Words[0][0]))
                throw line.Mistake($"{line.Words[0]} can't be a sign: take one letter or mark");
            // Splits the words at each "+", so "x jail + wood2" makes x stand for two things, laid
            // in that order. A sign with nothing behind it leaves one empty list, which
            // StageThing.Read refuses.
            _key[line.Words[0][0]] =
            [
                .. line.Words[1..]
                    .Aggregate(
                        new List<List<string>> { new() },
                        (things, word) =>
                        {
                            if (word == "+")
                                things.Add([]);
                            else
                                things[^1].Add(word);
                            return things;
                        }
                    )
                    .Select(words => StageThing.Read(line, words)),
            ];
        }
        // Find gives a null body when there is no board, but Only throws on the next line before
        // that body is used.
        var board = blocks.Find(block => block.Head.Words[0] == "board");
        ReadBoard(Only("board"), board.Body);
        // The board must be read by now, since it creates the cells these lines write to. The
        // index of the path line, from 0, becomes the priority of its gates.
        foreach (var (number, line) in Rules["path"].Index())
            StageWays.LayPath(this, line, number);
        foreach (var line in Rules["turtle"])
            StageWays.LayTurtle(this, line);
        foreach (var line in Rules["maker"])
            StageWays.LayMaker(this, line);
        foreach (var line in Rules["at"])
            Place(line);
        // Hidden floor is set directly and not through Put, so it can lie below a floor that is
        // already there. A later line replaces an earlier one for the same cell.
        foreach (var line in Rules["hidden"])
        foreach (var cell in StageThing.Cells(line, line.Word(1)))
            Cells[cell].Hidden = StageThing.Read(line, line.Words[2..]);
        Complete(board.Body);
    }

    TextLine Only(string word)
    {
        var lines = Rules[word].ToList();
        return lines.Count switch
        {
            1 => lines[0],
            0 => throw new MistakeException(File, 1, $"the line \"{word}\" is missing"),
            _ => throw lines[1].Mistake($"there are two lines \"{word}\""),
        };
    }

    // --- goal ------------------------------------------------------------

    /// <summary>Goals that nothing in the game can reach.</summary>
    public static readonly HashSet<EMainGoalType> Unreachable =
    [
        EMainGoalType.GOAL_NONE,
        EMainGoalType.GOAL_SHEEP,
        EMainGoalType.GOAL_INCREASE_ICE,
        EMainGoalType.GOAL_MOLE,
        EMainGoalType.GOAL_TOTAL,
    ];

    void ReadGoal(TextLine line)
    {
        // The words a stage may use come from the enum: GOAL_STEEL_BLOCK is written steel_block. A
        // new enum value is thus accepted at once unless it is listed in Unreachable.
        var goals = Enum.GetValues<EMainGoalType>()
            .Except(Unreachable)
            .ToDictionary(goal => goal.ToString()["GOAL_".Length..].ToLowerInvariant());
        if (!goals.TryGetValue(line.Word(1), out var goal))
            throw line.Mistake($"{line.Word(1)} is no goal{Spelling.Hint(line.Word(1), goals.Keys)}");
        Goal = goal;
        if (goal is not (EMainGoalType.GOAL_BLOCK or EMainGoalType.GOAL_STEEL_BLOCK))
        {
            // The number may be left out for these goals, and the count is then 0.
            GoalCount = line.Words.Length > 2 ? line.Whole(2) : 0;
            return;
        }
        var kinds = Enum.GetValues<ESubGoalType>()
            .Where(kind => kind != ESubGoalType.SUB_GOAL_NONE && !kind.ToString().Contains("STEEL_NORMAL"))
            .ToDictionary(kind => kind.ToString()["SUB_GOAL_".Length..].ToLowerInvariant());
        // Words come in pairs from index 2 on: a kind, then its number.
        for (var i = 2; i < line.Words.Length; i += 2)
        {
            if (!kinds.TryGetValue(line.Words[i], out var kind))
                throw line.Mistake($"{line.Words[i]} can't be counted{Spelling.Hint(line.Words[i], kinds.Keys)}");
            SubGoals.Add((kind, line.Whole(i + 1)));
        }
        if (SubGoals.Count is 0 or > 3 || SubGoals.Any(sub => sub.Count < 1))
            throw line.Mistake("write one to three kinds, each with its number: goal block tirpo 20 ketrab 15");
        // For block goals the count is the sum of the parts: tirpo 20 and ketrab 15 give 35.
        GoalCount = SubGoals.Sum(sub => sub.Count);
    }

    // --- board -----------------------------------------------------------

    void ReadBoard(TextLine head, List<TextLine> rows)
    {
        if (rows.Count != Side)
            throw head.Mistake($"the board has {rows.Count} rows instead of {Side}");
        for (var row = 0; row < Side; row++)
        {
            if (rows[row].Words.Length != Side)
                throw rows[row].Mistake($"the row has {rows[row].Words.Length} cells instead of {Side}");
            // Words go from left to right and rows from top to bottom, so the fifth word of the
            // third row fills index 20, which is e3.
            for (var column = 0; column < Side; column++)
                Cells[row * Side + column] = ReadCell(rows[row], rows[row].Words[column]);
        }
    }

    /// <summary>First the block, if it is to be said: "." any colour, 1 to 6 a colour, then maybe h, v or c for a stripe or circle; "_" none. Then signs, each maybe with a level.</summary>
    Cell ReadCell(TextLine line, string text)
    {
        var cell = new Cell();
        // Only a lone "-" means no cell; nothing can be combined with it.
        if (text == "-")
        {
            cell.Exists = false;
            return cell;
        }
        var at = 0;
        // The block part is optional and can only come first. In "3hx2" it is "3h", a stripe_h of
        // colour 3, and x with level 2 follows. A text that starts with a sign leaves Block empty
        // for Complete.
        if (text[0] is '.' or '_' || char.IsDigit(text[0]))
        {
            var name = text[0] switch
            {
                '.' => "any",
                '_' => "none",
                >= '1' and <= '6' => StageKinds.Toys[text[0] - '0'],
                _ => throw line.Mistake($"{text[0]} in \"{text}\" is no colour"),
            };
            // An h, v or c right behind the first character is taken as a state, so a sign with
            // one of these letters can't stand directly there.
            var state =
                text.Length > 1
                    ? text[1] switch
                    {
                        'h' => "stripe_h",
                        'v' => "stripe_v",
                        'c' => "circle",
                        _ => null,
                    }
                    : null;
            // What stands on the cell may take the place of a block that is just any.
            if (text != ".")
                cell.Block = state is null
                    ? StageThing.Read(line, [name])
                    : StageThing.Read(line, [state, $"colour={(text[0] == '.' ? 0 : text[0] - '0')}"]);
            // Skips what the block part used up: one character, or two with a state. Any other
            // second character is left for the loop below as a sign.
            at = state is null ? 1 : 2;
        }
        while (at < text.Length)
        {
            var sign = text[at++];
            // A level is a single digit; a second digit would be looked up as a sign.
            var level = at < text.Length && char.IsDigit(text[at]) ? text[at++].ToString() : "";
            // The stage's own signs win over the built-in ones. A built-in sign gets its level as
            // part of the name, so "2" behind a sign for wood reads "wood2".
            StageThing[] things =
                _key.TryGetValue(sign, out var own) ? own
                : StageKinds.Signs.TryGetValue(sign, out var name) ? [StageThing.Read(line, [name + level])]
                : throw line.Mistake($"the sign {sign} in \"{text}\" is not explained; add it below \"key\"");
            // The level goes to each thing the sign stands for. "with" makes copies, so the entry
            // in _key keeps its own level for other cells.
            if (level != "" && _key.ContainsKey(sign))
                things =
                [
                    .. things.Select(thing => thing with { Level = int.Parse(level, CultureInfo.InvariantCulture) }),
                ];
            foreach (var thing in things)
                Put(line, cell, thing);
        }
        return cell;
    }

    /// <summary>"at c3 e3-e5 steam_machine direction=1": the same thing in some cells.</summary>
    void Place(TextLine line)
    {
        // A word counts as cells when its second character is a digit: c3 and e3-e5 do,
        // steam_machine does not. The first other word begins the thing.
        var cells = line.Words.Skip(1).TakeWhile(word => word.Length >= 2 && char.IsDigit(word[1])).ToList();
        if (cells.Count == 0)
            throw line.Mistake("write cells and then what lies there: at c3 jail");
        var thing = StageThing.Read(line, line.Words[(1 + cells.Count)..]);
        foreach (var cell in cells.SelectMany(cell => StageThing.Cells(line, cell)))
        {
            if (!StageKinds.Has(thing.Kind, EObstacleTrait.Large))
            {
                // Done for each cell separately, because the direction of a roller depends on
                // where it stands.
                Put(line, Cells[cell], StageWays.FacingItsCarpet(thing, cell));
                continue;
            }
            // The named cell is the upper left of four. Without this check, the right neighbour of
            // h1 (7) would be 8, which is a2 in the next row.
            if (cell % Side == Side - 1 || cell / Side == Side - 1)
                throw line.Mistake($"{thing.Kind.Name} needs two cells in each direction");
            // All four cells get the same object: for c3 these are 18, 19, 26 and 27.
            foreach (var covered in new[] { cell, cell + 1, cell + Side, cell + Side + 1 })
                Put(line, Cells[covered], thing);
        }
    }

    /// <summary>
    /// The one place that decides what may share a cell, used for the board, "at" lines and ways
    /// alike. The order of calls counts, since the outcome depends on what already lies there.
    /// </summary>
    public static void Put(TextLine line, Cell cell, StageThing thing)
    {
        if (!cell.Exists)
            throw line.Mistake($"{thing.Kind.Name} can't lie where there is no cell");
        switch (thing.Kind.Layer)
        {
            // A later block silently replaces the earlier one, so an "at" line can change what the
            // board says.
            case StageKinds.Layer.Block:
                cell.Block = thing;
                break;
            case StageKinds.Layer.Floor:
                cell.Floor = cell.Floor is null
                    ? thing
                    : throw line.Mistake($"a cell can't be {cell.Floor.Kind.Name} and {thing.Kind.Name}");
                break;
            default:
                // The first obstacle takes the cell. A second fits only inside one with the trait
                // HoldsObstacle, so the holder has to be laid first; a third is refused.
                if (cell.Obstacle is null)
                    cell.Obstacle = thing;
                else if (StageKinds.Has(cell.Obstacle.Kind, EObstacleTrait.HoldsObstacle) && cell.Held is null)
                    cell.Held = thing;
                else
                    throw line.Mistake($"{cell.Obstacle.Kind.Name} leaves no room for {thing.Kind.Name}");
                break;
        }
    }

    /// <summary>Cells that say nothing of a block have one, unless an obstacle stands in its place.</summary>
    void Complete(List<TextLine> rows)
    {
        foreach (var (at, cell) in Cells.Index())
        {
            if (!cell.Exists)
                continue;
            // The innermost thing decides whether a block fits, so what is held comes before its
            // holder.
            var stands = cell.Held ?? cell.Obstacle;
            var hasRoom = stands is null || StageKinds.HoldsBlock(stands.Kind);
            // An empty Block becomes "any" where there is room and "none" where not. An "any"
            // already set, as by ".x", also gives way to an obstacle without room, while a named
            // colour stays.
            if (cell.Block is null || !hasRoom && cell.Block.Kind.Name == "any")
                cell.Block = StageThing.Read(Head, [hasRoom ? "any" : "none"]);
            if (SortOf(at) == 0)
                continue;
            // Looks only left and up, so a line is reported at its third cell: a1 to c1 at c1. The
            // limits keep the look from leaving the board or running into the row above, as a2 (8)
            // follows h1 (7).
            if (
                at % Side >= 2 && SortOf(at - 1) == SortOf(at) && SortOf(at - 2) == SortOf(at)
                || at >= 2 * Side && SortOf(at - Side) == SortOf(at) && SortOf(at - 2 * Side) == SortOf(at)
            )
                throw rows[at / Side]
                    .Mistake(
                        $"three toys of one colour already stand in line at {(char)('a' + at % Side)}{at / Side + 1}"
                    );
        }
    }

    /// <summary>Blocks of the same sort match: toys and whatever else comes in their colours, gemstones and ships of one level. 0: it depends on chance, or matches nothing.</summary>
    int SortOf(int cell) =>
        Cells[cell] is not { Exists: true, Block: { } block }
            ? 0
            : block.Kind.Name switch
            {
                "gemstone" or "spaceship" => block.Level < block.Kind.Levels ? StageKinds.Toys.Length + block.Level : 0,
                _ => block.Code is >= 1 and <= 6 ? block.Code : 0,
            };
}
