using System.Text;
using Engine;
using Zemvora2.InGame;

namespace Zemvora2.Tests;

/// <summary>
/// A stage whose board is written as text, one row a line: 1 to 3 blocks of that colour, "." a block that matches nothing, "-" no cell,
/// "1h" "1v" "1o" a stripe along the row or column and a circle, "*" a random block, "#" steel, "e" energy, "q" a qep block, "f" a fire cracker, "M" a magnet, "B" a borteki,
/// "g1" a gem stone and "s1" a space ship of that level, "m2" a meteorite that bears so many hits, "#1" "#1v" "#1o" steel of that colour, "t1" a block with
/// as many moves as one has for which the stage names no number, and "b1" a billiard ball.
/// </summary>
sealed class TestBoard : IDisposable
{
    readonly GameEngine _engine;
    readonly string[][] _rows;
    readonly List<string> _errors = [],
        _sounds = [];

    /// <summary>With keepsFill only the shape counts and the blocks are those that the stage starts with.</summary>
    public TestBoard(string text, bool keepsFill = false, params (string Key, JsonNode Value)[] changes)
    {
        _rows =
        [
            .. text.Split('\n', '/')
                .Select(static row => row.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                .Where(static row => row.Length > 0),
        ];
        Side = Math.Max(8, _rows.Max(static row => row.Length));
        if (Pointer.IsDown) // another test left its finger on the screen
        {
            Input.Clear();
            App.Step();
        }
        Log.Written += OnLog;
        Rand.Game.Seed(1);
        TestStage.Load([
            ("blockKind", 6),
            ("limit", 1000),
            ("boardSize", Side),
            ("layer_board", Layer(cell => SymbolAt(cell) == "-" ? 0 : 1)),
            ("layer_block", Layer(static _ => 0)),
            ("layer_block_special", Layer(static _ => 0)),
            ("layer_block_item", Layer(static _ => 0)),
            .. changes,
        ]);
        _engine = new SceneObject("GameEngine").Add<GameEngine>();
        _engine.SetGame(
            new()
            {
                PreSceneType = ESceneType.WorldMapScene,
                WorldType = EWorldType.ISLAND,
                StageId = 7,
            }
        );
        for (var cell = 0; cell < Side * Side && !keepsFill; cell++)
        {
            Board.RemoveBlock(cell, isCheckMission: false);
            if (BlockOf(SymbolAt(cell), cell) is { } record)
                Board.SetBlock(cell, Board.CreateSingleBlock(record));
        }
        _engine.IS_TOUCHABLE = true;
    }

    string Layer(Func<int, int> code) => string.Join(',', Enumerable.Range(0, Side * Side).Select(code));

    /// <summary>Cells in a row and in a column.</summary>
    public int Side { get; }
    public GameEngine Engine => _engine;
    public BlockBoard Board => _engine.blockBoard!;

    /// <summary>The board's sounds, in the order in which they were asked for. Without content there are none, which the log is told.</summary>
    public string Sounds => string.Join(' ', _sounds);

    /// <summary>Cells beyond the text don't exist.</summary>
    string SymbolAt(int cell) =>
        cell / Side < _rows.Length && cell % Side < _rows[cell / Side].Length ? _rows[cell / Side][cell % Side] : "-";

    BlockData? BlockOf(string symbol, int cell)
    {
        var colour = char.IsDigit(symbol[0]) ? (ECharacterType)(symbol[0] - '0') : ECharacterType.NONE;
        // Three colours in turn, shifted from row to row, never make a line.
        var filler = (ECharacterType)(4 + (cell % Side + 2 * (cell / Side)) % 3);
        return symbol switch
        {
            "-" or "_" => null,
            "." => new(cell, EBlockType.NORMAL, filler),
            "*" => new(cell, EBlockType.SPECIAL_BLIV_RANDOM, ECharacterType.NONE),
            "#" => new(cell, EBlockType.STEEL_BLOCK_NORMAL, ECharacterType.SOLPA),
            "e" => new(cell, EBlockType.TRIGGER_ENERGY, ECharacterType.NONE),
            "f" => new(cell, EBlockType.PASSIVE_FIRE_CRACKER, filler),
            "M" => new(cell, EBlockType.MAGNETIC_FIELD, ECharacterType.NONE),
            "B" => new(cell, EBlockType.BORTEKI, ECharacterType.NONE),
            "q" => new(cell, EBlockType.NORMAL, ECharacterType.QEP),
            ['g', var level] => new(cell, EBlockType.MATCHABLE_GEMSTONE, ECharacterType.NONE, level - '1'),
            ['s', var level] => new(cell, EBlockType.MATCHABLE_SPACESHIP, ECharacterType.NONE, level - '1'),
            ['m', var hits] => new(cell, EBlockType.METEOLITE, ECharacterType.NONE, hits - '0'),
            ['t', var of] => new(cell, EBlockType.ADD_TURN, (ECharacterType)(of - '0')),
            ['b', var of] => new(cell, EBlockType.BILLIARD_BALL, (ECharacterType)(of - '0')),
            ['#', var of] => new(cell, EBlockType.STEEL_BLOCK_NORMAL, (ECharacterType)(of - '0')),
            ['#', var of, var way] => new(
                cell,
                way == 'o' ? EBlockType.STEEL_BLOCK_CIRCLE
                    : way == 'h' ? EBlockType.STEEL_BLOCK_STRIPE_H
                    : EBlockType.STEEL_BLOCK_STRIPE_V,
                (ECharacterType)(of - '0')
            ),
            _ when symbol.EndsWith('h') => new(cell, EBlockType.SPECIAL_BLIV_STRIPE_H, colour),
            _ when symbol.EndsWith('v') => new(cell, EBlockType.SPECIAL_BLIV_STRIPE_V, colour),
            _ when symbol.EndsWith('o') => new(cell, EBlockType.SPECIAL_BLIV_CIRCLE, colour),
            _ => new(cell, EBlockType.NORMAL, colour),
        };
    }

    static string SymbolOf(Block? block) =>
        block switch
        {
            null => "_",
            { Type: EBlockType.SPECIAL_BLIV_RANDOM } => "*",
            { Type: EBlockType.TRIGGER_ENERGY } => "e",
            _ when InGameTypeHelper.IsSteelBlock(block) => "#",
            { Type: EBlockType.PASSIVE_FIRE_CRACKER } => "f",
            { Type: EBlockType.MAGNETIC_FIELD } => "M",
            { Type: EBlockType.MATCHABLE_GEMSTONE } => $"g{block.ConditionValue}",
            { Type: EBlockType.MATCHABLE_SPACESHIP } => $"s{block.ConditionValue}",
            { Type: EBlockType.METEOLITE } => $"m{block.ConditionValue}",
            { CharacterType: ECharacterType.QEP } => "q",
            { CharacterType: >= ECharacterType.KETRAB } => ".",
            _ => $"{(int)block.CharacterType}"
                + block.Type switch
                {
                    EBlockType.SPECIAL_BLIV_STRIPE_H => "h",
                    EBlockType.SPECIAL_BLIV_STRIPE_V => "v",
                    EBlockType.SPECIAL_BLIV_CIRCLE => "o",
                    _ => "",
                },
        };

    /// <summary>The board as text; "_" is an empty cell.</summary>
    public override string ToString()
    {
        var text = new StringBuilder();
        for (var row = 0; row < _rows.Length; row++)
            text.Append(row == 0 ? "" : " / ")
                .AppendJoin(
                    ' ',
                    _rows[row]
                        .Select(
                            (symbol, column) => symbol == "-" ? "-" : SymbolOf(Board.blocksData[row * Side + column])
                        )
                );
        return text.ToString();
    }

    /// <summary>Plays until a step of the turn is about to run; the board as it is then.</summary>
    public string PlayUntil(EGameFlow step)
    {
        string? text = null;
        _engine.gameFlowController!.StepStarting += next =>
        {
            if (next == step)
                text ??= ToString();
        };
        return App.RunUntil(() => text is not null, 30)
            ? text!
            : throw new TimeoutException($"The turn never came to {step}: {this}\n{string.Join('\n', _errors)}");
    }

    /// <summary>Swaps two cells, written "column,row>column,row", and plays until a step: by default until the blocks have fallen and before new ones come.</summary>
    public string Swap(string move, EGameFlow until = EGameFlow.FLOW_MAKE_NEW_BLOCK)
    {
        var cells = move.Split('>')
            .Select(static cell => cell.Split(','))
            .Select(cell => int.Parse(cell[0]) + int.Parse(cell[1]) * Side)
            .ToArray();
        if (!_engine.TrySwap(cells[0], cells[1]))
            throw new InvalidOperationException($"{move} can't be swapped");
        return PlayUntil(until);
    }

    /// <summary>The player spends an item on a cell; plays to the end of the turn that it sets off.</summary>
    public void UseItem(int cell, EItemSubType item)
    {
        var isOver = false;
        _engine.gameFlowController!.StepStarting += step => isOver |= step == EGameFlow.FLOW_COMPLETE;
        _engine.ActiveItemController!.UseItem(cell, item);
        Assert.True(App.RunUntil(() => isOver && !_engine.IS_RUNNING, 30));
    }

    /// <summary>The step of one kind of obstacle in a turn of its own, without anything that follows it. Who watches looks at every frame.</summary>
    public void Act(EObstacleType kind, Action? watch = null)
    {
        var isOver = false;
        _engine.obstacleLayer.ResetHandler();
        _engine.obstacleLayer.GetHandler(kind)!.StartFlow(_ => isOver = true, inForceStart: false);
        Assert.True(App.RunUntil(IsOver, 10));

        bool IsOver()
        {
            watch?.Invoke();
            return isOver;
        }
    }

    void OnLog(LogLevel level, string text, string place)
    {
        if (level is LogLevel.Error or LogLevel.Exception)
            _errors.Add($"{text} {place}");
        if (text.EndsWith("of group [ingame]"))
            _sounds.Add(text.Split('[', ']')[^4]);
    }

    public void Dispose()
    {
        Log.Written -= OnLog;
        _engine.Object.Destroy();
        App.Step();
    }
}
