using GameServer;
using Zemvora2.ClientDatas;
using Zemvora2.FakeGame;
using Zemvora2.Managers;
using Zemvora2.WorldMap;

namespace Zemvora2.Tests;

/// <summary>A guest in the real scenes, with the real server in memory and two episodes of stages in each world.</summary>
public abstract class MapTest : UiTest
{
    const int Stages = 40;

    readonly string _content = Directory.CreateTempSubdirectory("zemvora2-map-").FullName;
    readonly LocalServer _server;

    protected MapTest()
    {
        Time.Clock.Simulate(new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero));
        Directory.CreateDirectory(_content + "/tables");
        foreach (var table in Directory.GetFiles(BuiltContent.Folder + "/tables"))
            File.Copy(table, $"{_content}/tables/{Path.GetFileName(table)}");
        foreach (var table in (string[])["stage_s1", "stage_s2"])
            File.WriteAllText(
                $"{_content}/tables/{table}.json",
                $"[{string.Join(',', Enumerable.Range(1, Stages).Select(stage => $$"""{"id":{{stage}},"stage_id":{{stage}},"star_score":"100,200,300","detail_message":-1}"""))}]"
            );
        _server = Task.Run(() =>
            LocalServer.Start(
                new()
                {
                    ContentFolder = _content,
                    LogError = line => Log.Error("Server: " + line),
                    Port = null,
                    Clock = Time.Clock,
                }
            )
        ).Result;
        Web.InMemory = async (request, cancel) =>
            IsAway ? throw new HttpRequestException("Nobody answers") : await _server.Send(request, cancel);
        GameScenes.Register();
        Finish(GuestStart.Co_Start());
        PlayerPrefsHelper.SetInt("WORLDMAP_SPACE_TUTORIAL", (int)WorldMapTutorial.EStatus.DONE);
        PlayerPrefsHelper.SetInt("POPUP_EPISODE_OPEN2", 1);
    }

    public override void Dispose()
    {
        SceneManager.Register("Empty", static () => { });
        Go(SceneManager.LoadAsync("Empty"));
        Online.ForgetPlayer();
        Web.InMemory = null;
        Assets.CloseAll();
        base.Dispose();
        Task.Run(async () => await _server.DisposeAsync()).Wait();
        Directory.Delete(_content, recursive: true);
    }

    protected bool IsAway { get; set; }

    protected static WorldMapSceneMain Map => WorldMapSceneMain.Instance!;
    protected static Season Island => StageManager.Instance.GetSeason(EWorldType.ISLAND);
    protected static Season Space => StageManager.Instance.GetSeason(EWorldType.SPACE);

    protected static void Finish(System.Collections.IEnumerator sequence)
    {
        var step = StepRunner.Start(sequence);
        Online.Until(() => step.IsDone);
        Assert.Null(step.Error);
    }

    static void Go(SceneLoad load) => Online.Until(() => load.IsDone);

    /// <summary>Comes to the map and stays until it is at rest, or asks something.</summary>
    protected static void Arrive(WorldMapSceneMain.OpenParam from)
    {
        WorldMapSceneMain.SetOpenParam(from);
        Go(SceneManager.LoadAsync(nameof(ESceneType.WorldMapScene)));
        Online.Until(static () => IsAtRest || Popups.topPopup is { TakesInput: true });
    }

    protected static bool IsAtRest =>
        Map is { ScrollView.LockedTouch: false }
        && Popups is { HasNoPopup: true, HasNoLoadedPopup: true }
        && !SimpleLoading.IsActive();

    protected static void Rest() => Online.Until(static () => IsAtRest);

    protected static WorldMapSceneMain.OpenParam From(
        ESceneType scene,
        EWorldType world = EWorldType.ISLAND,
        int stage = 0,
        GameResult? result = null
    ) =>
        new()
        {
            PreSceneType = scene,
            WorldType = world,
            StageId = stage > 0 ? stage : StageManager.Instance.GetSeason(world).CurrentStageId,
            GameResult = result,
        };

    protected static T Next<T>()
        where T : KzmPopup
    {
        Online.Until(static () => Popups.topPopup is T { TakesInput: true });
        return (T)Popups.topPopup!;
    }

    /// <summary>The player stands before that stage, with all before it cleared.</summary>
    protected static void Reach(int stage, EWorldType world = EWorldType.ISLAND)
    {
        var season = (int)world;
        Assert.True(
            Online.Ask(done =>
                Server.Instance.stageExt_info_set(done, season, stage, Season.GetEpisodeId(stage), force: true)
            )
        );
    }

    /// <summary>Clears a stage without playing it, and comes back with the result.</summary>
    protected static void Clear(int stage, int stars = 3, EWorldType world = EWorldType.ISLAND)
    {
        FakeGameSceneMain.SetOpenParam(new((int)world, stage));
        Go(SceneManager.LoadAsync(nameof(ESceneType.FakeGameScene)));
        var fake = SceneManager.FindFirst<FakeGameSceneMain>()!;
        fake.TOG_star[stars - 1].IsOn = false; // a touch on the last star that is to stay
        fake.BTN_Clear.Click();
        Online.Until(static () => KzmSceneManager.Instance.CurrSceneType == ESceneType.WorldMapScene);
    }
}
