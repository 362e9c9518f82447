using System.Runtime;
using Corvialta;
using Engine;
using Zemvora2;
using Zemvora2.Desktop;

try
{
    var line = CommandLine.Read(args);
    if (line.WantsHelp)
    {
        Console.WriteLine(CommandLine.Help);
        return 0;
    }
    GameScenes.Register();
    var namesScene = line.Start.Scene.Length > 0;
    if (namesScene)
    {
        GalleryScene.Register();
        DevToolScenes.Register();
    }
    var scene =
        line.Start.Stage.Length > 0 ? nameof(ESceneType.InGameScene)
        : namesScene ? line.Start.Scene
        : nameof(ESceneType.TitleScene);
    if (scene == nameof(ESceneType.FakeGameScene) && KzmBuildSettings.IsService)
        throw new StartProblem($"A service build has no scene '{scene}'; ./play --dev has");
    if (!SceneManager.Names.Contains(scene))
        throw new StartProblem(
            $"There is no scene '{scene}'; there are: {string.Join(", ", SceneManager.Names.Order())}"
        );

    if (
        OperatingSystem.IsLinux()
        && Environment.GetEnvironmentVariable("DISPLAY") is null or ""
        && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null or ""
    )
        throw new StartProblem("There is no display here; ./play starts a virtual one");

    var isSandbox = namesScene && DevToolScenes.IsSandboxed(scene);
    using var folder = DataFolder.Open(isSandbox ? Path.Combine(line.DataFolder, "sandbox") : line.DataFolder);
    CompileAhead();
    using var server =
        line.Start.Server.Length > 0
            ? null
            : new HomeServer(line.Clock, allowsSkipping: line.Steps.Length > 0, holdsAllEvents: isSandbox);
    if (line.Seed is { } seed)
        Rand.Game.Seed(seed);
    App.Start();
    StartOptions.Current = line.Start;
    var beginsWithTitle = scene == nameof(ESceneType.TitleScene);
    if (!beginsWithTitle)
        UserConfig.Instance.Init();
    if (line.Start.Stage.Length > 0)
        ChooseStage(line.Start.Stage);

    // The logos are made on a worker while the window and the graphics driver start; neither needs the other.
    App.IsHeadless = false; // the worker may get there before the window
    var lastPlace = GameWindow.LastPlace;
    var logos = beginsWithTitle ? Task.Run(() => Open(scene)) : null;
    using var window = new GameWindow("Zemvora2", lastPlace)
    {
        Screenshot = line.Screenshot.Length > 0 ? (line.Screenshot, line.After) : null,
    };
    if (logos is not null)
    {
        ShowLogos(window, logos);
        StartOptions.Current = line.Start with { AwaitsServer = server is not null };
        App.FrameStarting += MeetServerWhenItRuns;
    }
    else
    {
        MeetServer();
        Open(scene);
    }
    if (line.ControlsFile.Length > 0)
        ScreenControls.KeepWritten(line.ControlsFile);
    window.Icon = Assets.FindSprite("splash_wheel");
    var walk = line.Steps.Length > 0 ? new Walkthrough(window) : null;
    walk?.Start(line.Steps);
    using var signals = new EndSignals(window);
    window.Run();
    return walk?.Failure is { } failure ? throw new StartProblem(failure) : 0;

    void MeetServer() => StartOptions.Current = server?.Introduce(line.Start) ?? line.Start;

    // It starts beneath the logos, which don't wait for it.
    void MeetServerWhenItRuns()
    {
        if (StartOptions.Current.AwaitsServer && server!.HasStarted())
            MeetServer();
    }
}
catch (StartProblem problem)
{
    Console.Error.WriteLine(problem.Message);
    return 1;
}
catch (Exception error) when (Report(error))
{
    return 1;
}

// Runs before anything is given back, so that the log is still open.
static bool Report(Exception error)
{
    Log.Exception(error, "The game had to stop");
    Console.Error.WriteLine($"The game had to stop: {error.Message} More is in {Device.DataFolder}/log.txt");
    return true;
}

// The runtime notes what a start compiles, and the next start has another core compile that before it is needed.
static void CompileAhead()
{
    ProfileOptimization.SetProfileRoot(Device.DataFolder);
    ProfileOptimization.StartProfile("start.profile");
}

static void ShowLogos(GameWindow window, Task logos)
{
    var reading = Task.Run(() =>
    {
        logos.GetAwaiter().GetResult();
        window.ReadAhead();
    });
    window.StartGraphics();
    reading.GetAwaiter().GetResult();
}

// The window opens with something in it.
static void Open(string scene)
{
    IWait first = scene switch
    {
        PopupGallery.Scene => StepRunner.Start(PopupGallery.Co_Open()),
        _ when GuestStart.IsNeededBy(scene) => StepRunner.Start(GuestStart.Co_Open(scene)),
        _ => SceneManager.LoadAsync(scene),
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
