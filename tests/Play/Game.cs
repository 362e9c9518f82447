using System.Globalization;
using System.Numerics;
using R3;
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.Play;

readonly record struct StageName(EWorldType World, int Number)
{
    public override string ToString() => $"{World.ToString().ToLowerInvariant()}:{Number}";
}

/// <summary>How one game went; times in seconds of play.</summary>
sealed record PlayedGame(
    StageName Stage,
    int Number,
    bool IsWon,
    int MovesLeft,
    int Turns,
    int Score,
    int Stars,
    int Shuffles,
    double SecondsOfTurns,
    double LongestTurn,
    double Bonus,
    string Failure
)
{
    /// <summary>The failure of a game whose player has had enough.</summary>
    public const string NoMove = "there is no move";

    public string ToLine() =>
        string.Join(
            '\t',
            (int)Stage.World,
            Stage.Number,
            Number,
            IsWon,
            MovesLeft,
            Turns,
            Score,
            Stars,
            Shuffles,
            SecondsOfTurns.ToString(CultureInfo.InvariantCulture),
            LongestTurn.ToString(CultureInfo.InvariantCulture),
            Bonus.ToString(CultureInfo.InvariantCulture),
            Failure
        );

    public static PlayedGame FromLine(string line)
    {
        var parts = line.Split('\t');
        int Whole(int at) => int.Parse(parts[at], CultureInfo.InvariantCulture);
        double Real(int at) => double.Parse(parts[at], CultureInfo.InvariantCulture);
        return new(
            new((EWorldType)Whole(0), Whole(1)),
            Whole(2),
            bool.Parse(parts[3]),
            Whole(4),
            Whole(5),
            Whole(6),
            Whole(7),
            Whole(8),
            Real(9),
            Real(10),
            Real(11),
            parts[12]
        );
    }
}

/// <summary>One game of a stage from its first move to its result, watched for what must never happen.</summary>
sealed class Game : IDisposable
{
    const double MostSecondsOfTurn = 90, // lazers can feed a cascade for most of a minute
        MostSecondsOfBonus = 60,
        MostSecondsWithExtras = 180, // lightning can feed a cascade for long
        MostSecondsToLeave = 2;

    readonly StageName _stage;
    readonly int _number;
    readonly SceneObject _root = new("GameManager");
    readonly IDisposable _listening;
    readonly Extras? _extras;
    readonly EItemSubType? _booster;
    GameResult? _result;
    readonly Queue<EGameFlow> _lastSteps = [];
    HashSet<int> _fedByLastFall = [];

    /// <summary>Obstacles that are no longer on the board but still shown, and since when.</summary>
    Dictionary<Obstacle, double> _leaving = [];
    string _failure = "";
    int _turns,
        _shuffles;
    double _secondsOfTurns,
        _longestTurn,
        _bonus;

    Game(StageName stage, int number, int seed, bool withExtras, EItemSubType? booster)
    {
        (_stage, _number, _booster) = (stage, number, booster);
        StartOptions.Current = StartOptions.Current with { Stage = stage.ToString() }; // there is no map to return to
        Log.Written += OnLog;
        _listening = Broker
            .Receive<GameResult>()
            .Subscribe(result =>
            {
                _result = result;
                _root.Destroy(); // the way back to the map is no part of the game
            });
        var seedOfGame = unchecked(((seed * 31 + (int)stage.World) * 1009 + stage.Number) * 100003 + number);
        Rand.Game.Seed(seedOfGame);
        Rand.Looks.Seed(seedOfGame);
        _extras = withExtras ? new(seedOfGame) : null;
    }

    /// <summary>moves: as many as the stage gives, unless others are asked for.</summary>
    public static PlayedGame Play(
        StageName stage,
        int number,
        int seed,
        int? moves,
        bool atRandom,
        bool withExtras,
        EItemSubType? booster
    ) =>
        Play(
            stage,
            number,
            seed,
            moves,
            () => StageDataManager.it.LoadStageData(stage.Number, stage.World),
            atRandom ? new RandomPlayer(number).ChooseMove : static engine => new AutoPlayer(engine).ChooseMove(),
            withExtras,
            booster
        );

    /// <summary>load selects the stage; choose is asked for every move.</summary>
    public static PlayedGame Play(
        StageName stage,
        int number,
        int seed,
        int? moves,
        Func<bool> load,
        Func<GameEngine, (int From, int To)?> choose,
        bool withExtras = false,
        EItemSubType? booster = null
    )
    {
        using var game = new Game(stage, number, seed, withExtras, booster);
        game.Play(moves, load, choose);
        int Result(GameResult.EKey key) => game._result?.Get(key, 0) ?? 0;
        return new(
            stage,
            number,
            Result(GameResult.EKey.ClearType) == (int)EStageClearType.Clear_First,
            Result(GameResult.EKey.RemainingTurn),
            game._turns,
            Result(GameResult.EKey.Score),
            Result(GameResult.EKey.StarCount),
            game._shuffles,
            game._secondsOfTurns,
            game._longestTurn,
            game._bonus,
            game._failure
        );
    }

    void Play(int? moves, Func<bool> load, Func<GameEngine, (int From, int To)?> choose)
    {
        if (!load())
        {
            Fail("it can't be loaded");
            return;
        }
        if (moves is { } given)
            GameInfo.INDEX_TOTAL_TURN = GameInfo.INDEX_REMAIN_TURN = given;
        GameManager.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.WorldMapScene,
                WorldType = _stage.World,
                SeasonId = (int)_stage.World,
                StageId = _stage.Number,
                ItemInfos = ChosenBoosters(),
            }
        );
        var engine = _root.Add<GameManager>().gameEngine;
        if (!App.RunUntil(() => engine.IS_TOUCHABLE, 10))
        {
            Fail("play did not open");
            return;
        }
        engine.gameFlowController!.StepStarting += step =>
        {
            _shuffles += step == EGameFlow.FLOW_SHUFFLE ? 1 : 0;
            if (_lastSteps.LastOrDefault() == EGameFlow.FLOW_SLIDING_ANIMATION)
                _fedByLastFall = FedCells.Of(engine);
            _lastSteps.Enqueue(step);
            if (_lastSteps.Count > 6)
                _lastSteps.Dequeue();
        };
        while (_result is null && !IsLost(engine) && _failure == "")
        {
            if (_extras?.TryItem(engine) is { } item)
                PlayTurn(engine, item);
            else
                PlayMove(engine, choose(engine));
        }
    }

    List<UsingItemInfo> ChosenBoosters() =>
        _booster is { } booster ? [new() { ItemId = (int)booster }] : _extras?.ChooseBoosters() ?? [];

    void PlayMove(GameEngine engine, (int From, int To)? move)
    {
        var moved = GameInfo.INDEX_MOVED;
        if (move is not var (from, to) || !AutoPlayer.Start(engine, from, to))
        {
            Fail(PlayedGame.NoMove);
            return;
        }
        _turns++;
        PlayTurn(engine, $"turn {_turns}");
        if (from >= 0 && GameInfo.INDEX_MOVED == moved)
            Fail($"the move from {from} to {to}, which the board offers, changes nothing");
    }

    bool IsPlain => _extras is null && _booster is null;

    void PlayTurn(GameEngine engine, string turn)
    {
        var start = Time.Now;
        if (!App.RunUntil(() => IsTurnOver(engine), IsPlain ? MostSecondsOfTurn : MostSecondsWithExtras))
        {
            Fail($"{turn} does not end after {LastSteps}");
            return;
        }
        _secondsOfTurns += Time.Now - start;
        _longestTurn = Math.Max(_longestTurn, Time.Now - start);
        if (engine.IsLastBlivRunning)
            PlayBonus();
        else if (_result is null && !IsLost(engine))
            Check(engine);
    }

    bool IsTurnOver(GameEngine engine)
    {
        if (_extras is not null)
            Extras.CloseAlert();
        var isOpen = engine is { IS_RUNNING: false, IS_TOUCHABLE: true } && !engine.IsItemUsed();
        return isOpen || _result is not null || engine.IsLastBlivRunning || IsLost(engine);
    }

    /// <summary>More turns are not bought.</summary>
    bool IsLost(GameEngine engine) =>
        _lastSteps.LastOrDefault() == EGameFlow.FLOW_END && !engine.gameFlowController!.isMissionComplete;

    void PlayBonus()
    {
        var start = Time.Now;
        if (!App.RunUntil(() => _result is not null, IsPlain ? MostSecondsOfBonus : MostSecondsWithExtras))
            Fail($"the bonus does not end after {LastSteps}");
        _bonus = Time.Now - start;
    }

    /// <summary>Every block stands where the board has it, on one cell only, and no cell is left empty that a block could reach.</summary>
    void Check(GameEngine engine)
    {
        var board = engine.blockBoard!;
        for (var cell = 0; cell < board.blocksData.Length; cell++)
            if (board.blocksData[cell] is { } block && block.Index != cell)
                Fail($"the block of cell {cell} believes to be on {block.Index} after turn {_turns}");
        // Minions act after the fall: a way that they open is taken in the next turn.
        foreach (var cell in FedCells.Of(engine).Intersect(_fedByLastFall))
            if (board.blocksData[cell] is null)
                Fail($"cell {cell} is empty after turn {_turns}");
        CheckNothingIsLost(engine);
        CheckPlaces(engine);
    }

    /// <summary>Everything is seen on its own cell; steam may still be on its way there.</summary>
    void CheckPlaces(GameEngine engine)
    {
        IEnumerable<TileObject> things =
        [
            .. engine.blockBoard!.blocksData.OfType<Block>(),
            .. engine.obstacleLayer.Obstacles.Where(static obstacle => obstacle.Type != EObstacleType.STEAM),
        ];
        foreach (var thing in things)
        {
            var place = thing.Object.WorldPosition2 - engine.Object.WorldPosition2;
            if (thing.Data is MultiIndexObstacleData)
                place -= Coordinate.ToMiddleOfSquare;
            if (Vector2.Distance(place, Coordinate.ToPosition(thing.Index)) > 1)
                Fail($"the {thing.TypeString} of cell {thing.Index} is seen at {place} after turn {_turns}");
        }
    }

    /// <summary>Whatever is shown or acts is on the board as well.</summary>
    void CheckNothingIsLost(GameEngine engine)
    {
        var layer = engine.obstacleLayer;
        var ofHandlers = layer.GetAllObstacleType().SelectMany(kind => layer.GetHandler(kind)!.GetObstacleList());
        foreach (var obstacle in ofHandlers.Except(layer.Obstacles))
            Fail($"the {obstacle.Type} of cell {obstacle.Index} is missing from its layer after turn {_turns}");
        foreach (
            var obstacle in layer.Obstacles.Where(static obstacle => obstacle.IsActive && !obstacle.Object.IsActive)
        )
            Fail($"the {obstacle.Type} of cell {obstacle.Index} is not shown after turn {_turns}");

        // One that is destroyed plays its end, which may outlast the turn, and even the next when that was an item in vain.
        _leaving = engine
            .Object.AllInChildren<Obstacle>()
            .Except(layer.Obstacles)
            .ToDictionary(static obstacle => obstacle, obstacle => _leaving.GetValueOrDefault(obstacle, Time.Now));
        foreach (var (obstacle, since) in _leaving)
            if (Time.Now - since > MostSecondsToLeave)
                Fail($"the {obstacle.Type} of cell {obstacle.Index} has gone, but is still shown after turn {_turns}");

        var shown = engine.blockLayer.AllInChildren<Block>().Where(static block => block.Object.IsActive);
        foreach (var block in shown.Where(block => !engine.blockBoard!.blocksData.Contains(block)))
            Fail($"a block is shown on cell {block.Index}, but is not on the board after turn {_turns}");
    }

    string LastSteps => string.Join(", ", _lastSteps);

    void OnLog(LogLevel level, string text, string place)
    {
        // What follows the result, the way to the map, is not part of the game.
        if (_result is null && level is LogLevel.Exception or LogLevel.Error)
            Fail(text + PlaceIn(place));
        if (text.Contains("[NoMoreMove]", StringComparison.Ordinal))
            Fail("no shuffle gives a move");
    }

    /// <summary>The first line of ours in a stack trace.</summary>
    public static string PlaceIn(string trace) =>
        trace.Split('\n').FirstOrDefault(static line => line.Contains(" at Zemvora2") && line.Contains(":line"))?.Trim()
            is { } line
            ? $" ({line})"
            : "";

    void Fail(string reason)
    {
        if (_failure == "")
            _failure = reason.ReplaceLineEndings(" ").Replace('\t', ' ');
    }

    public void Dispose()
    {
        _root.Destroy();
        App.Step();
        PopupManager.Instance.Clear();
        Log.Written -= OnLog;
        _listening.Dispose();
        GameManager.SetOpenParam(null);
    }
}
