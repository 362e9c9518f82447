using Zemvora2.ClientDatas;

namespace Zemvora2.Tests;

/// <summary>A player in the game beside the real server, as the title leaves them: both on one clock, with ten episodes in each world.</summary>
sealed class StartedGame : IDisposable
{
    const int Stages = 200;

    readonly Online _online = new();

    /// <summary>More tables can be written before the server starts.</summary>
    public StartedGame(Action<Online>? prepare = null)
    {
        Time.Clock.Simulate(new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero));
        foreach (var table in (string[])["stage_s1", "stage_s2"])
            _online.WriteTable(
                table,
                $"[{string.Join(',', Enumerable.Range(1, Stages).Select(stage => $$"""{"id":{{stage}},"stage_id":{{stage}},"star_score":"100,200,300"}"""))}]"
            );
        _online.WriteTable(
            "episode_config",
            """[{"id":1,"season":1,"max_episode":10,"market":"all","max_ver":"9.9.9"},{"id":2,"season":2,"max_episode":10,"market":"all","max_ver":"9.9.9"}]"""
        );
        _online.WriteTable("episode_reward", """[{"id":1,"season":1,"episode_id":1,"star_reward":"2:0:1000"}]""");
        _online.WriteTable(
            "star_level",
            """[{"id":1,"level":1,"exp":10},{"id":2,"level":2,"exp":30},{"id":3,"level":3,"exp":60}]"""
        );
        _online.WriteTable(
            "error_msgs",
            """[{"code":-9999,"msg":"E_LOCAL_TIMEOUT","type":3},{"code":-8888,"msg":"E_DAMAGED_ANSWER","type":3}]"""
        );
        prepare?.Invoke(_online);
        foreach (var scene in (ESceneType[])[ESceneType.TitleScene, ESceneType.WorldMapScene, ESceneType.InGameScene])
            SceneManager.Register(scene.ToString(), static () => { });

        var server = _online.StartServerInMemory();
        Web.InMemory = async (request, cancel) =>
        {
            var api = request.RequestUri!.AbsolutePath.Trim('/');
            Asked.Add(api[..api.LastIndexOf('/')]);
            if (IsAway(Asked[^1]))
                throw new HttpRequestException("The server is away");
            var answer = await server.Send(request, cancel);
            return IsAnswerLost(Asked[^1]) ? throw new HttpRequestException("The answer was lost") : answer;
        };
        Start();
    }

    public List<string> Asked { get; } = [];
    public Func<string, bool> IsAway { get; set; } = static _ => false;
    public Func<string, bool> IsAnswerLost { get; set; } = static _ => false;

    public static Season Island => StageManager.Instance.GetSeason(EWorldType.ISLAND);
    public static ServerModel Model => ServerModel.Instance;

    /// <summary>Starts the game, or starts it again with the files it has.</summary>
    public void Start(Sns.Platform platform = Sns.Platform.STANDALONE)
    {
        Online.ForgetPlayer();
        Asked.Clear();
        Sns.SetPlatform(platform);
        Online.Ask(Sns.Instance!.Login);
        Online.Ask(Sns.Instance.GetFriends);
        RewardManager.Instance.Init();
        Online.LogIn();
        StageManager.Instance.Init();
        FriendshipPointManager.Instance.Init();
        AppFriendManager.Instance.Init();
        Assert.True(
            Online.Ask(done =>
                Server.Instance.batch(
                    done,
                    [
                        Server.Instance.stageExt_info(null, ["1", "2"], isBatch: true),
                        Server.Instance.userflag(null, isBatch: true),
                    ]
                )
            )
        );
        foreach (var world in (EWorldType[])[EWorldType.ISLAND, EWorldType.SPACE])
            Finish(StageManager.Instance.GetSeason(world).UpdateFromServer());
    }

    public static void Finish(System.Collections.IEnumerator sequence)
    {
        var step = StepRunner.Start(sequence);
        Online.Until(() => step.IsDone);
        Assert.Null(step.Error);
    }

    /// <summary>Comes out of a stage of the island, as its end does, and arrives on the map. Alerts on the way are answered.</summary>
    public ESceneType Leave(int stage, int stars, bool isClear = true, bool isUpdate = true)
    {
        var load = SceneManager.LoadAsync(nameof(ESceneType.InGameScene));
        Online.Until(() => load.IsDone);
        var manager = new SceneObject("GameManager").Add<GameManager>();
        IngameExitHelper.Exit(
            manager,
            new(1, stage, (int)(isClear ? EStageClearType.Clear_First : EStageClearType.Defeat), stars * 100, stars),
            isClear,
            isUpdate
        );
        Online.Until(() =>
        {
            (SystemPopupManager.Instance.topPopup ?? PopupManager.Instance.topPopup)?.OnCloseBackButton();
            return SceneManager.Current.Name != nameof(ESceneType.InGameScene);
        });
        return Enum.Parse<ESceneType>(SceneManager.Current.Name);
    }

    /// <summary>Delivers what an earlier run has left, as the map does after the title.</summary>
    public static bool DeliverRest()
    {
        if (InGameSyncHelper.LoadStageClearInfo() is not { } report)
            return false;
        Assert.True(Online.Ask(done => Server.Instance.batch(done, report)));
        InGameSyncHelper.ClearStageClearInfo();
        return true;
    }

    public void Dispose()
    {
        StageManager.Instance.Release();
        AppFriendManager.Instance.Release();
        _online.Dispose();
    }
}
