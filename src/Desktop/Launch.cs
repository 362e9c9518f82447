using System.Runtime;
using Corvialta;
using Engine;

namespace Zemvora2.Desktop;

/// <summary>One run of the game: the options, the data folder, its own server, the first scene and the window, until that closes.</summary>
sealed class Launch(string[] arguments) : IDisposable
{
    public const string ProductName = "Zemvora 2";
    const string TitleScene = nameof(ESceneType.TitleScene);

    readonly Lazy<CommandLine> _line = new(() => CommandLine.Read(arguments));
    DataFolder? _folder;
    HomeServer? _server;
    GameWindow? _window;

    CommandLine Line => _line.Value;

    string FirstScene =>
        Line.Start.Stage.Length > 0 ? nameof(ESceneType.InGameScene)
        : Line.Start.Scene.Length > 0 ? Line.Start.Scene
        : TitleScene;

    public void Run()
    {
        Environment.ExitCode = 1; // counts where the program has to be ended by force
        CheckUnpacked();
        App.IsHeadless = false; // the worker may get there before the window
        WhileWorking(Prepare, OpenWindow);
        ShowFirstScene(_window!);
        Play(_window!);
        Environment.ExitCode = 0;
    }

    /// <summary>
    /// The window and the graphics driver start on this thread, whatever they take, and meanwhile a worker does all the rest.
    /// Its failure counts first, and is written to the log, which it opens.
    /// </summary>
    static void WhileWorking(Action worker, Action here)
    {
        var work = Task.Run(worker);
        try
        {
            here();
        }
        finally
        {
            work.GetAwaiter().GetResult();
        }
    }

    void Prepare()
    {
        CompileAhead();
        GameScenes.Register();
        if (FirstScene == TitleScene)
        {
            OpenFolder(isSandbox: false);
            return;
        }
        RegisterTools();
        OpenFolder(DevToolScenes.IsSandboxed(FirstScene));
        UserConfig.Instance.Init();
        if (Line.Start.Stage.Length > 0)
            ChooseStage(Line.Start.Stage);
    }

    void ShowFirstScene(GameWindow window)
    {
        window.PlaceAt(GameWindow.LastPlace);
        if (FirstScene != TitleScene)
        {
            MeetServer();
            OpenScene();
            return;
        }
        // The server starts beneath the logos.
        WhileWorking(
            () =>
            {
                OpenScene();
                window.ReadAhead();
            },
            window.StartGraphics
        );
        StartOptions.Current = Line.Start with { AwaitsServer = _server is not null };
        App.FrameStarting += MeetServerWhenItRuns;
    }

    void Play(GameWindow window)
    {
        if (Line.Screenshot.Length > 0)
            window.Screenshot = (Line.Screenshot, Line.After);
        if (Line.ControlsFile.Length > 0)
            ScreenControls.KeepWritten(Line.ControlsFile);
        window.Icon = Path.Combine(BuiltContent.Folder, "icon", "icon.png");
        var walk = Line.Steps.Length > 0 ? new Walkthrough(window) : null;
        walk?.Start(Line.Steps);
        using var signals = new EndSignals(window);
        window.Run();
        if (walk?.Failure is { } failure)
            throw new StartProblem(failure);
    }

    void RegisterTools()
    {
        GalleryScene.Register();
        DevToolScenes.Register();
        if (FirstScene == nameof(ESceneType.FakeGameScene) && KzmBuildSettings.IsService)
            throw new StartProblem($"A service build has no scene '{FirstScene}'; ./play --dev has");
        if (!SceneManager.Names.Contains(FirstScene))
            throw new StartProblem(
                $"There is no scene '{FirstScene}'; there are: {string.Join(", ", SceneManager.Names.Order())}"
            );
    }

    /// <summary>Who starts the program from within its zip file has only the program, and nothing that tells the system's language.</summary>
    static void CheckUnpacked()
    {
        if (!Directory.Exists(Device.ShippedFolder))
            throw new StartProblem(
                "압축을 먼저 모두 푼 다음 시작해 주세요.\nUnpack the whole zip file first, then start the game."
            );
    }

    static void CheckDisplay()
    {
        var hasNone =
            Environment.GetEnvironmentVariable("DISPLAY") is null or ""
            && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null or "";
        if (OperatingSystem.IsLinux() && hasNone)
            throw new StartProblem("There is no display here; xvfb-run starts a virtual one");
    }

    void OpenWindow()
    {
        CheckDisplay();
        _window = new(ProductName);
        var isDriverChosen = Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") is not (null or "");
        if (GameWindow.IsOffScreen && !isDriverChosen)
            throw new StartProblem("The display does not answer; xvfb-run starts a virtual one");
    }

    /// <summary>The runtime notes what a start compiles, and the next start has another core compile that before it is needed.</summary>
    void CompileAhead()
    {
        ProfileOptimization.SetProfileRoot(Line.DataFolder);
        ProfileOptimization.StartProfile("start.profile");
    }

    void OpenFolder(bool isSandbox)
    {
        _folder = DataFolder.Open(isSandbox ? Path.Combine(Line.DataFolder, "sandbox") : Line.DataFolder);
        if (Line.Start.Server.Length == 0)
            _server = new(Line.Clock, allowsSkipping: Line.Steps.Length > 0, holdsAllEvents: isSandbox);
        if (Line.Seed is { } seed)
            Rand.Game.Seed(seed);
        App.Start();
        StartOptions.Current = Line.Start;
    }

    void MeetServer() => StartOptions.Current = _server?.Introduce(Line.Start) ?? Line.Start;

    void MeetServerWhenItRuns()
    {
        if (StartOptions.Current.AwaitsServer && _server!.HasStarted())
            MeetServer();
    }

    /// <summary>The window opens with something in it.</summary>
    void OpenScene()
    {
        IWait first = FirstScene switch
        {
            PopupGallery.Scene => StepRunner.Start(PopupGallery.Co_Open()),
            _ when GuestStart.IsNeededBy(FirstScene) => StepRunner.Start(GuestStart.Co_Open(FirstScene)),
            _ => SceneManager.LoadAsync(FirstScene),
        };
        while (!first.IsDone && !App.IsQuitting)
        {
            App.Step();
            Thread.Sleep(1); // for the server
        }
    }

    static void ChooseStage(string stage)
    {
        try
        {
            DirectPlay.Prepare(stage);
        }
        catch (Exception error) when (error is ArgumentException or IOException)
        {
            throw new StartProblem(error.Message);
        }
    }

    public void Dispose()
    {
        _server?.Dispose();
        _folder?.Dispose();
        _window?.Dispose(); // last, since the sound may keep it from ending
    }
}
