using Zemvora2.WorldMap;

namespace Zemvora2.Play.Days;

/// <summary>One visit to the game: some stages, and between them whatever can be pressed.</summary>
sealed partial class Sitting(
    Computer computer,
    Hand hand,
    Watch watch,
    Journal journal,
    Random die,
    Sns.Platform platform
)
{
    const double MostDeafSeconds = 30,
        PatientSeconds = 10,
        MostSecondsOfRequest = 90,
        MostSecondsOfTurn = 180; // lightning can feed a cascade for long
    const int MostPressesToMap = 600,
        PressesBetweenStages = 25,
        MostStarts = 8;

    // For each press.
    const double ChanceOfLostAnswer = 0.012,
        ChanceOfOutage = 0.003,
        ChanceOfSuddenEnd = 0.002,
        ChanceOfSuddenEndWhenHaunted = 0.004,
        ChanceOfMinimising = 0.004,
        ChanceOfFidgetInStage = 0.03;

    // For each start of the program, and for each round.
    const double ChanceOfNoFriends = 0.15,
        ChanceOfErrand = 0.2;

    /// <summary>The program has ended, or can't go on.</summary>
    sealed class Over : Exception;

    /// <summary>Spent on drags since the board last took one.</summary>
    double _secondsOfIgnoredDrags;

    public int Stages { get; private set; }

    /// <summary>A guest keeps away from what would make a member of them.</summary>
    public bool MayJoin { get; init; }

    /// <summary>The account is barred: no way leads to the map.</summary>
    public bool IsBarred { get; init; }

    static bool IsOnMap =>
        Screen.Scene == ESceneType.WorldMapScene && Autopilot.IsMapAtRest && Screen.Targets().Count > 0;

    /// <summary>A program that ends before the player has had enough is started again.</summary>
    public void Play(int rounds, string language)
    {
        for (var starts = 0; starts < MostStarts && rounds > 0; starts++)
        {
            computer.Restart(language);
            if (hand.Happens(ChanceOfNoFriends))
                WithholdFriends();
            try
            {
                for (; rounds > 0; rounds--)
                    PlayRound();
            }
            catch (Over)
            {
                journal.Did("(the program ends)");
            }
        }
    }

    void PlayRound()
    {
        FindMap();
        if (hand.Happens(ChanceOfErrand))
            ReadMail();
        Wander();
        FindMap();
        StartStage();
        FindMap();
        Wander();
    }

    void Wander()
    {
        for (var presses = die.Next(2 * PressesBetweenStages); presses > 0; presses--)
            Act();
    }

    /// <summary>Restless as ever, but by and by the map must come.</summary>
    void FindMap()
    {
        for (var presses = 0; !IsOnMap; )
        {
            presses += Screen.TakesMove ? 0 : 1;
            if (presses > MostPressesToMap)
                GiveUp(IsBarred ? null : "no way leads to the map:");
            Act();
        }
    }

    void StartStage()
    {
        journal.Did("the next stage");
        WorldMapSceneMain.Instance!.ShowCurrentStageReadyPopup();
        Pass(1);
        if (hand.Happens(ChanceOfErrand))
            BuyRandomBoxTwice();
        if (Screen.Targets().Find(static target => target.Name == "PopupStageReady.BTN_Start") is not { } start)
            return;
        hand.Use(start);
        App.RunUntil(static () => Screen.Scene == ESceneType.InGameScene, 3);
        Stages += Screen.Scene == ESceneType.InGameScene ? 1 : 0;
    }

    void Act()
    {
        var targets = AwaitTargets();
        if (Screen.TakesMove && !hand.Happens(ChanceOfFidgetInStage))
        {
            Move(Screen.Stage!);
            return;
        }

        watch.Look();
        watch.CompareBalances();
        MakeTrouble();
        if (SceneManager.FindFirst<StandIns.AdvertClip>() is not null && hand.Happens(0.6))
            Pass(StandIns.AdvertClip.Seconds);
        hand.Fidget(Allowed(targets));
        Pass(hand.Happens(0.3) ? die.NextDouble() / 3 : 0.4 + die.NextDouble());
    }

    /// <summary>Now and then the hand doesn't wait for them.</summary>
    List<Target> AwaitTargets()
    {
        const double Glance = 0.25;
        double deaf = 0,
            turning = 0,
            asking = 0;
        while (true)
        {
            if (App.IsQuitting)
                throw new Over();
            if (Screen.TakesMove)
                return Screen.Targets();
            if (Screen.Targets() is { Count: > 0 } targets && !IsTurnRunning())
                return targets;
            if (hand.Happens(0.03))
                hand.Fidget(Allowed(Screen.Targets()));
            if (deaf + turning > PatientSeconds && Screen.Stage is not null)
                hand.Slip(); // an item may be waiting for a touch on the board
            Pass(Glance);
            if (Screen.IsWaitingForServer)
                deaf = turning = 0;
            else if (IsTurnRunning())
                turning += Glance;
            else
                deaf += Glance;
            if (deaf > MostDeafSeconds || turning > MostSecondsOfTurn)
                GiveUp("the screen takes no press:");
            asking = Screen.IsWaitingForServer ? asking + Glance : 0;
            if (asking > MostSecondsOfRequest)
                GiveUp("a request never ends:");
        }
    }

    static bool IsTurnRunning() =>
        Autopilot.TopPopup is null && Screen.Stage is { IS_RUNNING: true, RunningTutorial: null };

    List<Target> Allowed(List<Target> targets)
    {
        var isGuest = platform != Sns.Platform.YELKO;
        var shunned = isGuest ? "yelkoLogin" : "guestLogin";
        return MayJoin
            ? targets
            : targets.FindAll(target => !target.Name.Contains(shunned, StringComparison.OrdinalIgnoreCase));
    }

    void Move(GameEngine stage)
    {
        if (hand.Happens(0.2))
            watch.Look();
        stage.RunningTutorial?.Quit();
        if (new AutoPlayer(stage).ChooseMove() is not var (from, to))
            GiveUp("there is no move:");
        else
            Drag(stage, from < 0 ? to : from, to);
        if (computer.Wire.IsHaunted)
            Pass(0.5);
        App.RunUntil(() => !stage.IS_RUNNING || Autopilot.TopPopup is not null, 2);
    }

    void Drag(GameEngine stage, int from, int to)
    {
        var began = Time.Unscaled;
        hand.Drag(PlaceOf(from), PlaceOf(to));
        // An item in hand gets the touch, and may rightly refuse that cell.
        var isTaken = stage.IS_RUNNING || stage.ActiveItemController!.IsItemSelected;
        _secondsOfIgnoredDrags = isTaken ? 0 : _secondsOfIgnoredDrags + Time.Unscaled - began;
        if (_secondsOfIgnoredDrags > MostDeafSeconds)
            GiveUp("the board takes no move:");
    }

    static System.Numerics.Vector2 PlaceOf(int cell) => Camera.Main!.ToFrame(Coordinate.ToPosition(cell));

    void MakeTrouble()
    {
        if (hand.Happens(ChanceOfLostAnswer))
            computer.Wire.LoseNextAnswer();
        if (hand.Happens(ChanceOfOutage))
            computer.Wire.GoAway(TimeSpan.FromSeconds(die.Next(2, 20)));
        if (hand.Happens(ChanceOfMinimising))
            Minimise(TimeSpan.FromMinutes(die.Next(1, 90)));
    }

    /// <summary>Until the program ends.</summary>
    void WithholdFriends()
    {
        journal.Did("(the platform doesn't tell the friends)");
        TestUser.Instance.Failures["Friends"] = "-1";
    }

    void Minimise(TimeSpan time)
    {
        journal.Did($"(minimised for {time})");
        App.SetAway(true);
        Time.Clock.Simulate(Time.Clock.GetUtcNow() + time);
        App.SetAway(false);
    }

    /// <summary>The end without warning comes here, in any frame.</summary>
    void Pass(double seconds)
    {
        var isPlaying = Screen.Scene is ESceneType.WorldMapScene or ESceneType.InGameScene;
        var ends = hand.Happens(
            computer.Wire.IsHaunted && isPlaying ? ChanceOfSuddenEndWhenHaunted : ChanceOfSuddenEnd
        );
        App.RunUntil(static () => App.IsQuitting, ends ? die.NextDouble() * seconds / 4 : seconds);
        computer.Kills += ends ? 1 : 0;
        if (ends || App.IsQuitting)
            throw new Over();
    }

    void GiveUp(string? fault)
    {
        if (fault is not null)
            journal.Fail($"{fault} {Screen.Scene} {Autopilot.TopPopup?.GetType().Name}.", Autopilot.Describe());
        throw new Over();
    }
}
