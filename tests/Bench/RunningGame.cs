using Engine;
using GameServer;
using KzmPopupManager;
using Zemvora2;
using Zemvora2.Managers;
using Zemvora2.Play;
using Zemvora2.WorldMap;

namespace Bench;

/// <summary>The whole program on a simulated clock, with the real server in memory and every event on.</summary>
sealed class RunningGame : IDisposable
{
    const int Stage = 30;
    const double Patience = 120;

    public static readonly TimeSpan HeartComesBack = TimeSpan.FromMinutes(30);

    readonly TempFolder _folder = new();

    /// <summary>The main screens of the two contests of the stages, and of the seven side games.</summary>
    public static Type[] EventScreens { get; } =
    [
        typeof(PopupRunningMain),
        typeof(PopupBlivBlivMain),
        typeof(PopupFishingEventMain),
        typeof(PopupBakeryEventMain),
        typeof(PopupWonderlandMain),
        typeof(PopupCandyFactoryMain),
        typeof(PopupGachaEventMain),
        typeof(PopupSpinBoardMain),
        typeof(PopupRoulette),
    ];

    public RunningGame()
    {
        Time.Clock.Simulate(new(2026, 1, 5, 9, 0, 0, TimeSpan.Zero));
        Device.UseFolder(_folder.Path);
        Device.Language = "Korean"; // on every machine
        Links.Mirror(BuiltContent.Folder + "/cdn", _folder.Path); // as if they had been downloaded
        Log.Written += static (level, text, _) =>
        {
            if (level is LogLevel.Error or LogLevel.Exception)
                Console.Error.WriteLine($"Logged error: {text}");
        };
        var options = new ServerOptions
        {
            ContentFolder = BuiltContent.Folder,
            Port = null,
            PeopleFile = TestUser.FilePath,
            Clock = Time.Clock,
            Luck = new(1),
            AllowsSkipping = true,
            HoldsAllEvents = true,
        };
        Web.InMemory = LocalServer.Start(options).Result.Send;
        GameScenes.Register();
        App.Start();
        Corvialta.KzmBuildSettings.Use(JsonNode.Parse("""{"deploy": 3, "serviceGoogleVersion": "1.0.0"}"""));
        UserConfig.Instance.Init();
    }

    /// <summary>A player of the platform, who has come far enough for every event, stands on the map.</summary>
    public void Start()
    {
        SceneManager.LoadAsync(nameof(ESceneType.TitleScene));
        AnswerTitle();
        Reach(EWorldType.ISLAND, Stage);
        GoToTitle(); // what a stage unlocks is set up there
        EnterMap();
    }

    /// <summary>The player stands before that stage.</summary>
    public void Reach(EWorldType world, int stage)
    {
        var reached = new Reply();
        var episode = Zemvora2.ClientDatas.Season.GetEpisodeId(stage);
        Server.Instance.stageExt_info_set(reached.Take, (int)world, stage, episode, force: true);
        Until(() => reached.IsDone);
    }

    public void GoToTitle()
    {
        var before = Autopilot.Title;
        AppManager.GotoTitleScene(isLogout: false);
        Until(() => Autopilot.Title != before);
        AnswerTitle();
    }

    public void EnterMap()
    {
        Autopilot.SkipGuide();
        Autopilot.Title!.BTN_btnIsland.Click();
        SkipToRest();
    }

    /// <summary>Opens a screen over the map, and closes what it greets the player with.</summary>
    public void Open(Type screen)
    {
        PopupGallery.Show(screen);
        for (var greeting = 0; greeting < 3; greeting++)
        {
            Until(() => Autopilot.TopPopup is { TakesInput: true } top && top.GetType() == screen, SkipOthers);
            Pass(3);
        }

        void SkipOthers()
        {
            if (Autopilot.TopPopup?.GetType() != screen)
                Autopilot.SkipPopup();
        }
    }

    /// <summary>Starts a stage, usually the next, by its popup, and goes on until it takes a move.</summary>
    public GameEngine EnterStage(Zemvora2.ClientDatas.Stage? chosen = null)
    {
        if (chosen is null)
            WorldMapSceneMain.Instance!.ShowCurrentStageReadyPopup();
        else
            WorldMapSceneMain.Instance!.ShowStageReadyPopup(chosen);
        Opened<PopupStageReady>().BTN_Start.Click();
        Until(static () => SceneManager.FindFirst<GameEngine>() is not null);
        var stage = SceneManager.FindFirst<GameEngine>()!;
        Until(() => stage.IS_TOUCHABLE || stage.RunningTutorial is not null, Autopilot.SkipPopup);
        stage.RunningTutorial?.Quit();
        Pass(3);
        return stage;
    }

    public void GiveUpStage()
    {
        static Button? Pause() =>
            Autopilot.InFront<Button>().FirstOrDefault(static button => button.Name == "BTN_btnPause");
        Until(static () => Pause() is not null); // a shuffle's popup may still be closing
        Pause()!.Click();
        Opened<PopupGamePause>().BTN_btnExit.Click();
        Opened<PopupGameExit>().BTN_btnExit.Click();
        SkipToRest();
    }

    public void SkipToRest() => Until(static () => Autopilot.IsMapAtRest, Autopilot.SkipPopup);

    public void Pass(double seconds) => App.RunUntil(static () => false, seconds);

    public void Until(Func<bool> condition, Action? meanwhile = null)
    {
        for (var frame = 0; !condition(); frame++)
        {
            if (frame > Patience * Time.FramesPerSecond)
                throw new TimeoutException($"The game does not get on. {Autopilot.Describe()}");
            meanwhile?.Invoke();
            App.Step();
        }
    }

    public void Dispose() => _folder.Dispose();

    void AnswerTitle() =>
        Until(static () => Autopilot.AreWorldsOffered, static () => Autopilot.AnswerTitle(Sns.Platform.YELKO));

    T Opened<T>()
        where T : KzmPopup
    {
        Until(static () => Autopilot.TopPopup is T { TakesInput: true });
        Pass(1);
        return (T)Autopilot.TopPopup!;
    }
}
