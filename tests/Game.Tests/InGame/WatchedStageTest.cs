using Zemvora2.Play;

namespace Zemvora2.Tests;

/// <summary>For tests that play a shipped stage in the real scene, by touches.</summary>
public abstract class WatchedStageTest : GameTest
{
    const int ManyMoves = 90;

    protected static GameManager Manager => SceneManager.FindFirst<GameManager>()!;
    protected static GameEngine Stage => Manager.gameEngine;

    /// <summary>Opens the stage and waits until the player may act.</summary>
    protected static void Open(EWorldType world, int number, params UsingItemInfo[] boosters)
    {
        Assert.True(StageDataManager.it.LoadStageData(number, world));
        GameManager.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.WorldMapScene,
                WorldType = world,
                SeasonId = (int)world,
                StageId = number,
                ItemInfos = boosters,
            }
        );
        Load(ESceneType.InGameScene);
        Until(static () => Stage.IS_TOUCHABLE || Stage.IsTutorialRunning());
    }

    /// <summary>Wins the stage that is opening, with more moves than that takes, and comes to the map.</summary>
    public static void Win()
    {
        PlayOut(ManyMoves);
        Until(static () => Scene == ESceneType.WorldMapScene);
    }

    /// <summary>Plays the stage that is opening as the auto-player does, until it is won or so many moves are used up.</summary>
    public static void PlayOut(int moves)
    {
        Until(static () => SceneManager.FindFirst<GameEngine>() is { IS_TOUCHABLE: true });
        var engine = Stage;
        engine.RunningTutorial?.Quit();
        var player = new AutoPlayer(engine);
        GameInfo.INDEX_REMAIN_TURN = moves;
        while (!engine.IsLastBlivRunning && GameInfo.INDEX_REMAIN_TURN > 0)
        {
            Assert.True(player.ChooseMove() is var (from, to) && engine.TrySwap(from, to));
            Assert.True(App.RunUntil(() => !engine.IS_RUNNING || engine.IsLastBlivRunning || TopPopup is not null, 30));
        }
    }

    protected static Vector2 PlaceOf(int cell) => Camera.Main!.ToFrame(Coordinate.ToPosition(cell));

    protected static void Tap(Vector2 place)
    {
        Input.Down(place);
        App.Step();
        Input.Up(place);
        Pass(0.1);
    }

    protected static void Drag(int from, int to)
    {
        Input.Down(PlaceOf(from));
        App.Step();
        Input.Move(PlaceOf(to));
        App.Step();
        Input.Up(PlaceOf(to));
        App.Step();
    }

    protected static int CountSpecials() =>
        Stage.blockBoard!.blocksData.Count(static block => block is not null && InGameTypeHelper.IsSpecialBliv(block));
}
