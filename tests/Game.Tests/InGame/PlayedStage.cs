namespace Zemvora2.Tests;

/// <summary>
/// A stage played as in the game, without a window. Its board is written as text: colours 1 to 6, "-" for no cell, rows separated by "/".
/// New blocks enter each column in the colours given for it, over and over.
/// </summary>
sealed class PlayedStage : IDisposable
{
    const int Side = 8;

    /// <summary>With four colours and lightning, a chain of a minute does happen.</summary>
    const int LongestTurnSeconds = 300;

    readonly SceneObject _root = new("GameManager");
    readonly List<EGameFlow> _steps = [];
    readonly IDisposable _listening;

    public PlayedStage(string board, string newBlocks, params (string Key, JsonNode Value)[] changes)
        : this([], board, newBlocks, changes) { }

    public PlayedStage(
        EItemSubType[] boosters,
        string board,
        string newBlocks,
        params (string Key, JsonNode Value)[] changes
    )
    {
        var rows = board
            .Split('/')
            .Select(static row => row.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .ToArray();
        string CodeAt(int cell) =>
            cell / Side < rows.Length && cell % Side < rows[cell / Side].Length ? rows[cell / Side][cell % Side] : "-";
        string Layer(Func<string, string> code) =>
            string.Join(',', Enumerable.Range(0, Side * Side).Select(cell => code(CodeAt(cell))));

        StartOptions.Current = StartOptions.Current with { Stage = "island:7" }; // there is no map to return to
        Rand.Game.Seed(1);
        TestStage.Load([
            ("blockKind", 6),
            ("layer_board", Layer(static code => code == "-" ? "0" : "1")),
            ("layer_block", Layer(static code => code == "-" ? "0" : code)),
            ("blockCreation", Creation(newBlocks.Split(' '))),
            .. changes,
        ]);
        GameManager.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.WorldMapScene,
                WorldType = EWorldType.ISLAND,
                SeasonId = 1,
                StageId = 7,
                ItemInfos = [.. boosters.Select(static item => new UsingItemInfo { ItemId = (int)item })],
            }
        );
        _listening = Broker.Receive<GameResult>().Subscribe(result => Result = result);
        Engine = _root.Add<GameManager>().gameEngine;
        Engine.gameFlowController!.StepStarting += _steps.Add;
        // Before somebody's eyes it waits until they have read the goal.
        if (Camera.Main is null)
            Assert.True(App.RunUntil(() => Engine.IS_TOUCHABLE, 10), "Play did not open");
    }

    public GameEngine Engine { get; }
    public GameResult? Result { get; private set; }

    static JsonNode Creation(string[] columns)
    {
        var creation = TestStage.Object(
            ("creationBlockPosition", string.Join(',', columns.Select(static (_, column) => -column - 1))),
            ("blockIndexByPos", string.Join(',', columns.Select(static (_, column) => 101 + column)))
        );
        foreach (var (column, colours) in columns.Index())
        {
            foreach (var part in (string[])["num", "state", "count"])
                creation[$"pos{101 + column}_{part}"] = string.Join(',', colours.Select(static _ => 0));
            creation[$"pos{101 + column}_type"] = string.Join(',', colours.AsEnumerable());
        }
        return creation;
    }

    bool IsTurnOver()
    {
        (PopupManager.Instance.topPopup as PopupPlusTurnBase)?.Exit(); // more turns are not bought
        return !Engine.IS_RUNNING || Result is not null;
    }

    /// <summary>Swaps two cells and plays until touch is back or the stage is over; gives the steps of the turn, but for those of single kinds.</summary>
    public string Swap(int source, int destination)
    {
        _steps.Clear();
        Assert.True(Engine.TrySwap(source, destination), $"{source} and {destination} can't be swapped");
        Assert.True(
            App.RunUntil(IsTurnOver, LongestTurnSeconds),
            $"The turn did not end; its last steps: {string.Join(' ', _steps.TakeLast(8))}"
        );
        var steps = _steps
            .Where(static step => step is <= EGameFlow.FLOW_OTHER_START or > EGameFlow.FLOW_OTHER_END)
            .ToList();
        return string.Join(
            ' ',
            steps
                .Where((step, i) => i == 0 || steps[i - 1] != step)
                .Select(static step => step.ToString()["FLOW_".Length..])
        );
    }

    /// <summary>Swaps two cells and plays until a step of the turn is about to run; the answer is what was seen then.</summary>
    public T SwapAndLook<T>(int source, int destination, EGameFlow step, Func<T> look)
    {
        List<T> seen = [];
        Engine.gameFlowController!.StepStarting += next =>
        {
            if (next == step && seen.Count == 0)
                seen.Add(look());
        };
        Swap(source, destination);
        return Assert.Single(seen);
    }

    public void Dispose()
    {
        _listening.Dispose();
        _root.Destroy();
        App.Step();
        PopupManager.Instance.Clear();
        SystemPopupManager.Instance.Clear();
        GameManager.SetOpenParam(null);
    }
}
