using System.Diagnostics.CodeAnalysis;
using System.Runtime;
using Corvialta;
using Engine;

namespace Zemvora2.Desktop;

/// <summary>One run of the game: the data folder, its own server, the first scene and the window, until that closes.</summary>
sealed class Launch(CommandLine line) : IDisposable
{
    public const string ProductName = "Zemvora 2";
    const string TitleScene = nameof(ESceneType.TitleScene);

    readonly string _scene =
        line.Start.Stage.Length > 0 ? nameof(ESceneType.InGameScene)
        : line.Start.Scene.Length > 0 ? line.Start.Scene
        : TitleScene;
    DataFolder? _folder;
    HomeServer? _server;
    GameWindow? _window;

    public void Run()
    {
        CompileAhead();
        var window = _scene == TitleScene ? BeginWithLogos() : BeginDirectly();
        if (line.Screenshot.Length > 0)
            window.Screenshot = (line.Screenshot, line.After);
        if (line.ControlsFile.Length > 0)
            ScreenControls.KeepWritten(line.ControlsFile);
        window.Icon = Path.Combine(BuiltContent.Folder, "icon", "icon.png");
        var walk = line.Steps.Length > 0 ? new Walkthrough(window) : null;
        walk?.Start(line.Steps);
        using var signals = new EndSignals(window);
        window.Run();
        if (walk?.Failure is { } failure)
            throw new StartProblem(failure);
    }

    /// <summary>The window and the graphics driver start on this thread while a worker does all the rest; the server starts beneath the logos.</summary>
    GameWindow BeginWithLogos()
    {
        CheckDisplay();
        App.IsHeadless = false; // the worker may get there before the window
        var place = Task.Run(() =>
        {
            GameScenes.Register();
            Prepare(isSandbox: false);
            return GameWindow.LastPlace;
        });
        var logos = Then(place, OpenScene);
        try
        {
            OpenWindow();
            _window.PlaceAt(place.GetAwaiter().GetResult());
            logos = Then(logos, _window.ReadAhead);
            _window.StartGraphics();
        }
        catch
        {
            logos.GetAwaiter().GetResult(); // a failure is written to the log, which the worker opens
            throw;
        }
        logos.GetAwaiter().GetResult();
        StartOptions.Current = line.Start with { AwaitsServer = _server is not null };
        App.FrameStarting += MeetServerWhenItRuns;
        return _window;
    }

    static Task Then(Task before, Action work) =>
        Task.Run(() =>
        {
            before.GetAwaiter().GetResult();
            work();
        });

    GameWindow BeginDirectly()
    {
        RegisterAllScenes();
        CheckDisplay();
        Prepare(isSandbox: DevToolScenes.IsSandboxed(_scene));
        UserConfig.Instance.Init();
        if (line.Start.Stage.Length > 0)
            ChooseStage(line.Start.Stage);
        OpenWindow();
        _window.PlaceAt(GameWindow.LastPlace);
        MeetServer();
        OpenScene();
        return _window;
    }

    void RegisterAllScenes()
    {
        GameScenes.Register();
        GalleryScene.Register();
        DevToolScenes.Register();
        if (_scene == nameof(ESceneType.FakeGameScene) && KzmBuildSettings.IsService)
            throw new StartProblem($"A service build has no scene '{_scene}'; ./play --dev has");
        if (!SceneManager.Names.Contains(_scene))
            throw new StartProblem(
                $"There is no scene '{_scene}'; there are: {string.Join(", ", SceneManager.Names.Order())}"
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

    [MemberNotNull(nameof(_window))]
    void OpenWindow()
    {
        _window = new(ProductName);
        var isDriverChosen = Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") is not (null or "");
        if (GameWindow.IsOffScreen && !isDriverChosen)
            throw new StartProblem("The display does not answer; xvfb-run starts a virtual one");
    }

    /// <summary>The runtime notes what a start compiles, and the next start has another core compile that before it is needed.</summary>
    void CompileAhead()
    {
        ProfileOptimization.SetProfileRoot(line.DataFolder);
        ProfileOptimization.StartProfile("start.profile");
    }

    void Prepare(bool isSandbox)
    {
        _folder = DataFolder.Open(isSandbox ? Path.Combine(line.DataFolder, "sandbox") : line.DataFolder);
        if (line.Start.Server.Length == 0)
            _server = new(line.Clock, allowsSkipping: line.Steps.Length > 0, holdsAllEvents: isSandbox);
        if (line.Seed is { } seed)
            Rand.Game.Seed(seed);
        App.Start();
        StartOptions.Current = line.Start;
    }

    void MeetServer() => StartOptions.Current = _server?.Introduce(line.Start) ?? line.Start;

    void MeetServerWhenItRuns()
    {
        if (StartOptions.Current.AwaitsServer && _server!.HasStarted())
            MeetServer();
    }

    /// <summary>The window opens with something in it.</summary>
    void OpenScene()
    {
        IWait first = _scene switch
        {
            PopupGallery.Scene => StepRunner.Start(PopupGallery.Co_Open()),
            _ when GuestStart.IsNeededBy(_scene) => StepRunner.Start(GuestStart.Co_Open(_scene)),
            _ => SceneManager.LoadAsync(_scene),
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
        _window?.Dispose();
        _server?.Dispose();
        _folder?.Dispose();
    }
}
