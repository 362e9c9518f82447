using KzmAgeGate.View;
using KZMVYQ;
using Zemvora2.ClientDatas;
using Zemvora2.FakeGame;
using Zemvora2.WorldMap;

namespace Zemvora2.Tests;

// A player's way through the real scenes.
public abstract partial class GameTest
{
    public static TitleSceneMain Title => SceneManager.FindFirst<TitleSceneMain>()!;
    public static WorldMapSceneMain Map => WorldMapSceneMain.Instance!;
    public static Season Island => StageManager.Instance.GetSeason(EWorldType.ISLAND);
    public static Season Space => StageManager.Instance.GetSeason(EWorldType.SPACE);

    /// <summary>The times of the run that <see cref="BeginEvents"/> went to; null when its kind is off in the plan.</summary>
    public GameServer.EventTimes? Event { get; private set; }

    /// <summary>The popups that belong to no stack, while they show.</summary>
    public static AgeGate_InputView? AgeQuestion => Autopilot.AgeQuestion;
    public static PopupPublicNotification? PublicNotice => Autopilot.PublicNotice;

    public static bool IsAtRest => Autopilot.IsMapAtRest;

    /// <summary>A new player stands before that stage on the map, which is at rest: whatever greeted them has been closed.</summary>
    public void StartOnMap(
        int stage = 1,
        EWorldType world = EWorldType.ISLAND,
        Sns.Platform platform = Sns.Platform.STANDALONE,
        EGameEventId[]? events = null
    )
    {
        if (events is [_, ..])
            BeginEvents(events);
        StartToWorlds(platform);
        if (stage > 1)
        {
            Reach(stage, world);
            StartToWorlds(platform); // what a stage unlocks is set up at a start
        }
        EnterMap(world);
        SkipToRest();
    }

    /// <summary>Lets these kinds of events take place, and moves the clock into the first minutes of the first one's next run.</summary>
    public void BeginEvents(params EGameEventId[] kinds)
    {
        Network.Events.UnionWith(kinds);
        Event = Serve().NextEvent((GameServer.EventKind)kinds[0]);
        if (Event is not null)
            Now = Event.Start + TimeSpan.FromMinutes(5);
    }

    /// <summary>Until the next start this is a build for players; a development build sends friends nothing, and logs an error instead.</summary>
    public static void SendPlatformMessages() =>
        Corvialta.KzmBuildSettings.Use(JsonNode.Parse("""{"deploy": 3, "serviceGoogleVersion": "1.0.0"}"""));

    /// <summary>Puts other people in the place of those that the platform's stand-in ships with. Comes before a start.</summary>
    public static void WritePeople(string json) => File.WriteAllText(Device.DataFolder + "/TestUser.json", json);

    /// <summary>Kills the program and starts it again, up to the map at rest.</summary>
    public void Restart(EWorldType world = EWorldType.ISLAND)
    {
        StartToWorlds();
        EnterMap(world);
        SkipToRest();
    }

    /// <summary>Starts the program, or kills it and starts it again, and answers the title's questions until it offers the worlds.</summary>
    public void StartToWorlds(Sns.Platform platform = Sns.Platform.STANDALONE)
    {
        Play.Links.Mirror(BuiltContent.Folder + "/cdn", Device.DataFolder); // as if they had been downloaded
        Launch();
        Until(() =>
        {
            AnswerTitle(platform);
            return Autopilot.AreWorldsOffered;
        });
        if (!Network.Events.Contains(EGameEventId.WEEKLY_PLANNER))
            Statics.Instance.systems.Remove("attend_reward_usable"); // no daily gift changes the test's balances
    }

    /// <summary>Starts the program, or kills it and starts it again, up to the title's first step.</summary>
    public void Launch()
    {
        Kill();
        Serve();
        SceneManager.LoadAsync(nameof(ESceneType.TitleScene));
        Until(static () => Title is not null);
    }

    protected static void AnswerTitle(Sns.Platform platform)
    {
        if (!Autopilot.AnswerTitle(platform))
            Assert.Fail($"The start is stopped by an alert. {DescribeScreen()}");
    }

    /// <summary>Waits for the question of the age gate, and answers it.</summary>
    public static void TellAge(int age)
    {
        Until(static () => AgeQuestion is not null);
        AgeQuestion!.IV_INP_Age.Text = $"{age}";
        Press(AgeQuestion.IV_BTN_Ok);
    }

    /// <summary>Chooses a world on the title, as a player who has met the guide; the arrival on the map has only begun.</summary>
    public static void EnterMap(EWorldType world = EWorldType.ISLAND)
    {
        Autopilot.SkipGuide();
        Press(world == EWorldType.SPACE ? Title.BTN_btnSpace : Title.BTN_btnIsland);
        SkipPopupsUntil(static () => Scene == ESceneType.WorldMapScene);
    }

    /// <summary>Waits until the map is at rest.</summary>
    public static void Rest() => Until(static () => IsAtRest);

    /// <summary>Closes whatever comes up until the map is at rest.</summary>
    public static void SkipToRest() => SkipPopupsUntil(static () => IsAtRest);

    /// <summary>The player stands before that stage, with all before it cleared and the request for a review on the way seen.</summary>
    public static void Reach(int stage, EWorldType world = EWorldType.ISLAND)
    {
        var episode = Season.GetEpisodeId(stage);
        Assert.True(Ask(done => Server.Instance.stageExt_info_set(done, (int)world, stage, episode, force: true)));
        if (stage >= Statics.Instance.systems.Get("review_start_stage", int.MaxValue))
            Assert.True(Ask(static done => Server.Instance.userflag_update(done, "REVIEW", "1")));
    }

    /// <summary>Clears a stage without playing it, and comes back to the map with the result.</summary>
    public static void Clear(int stage, int stars = 3, EWorldType world = EWorldType.ISLAND, int turnsLeft = 0)
    {
        var fake = OpenFakeGame(stage, world);
        fake.TOG_UseFixedStarCount.IsOn = true;
        fake.BTN_Star_LIST[stars - 1].Click();
        fake.INP_RemainingTurns.Text = $"{turnsLeft}";
        fake.BTN_Clear.Click();
        Until(static () => Scene == ESceneType.WorldMapScene);
    }

    /// <summary>Loses a stage without playing it, and comes back to the map with the result.</summary>
    public static void Lose(int stage, EWorldType world = EWorldType.ISLAND)
    {
        WorldMapSceneMain.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.InGameScene,
                WorldType = world,
                StageId = stage,
                GameResult = new((int)world, stage, (int)EStageClearType.Defeat, score: 300, starCount: 0),
            }
        );
        Load(ESceneType.WorldMapScene);
    }

    public static FakeGameSceneMain OpenFakeGame(int stage, EWorldType world = EWorldType.ISLAND)
    {
        FakeGameSceneMain.SetOpenParam(new((int)world, stage));
        Load(ESceneType.FakeGameScene);
        Pass(0.1); // the start of the game is told in the next frame
        return SceneManager.FindFirst<FakeGameSceneMain>()!;
    }

    public static void Load(ESceneType scene)
    {
        var load = SceneManager.LoadAsync(scene.ToString());
        Until(() => load.IsDone);
    }
}
