using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Engine;
using KzmPopupManager;
using Zemvora2.ClientDatas;
using Zemvora2.FakeGame;
using Zemvora2.Managers;
using Zemvora2.WorldMap;

namespace Zemvora2.Desktop;

/// <summary>Takes the steps of --steps in a player's place, as fast as the machine can, and ends the program.</summary>
sealed class Walkthrough(GameWindow window)
{
    sealed record Verb(string Usage, string Help, Func<Walkthrough, string, IEnumerator> Take);

    const double SettleSeconds = 0.8,
        OpeningSeconds = 1.2;
    const int DragFrames = 12;
    static readonly TimeSpan _patience = TimeSpan.FromSeconds(40);

    static readonly Verb[] _verbs =
    [
        new(
            "map [WORLD:STAGE] [platform]",
            "through the title to the map at rest, as a guest or on the platform",
            static (_, text) => ToMap(text, rests: true)
        ),
        new(
            "arrive [WORLD:STAGE] [platform]",
            "the same, but what greets the player stays",
            static (_, text) => ToMap(text, rests: false)
        ),
        new(
            "click NAME[#N]|X,Y",
            "the (Nth) control of that name, or a place of a 640 × 1136 picture",
            static (_, text) => Send(() => Input.Click(PlaceOf(text)))
        ),
        new("drag X,Y X,Y", "from one place or control to another", static (_, text) => Drag(text.Split(' '))),
        new(
            "key NAME",
            "such as Escape or Enter",
            static (_, text) => Send(() => Input.Press(Enum.Parse<Key>(text, ignoreCase: true)))
        ),
        new("type TEXT", "into the field that was clicked", static (_, text) => Send(() => Input.Type(text))),
        new("wait SECONDS", "of play", static (_, text) => Pass(double.Parse(text, CultureInfo.InvariantCulture))),
        new(
            "until POPUP|rest",
            "close other popups until this one is open, or the map is at rest",
            static (_, text) => SkipTo(text)
        ),
        new(
            "open POPUP",
            "show a popup by its class, with its sample for the gallery if it has one",
            static (_, text) => Send(() => PopupGallery.Show(PopupNamed(text)))
        ),
        new(
            "popups FOLDER",
            "with --dev --scene PopupGallery: save a picture of every popup over the map",
            static (walk, text) => walk.ShootPopups(text)
        ),
        new(
            "stage WORLD:NUMBER",
            "open that stage, and wait until it takes a move",
            static (_, text) => OpenStage(text)
        ),
        new(
            "clear",
            "win the open stage, or the current one of the map, and come back to the map",
            static (_, _) => ClearStage()
        ),
        new("names", "print the controls that can be clicked", static (_, _) => Send(PrintNames)),
        new("shot FILE", "save the picture", static (walk, text) => walk.Shoot(text)),
    ];

    public static string Help =>
        string.Join('\n', _verbs.Select(static verb => $"  {verb.Usage, -32} {verb.Help}").Prepend("steps:"));

    /// <summary>The step that failed, and why; none when all went well.</summary>
    public string? Failure { get; private set; } = "The program ended before its last step";

    /// <summary>Tells of an unknown step before anything starts.</summary>
    public static string[] Read(string steps)
    {
        var list = steps.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        foreach (var step in list)
            VerbOf(step);
        return list;
    }

    public void Start(string[] steps)
    {
        window.IsHurried = true;
        Log.Written += static (level, text, _) =>
        {
            if (level is LogLevel.Error or LogLevel.Exception)
                Console.Error.WriteLine($"Logged error: {text}");
        };
        App.FrameStarting += WaitForServer;
        StepRunner.Start(Walk(steps));
    }

    /// <summary>Hurried frames would outrun the server, and seconds of play would pass while it starts or thinks.</summary>
    static void WaitForServer()
    {
        if (StartOptions.Current.AwaitsServer || ServerRequestManager.Instance.IsWaitingForServerResponse)
            Thread.Sleep(TimeSpan.FromSeconds(Time.FrameSeconds));
    }

    static Verb VerbOf(string step) =>
        Array.Find(_verbs, verb => verb.Usage.Split(' ')[0] == step.Split(' ')[0])
        ?? throw new StartProblem($"There is no step '{step}'; these are the {Help}");

    IEnumerator Walk(string[] steps)
    {
        foreach (var step in steps)
        {
            var taken = StepRunner.Start(Take(step));
            yield return taken.Settled;
            if (taken.Error is not { } error)
                continue;
            Failure = $"'{step}' failed: {error.Message} {Autopilot.Describe()}";
            App.Quit();
            yield break;
        }
        Failure = null;
        App.Quit();
    }

    IEnumerator Take(string step)
    {
        yield return VerbOf(step).Take(this, step.Split(' ', 2).ElementAtOrDefault(1)?.Trim() ?? "");
    }

    IEnumerator Shoot(string file)
    {
        window.Screenshot = (file, 0);
        yield return Until(() => window.Screenshot is null);
    }

    IEnumerator ShootPopups(string folder)
    {
        SceneManager.FindFirst<PopupGallery>()?.Object.Destroy();
        foreach (var (name, popup) in PopupGallery.Popups)
        {
            PopupGallery.Show(popup);
            yield return Pass(OpeningSeconds);
            yield return Shoot(Path.Combine(folder, name + ".png"));
            yield return Until(
                static () => Autopilot.TopPopup is null,
                static () => Autopilot.TopPopup?.Close(isCallbackEnabled: false, isAnimationEnabled: false)
            );
        }
        foreach (var (name, show) in FreePopups.ByName)
        {
            show();
            yield return Pass(OpeningSeconds);
            yield return Shoot(Path.Combine(folder, name + ".png"));
            while (FreePopups.IsAnyShown)
                yield return Send(static () => Input.Press(Key.Escape));
        }
    }

    static IEnumerator Pass(double seconds)
    {
        yield return Wait.RealSeconds(seconds);
    }

    static IEnumerator Send(Action input)
    {
        input();
        yield return Pass(SettleSeconds);
    }

    static IEnumerator Until(Func<bool> condition, Action? meanwhile = null)
    {
        for (var start = Stopwatch.GetTimestamp(); !condition(); )
        {
            if (Stopwatch.GetElapsedTime(start) > _patience)
                throw new TimeoutException("It takes too long.");
            meanwhile?.Invoke();
            Thread.Sleep(1); // for the workers
            yield return null;
        }
    }

    static IEnumerator ToMap(string text, bool rests)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToList();
        var platform = words.Remove("platform") ? Sns.Platform.YELKO : Sns.Platform.STANDALONE;
        yield return ToWorlds(platform);
        var (world, stage) = InGameScene.Read(words.FirstOrDefault("island:1"));
        if (stage > StageManager.Instance.GetSeason(world).CurrentStageId)
        {
            var reached = new Reply();
            Server.Instance.stageExt_info_set(reached.Take, (int)world, stage, Season.GetEpisodeId(stage), force: true);
            yield return reached;
            var title = Autopilot.Title;
            AppManager.GotoTitleScene(isLogout: false); // what a stage unlocks is set up there
            yield return Until(() => Autopilot.Title != title);
            yield return ToWorlds(platform);
        }
        Autopilot.SkipGuide();
        (world == EWorldType.SPACE ? Autopilot.Title!.BTN_btnSpace : Autopilot.Title!.BTN_btnIsland).Click();
        yield return ToGreeting();
        if (rests)
            yield return SkipTo("rest");
    }

    static IEnumerator ToWorlds(Sns.Platform platform) =>
        Until(
            static () => Autopilot.AreWorldsOffered,
            () =>
            {
                if (!Autopilot.AnswerTitle(platform))
                    throw new InvalidOperationException("An alert stops the start.");
            }
        );

    /// <summary>Until the map has come, and is at rest or shows a popup.</summary>
    static IEnumerator ToGreeting()
    {
        yield return Until(static () => WorldMapSceneMain.Instance is not null, Autopilot.SkipPopup);
        yield return Until(static () => Autopilot.IsMapAtRest || Autopilot.TopPopup is { TakesInput: true });
        yield return Pass(SettleSeconds);
    }

    static IEnumerator SkipTo(string goal)
    {
        var popup = goal == "rest" ? null : PopupNamed(goal);
        yield return Until(
            () => popup?.IsInstanceOfType(Autopilot.TopPopup) ?? Autopilot.IsMapAtRest,
            Autopilot.SkipPopup
        );
        yield return Pass(SettleSeconds);
    }

    static IEnumerator OpenStage(string text)
    {
        if (KzmSceneManager.Instance.CurrSceneType == ESceneType.TitleScene)
            yield return ToWorlds(Sns.Platform.STANDALONE); // the start brings the stages
        var (world, number) = InGameScene.Read(text);
        if (!InGameScene.Choose(world, number))
            throw new ArgumentException($"There is no stage {text}.");
        yield return SceneManager.LoadAsync(nameof(ESceneType.InGameScene));
        yield return Until(static () =>
            SceneManager.FindFirst<GameEngine>() is { } stage && (stage.IS_TOUCHABLE || stage.IsTutorialRunning())
        );
        yield return Pass(SettleSeconds);
    }

    static IEnumerator ClearStage()
    {
        if (SceneManager.FindFirst<GameEngine>() is { IS_TOUCHABLE: true } played)
        {
            played.SkipLastBliv();
            yield return ToGreeting();
            yield break;
        }
        var season = StageManager.Instance.GetSeason(WorldMapSceneMain.WorldType);
        FakeGameSceneMain.SetOpenParam(new(season.SeasonId, season.CurrentStageId));
        yield return SceneManager.LoadAsync(nameof(ESceneType.FakeGameScene));
        yield return Pass(SettleSeconds);
        SceneManager.FindFirst<FakeGameSceneMain>()!.BTN_Clear.Click();
        yield return ToGreeting();
    }

    static IEnumerator Drag(string[] ends)
    {
        var (from, to) = (PlaceOf(ends[0]), PlaceOf(ends[^1]));
        Input.Down(from);
        for (var frame = 1; frame <= DragFrames; frame++)
        {
            yield return null;
            Input.Move(Vector2.Lerp(from, to, (float)frame / DragFrames));
        }
        yield return Send(() => Input.Up(to));
    }

    static Type PopupNamed(string name) =>
        Array.Find(
            typeof(Autopilot).Assembly.GetTypes(),
            type => type.Name == name && type.IsSubclassOf(typeof(KzmPopup))
        ) ?? throw new ArgumentException($"There is no popup {name}.");

    /// <summary>In the design frame, whose y points up; a picture's points down.</summary>
    static Vector2 PlaceOf(string target)
    {
        if (target.Split(',') is [var x, var y])
            return new(x.ToInt(), Camera.Frame.Y - y.ToInt());
        var parts = target.Split('#');
        var number = parts.Length > 1 ? parts[1].ToInt() : 1;
        var named = ScreenControls.InFront().Where(control => control.Name == parts[0]);
        return named.Skip(number - 1).Select(static control => (Vector2?)control.Place).FirstOrDefault()
            ?? throw new ArgumentException(
                $"There is no control {target}; there are: {string.Join(", ", ScreenControls.InFront().Select(static control => control.Name).Distinct())}."
            );
    }

    static void PrintNames()
    {
        Console.WriteLine(Autopilot.Describe());
        foreach (var (_, name, place, text) in ScreenControls.InFront())
            Console.WriteLine($"  {name} {place.X:0},{Camera.Frame.Y - place.Y:0} {text}");
    }
}
