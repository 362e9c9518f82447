namespace Zemvora2.Tests;

/// <summary>A stage that is played without a window.</summary>
sealed class PlayedStage : IDisposable
{
    readonly SceneObject _root = new("GameManager");
    readonly List<EGameFlow> _steps = [];

    public PlayedStage(params (string Key, JsonNode Value)[] changes)
    {
        Rand.Game.Seed(1);
        TestStage.Load(changes);
        GameManager.SetOpenParam(new() { PreSceneType = ESceneType.WorldMapScene, WorldType = EWorldType.ISLAND, SeasonId = 1, StageId = 7 });
        Engine = _root.Add<GameManager>().gameEngine;
        Engine.gameFlowController!.StepStarting += _steps.Add;
        Assert.True(App.RunUntil(() => Engine.IS_TOUCHABLE, 5), "Play did not open");
    }

    public GameEngine Engine { get; }

    /// <summary>The colours on the board, a row a line.</summary>
    public string Board => string.Join('\n', Engine.blockBoard!.blocksData.Chunk(EConfig.Screen.HORIZONTAL)
        .Select(row => string.Join(' ', row.Select(block => block is null ? "-" : ((int)block.CharacterType).ToString()))));

    /// <summary>Swaps two cells and plays the turn to its end; gives the steps it took.</summary>
    public string Swap(int source, int destination)
    {
        _steps.Clear();
        Assert.True(Engine.TrySwap(source, destination), $"{source} and {destination} can't be swapped");
        Assert.True(App.RunUntil(() => !Engine.IS_RUNNING || GameEngine.IS_CLEARED, 30), $"The turn did not end; its last steps: {string.Join(' ', _steps.TakeLast(8))}");
        return string.Join(' ', _steps.Select(static step => step.ToString()["FLOW_".Length..]));
    }

    public void Dispose()
    {
        _root.Destroy();
        App.Step();
        GameManager.SetOpenParam(null);
    }
}
