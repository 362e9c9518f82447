/*
 * Runs the event scheduler through simulated hours over a small table of events and checks the
 * state messages, the contest, the stage report, the ruby mine and the popups that follow. The
 * constructor puts two test machines in place, reads the table, starts listening and resets the
 * scheduler last, so that the reset finds all of it ready. Until moves the clock and returns what
 * that step added to the shared _heard list; Join feeds in the server's answer that makes the
 * player a member. A test about a running contest therefore calls Until first and Join after it.
 */
using KZMGameEventMachine;
using static Zemvora2.Tests.GameTest;
using static Zemvora2.Tests.StartedGame;
using Disposable = R3.Disposable;

namespace Zemvora2.Tests;

/// <summary>A contest on New Year's Day: it begins at 10:00, can be joined until 17:00, gives its rewards from 19:00 and ends at 20:00.</summary>
public sealed class EventTests : IDisposable
{
    /// <summary>
    /// Row 6 is the contest of the day. Its "etc" counts seconds backwards: 3600 before the end at
    /// 20:00 gives 19:00 for the rewards, and 7200 before that gives 17:00 for the last entry. Row
    /// 4 covers all of January and row 5 starts at "soon", yet no expected message names either of
    /// them. Row 7 is the next season of the same contest.
    /// </summary>
    const string Rows = """
        {"game_event": {"version": 9, "data": [
            {"id": 4, "event_id": 9, "market": "all", "max_ver": "9.9.9", "start_at": "2026-01-01", "end_at": "2026-02-01"},
            {"id": 5, "event_id": 1, "market": "all", "max_ver": "9.9.9", "start_at": "soon", "end_at": "2026-02-01"},
            {"id": 6, "event_id": 1, "market": "all", "max_ver": "9.9.9", "start_at": "2026-01-01 10:00:00", "end_at": "2026-01-01 20:00:00", "contest_id": 1, "season": 3, "etc": "{\"reward_at\": 3600, \"attendance_end_at\": 7200}"},
            {"id": 7, "event_id": 1, "market": "all", "max_ver": "9.9.9", "start_at": "2026-01-02 10:00:00", "end_at": "2026-01-02 20:00:00", "contest_id": 1, "season": 4},
            {"id": 8, "event_id": 2001, "market": "all", "max_ver": "9.9.9", "start_at": "2026-01-01 18:00:00", "end_at": "2026-01-01 18:30:00"}]}}
        """;

    readonly StartedGame _game = new();
    readonly List<string> _heard = [];
    readonly IDisposable _substitutes;

    [GameEventKind(EGameEventId.RACING, Start = typeof(SimplePopup), Continue = typeof(SimplePopup))]
    sealed class Race : ContestGameEventMachineBase, IContinueOffer
    {
        /// <summary>
        /// Always agrees, so whether the question comes up depends on the state of the event alone.
        /// </summary>
        public bool CheckValidContinue(GameResult result) => true;
    }

    [GameEventKind(EGameEventId.SPIN)]
    sealed class BrokenEvent : BaseGameEventMachine
    {
        /// <summary>
        /// Fails whenever it is created, which shows that one broken kind doesn't keep the others
        /// from running.
        /// </summary>
        public BrokenEvent() => throw new InvalidOperationException("It can't be set up");
    }

    public EventTests()
    {
        // Announced before the reset below, which can create the broken machine and log its
        // failure.
        LoggedErrors.Expect("[KZMGameEventMachine.GameEventMachine_SPIN] ");
        _substitutes = Disposable.Combine(GameEventKinds.Substitute<Race>(), GameEventKinds.Substitute<BrokenEvent>());
        Statics.Instance.Parse(JsonNode.Parse(Rows));
        AppControllers.Instance.Clear();
        AppControllers.Instance.Register(new GameEventPopupController());
        Broker.Receive<GameEventScheduler.Message>().Subscribe(message => _heard.Add($"{message.id} {message.state}"));
        GameEventScheduler.Instance.Reset();
    }

    public void Dispose()
    {
        _substitutes.Dispose();
        _game.Dispose();
    }

    /// <summary>
    /// Looked up anew at each use, so it follows the scheduler from one season to the next.
    /// </summary>
    static Race Contest => GameEventScheduler.Instance.GetGameEventMachine<Race>()!;

    /// <summary>What was heard on the way to that hour.</summary>
    string Until(double hour)
    {
        // Forgets earlier messages, so each result holds only what came since the last call.
        _heard.Clear();
        // Hours count from midnight of January 1 in the game's time zone and may pass 24: 10.01 is
        // 36 seconds after 10:00, and 34.01 is the same moment on the next day.
        Time.Clock.Simulate(
            new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.FromHours(KZMCommon.timeZone)).AddHours(hour)
        );
        App.Step();
        return string.Join(", ", _heard);
    }

    /// <summary>
    /// Player 9 leads with 70. The other two have 50 each, and the earlier timestamp, 100 against
    /// 200, puts Joy second and the player third.
    /// </summary>
    const string Entry = """
        {"data": {"contest_info_set": {"1": {"season": "3"}},
            "contest_member_set_set": {"1": {"me": {"score": "50", "timestamp": "200"}, "8": {"score": "50", "timestamp": "100"}, "9": {"score": "70"}}},
            "contest_profile_set_set": {"1": {"me": {}, "8": {"name": "Joy", "img_visible": "1"}, "9": {}}}}}
        """;

    /// <summary>
    /// The quotes belong to the search: without them "member", "name" and "timestamp" would be
    /// changed too.
    /// </summary>
    static void Join() => Assert.True(Model.ParseServerResponse(0, Entry.Replace("\"me\"", $"\"{Model.user_id}\"")));

    [Fact]
    public void A_contest_goes_through_its_day()
    {
        Assert.Equal((EGameEventState.None, 0), (Contest.State, Contest.id));
        Assert.Equal("6 AT_START", Until(10.01));
        Assert.Equal((EGameEventState.Attendance, false), (Contest.State, Contest.JoinComponent.IsJoined));
        Join();
        Assert.Equal([6], GameEventScheduler.Instance.GetPlayingIds());
        Assert.Equal(
            (3, 50, "Joy"),
            (
                Contest.GroupComponent.CurrentRank,
                Contest.ScoreComponent.MyScore,
                Contest.GroupComponent.Members![1].Name
            )
        );

        Assert.Equal("6 AT_ATTENDANCE_END", Until(17.01));
        Assert.Equal("8 AT_START", Until(18.01));
        Assert.Equal("8 AT_END, 6 AT_START", Until(18.51)); // with an end, all that is on is told anew
        Assert.Equal("6 AT_REWARD", Until(19.01));
        Assert.Equal((EGameEventState.Reward, true), (Contest.State, Contest.RewardComponent.IsItTimeToGetReward));
        Assert.Equal("6 AT_END", Until(20.01));
        // Season 3 is over and season 4 begins only at 10:00 the next day, so the machine has
        // nothing to offer in between.
        Assert.False(Contest.IsUsable);
        Until(24.01); // midnight reads the events anew
        Assert.Equal("7 AT_START", Until(34.01));
        Assert.Equal(
            (7, EGameEventState.Attendance, false),
            (Contest.id, Contest.State, Contest.JoinComponent.IsJoined)
        );
    }

    [Fact]
    public void A_stage_adds_its_points_to_its_own_report()
    {
        Until(10.01);
        Join();
        // The score of a stage is its number of stars here, so the first result brings 3 and the
        // second 0.
        Contest.ScoreComponent.IncrementScoreFunc = static result => result.Get(GameResult.EKey.StarCount, 0);
        List<JsonNode> report = [];
        GameEventScheduler.Instance.SaveContestEventScore(report, new(1, 1, 3, 300, 3));
        GameEventScheduler.Instance.SaveContestEventScore(report, new(1, 1, 0, 0, 0));
        // The key is the contest_id of the row, not its id 6. A result without points adds no
        // entry.
        Assert.Equal("""{"1":3}""", Assert.Single(report)["args"]["score_set"].Value);
    }

    [Fact]
    public void A_ruby_mine_pays_out_with_each_new_stage()
    {
        Statics.Instance.Parse(
            JsonNode.Parse(
                """
                {"game_event": {"version": 10, "data": [{"id": 9, "event_id": 1008, "conn_data_id": "1", "market": "all", "max_ver": "9.9.9", "start_at": "2026-01-01", "end_at": "2026-02-01", "etc": "{\"expire_day\": 30}"}]},
                 "ruby_mine": {"version": 1, "data": [{"id": 1, "conn_id": 1, "offer": 2, "group_id": 5, "max_step": 3}]},
                 "event_reward": {"version": 1, "data": [{"id": 1, "group_id": 5, "grade": 0, "item_ids": "1:0:99"}, {"id": 2, "group_id": 5, "grade": 1, "item_ids": "1:0:10"}, {"id": 3, "group_id": 5, "grade": 2, "item_ids": "1:0:20"}]}}
                """
            )
        );
        // The scheduler has to be reset after the new table was read, or it would go on with the
        // events of the constructor.
        GameEventScheduler.Instance.Reset();
        Assert.True(
            Model.ParseServerResponse(
                0,
                """
                {"data": {"event_info_set": {"1008": {"offer_id": "2", "created": "1767225600", "progress": "{\"ss\":2,\"ep\":2,\"st\":40}"}}, "event_reward_step_set_set": {"1008": {"1": {}}}}}
                """
            )
        );

        WorldMap.WorldMapSceneMain.SetOpenParam(new() { WorldType = EWorldType.SPACE });
        var helper = WorldMap.WorldMapGameEventHelper.Instance;
        helper.Init();
        var mine = GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_RUBY_MINE>()!;
        // Progress stands at stage 40 and step 1 is already taken, so stages 41 and 42 carry the
        // rewards of grades 1 and 2. With max_step 3 nothing is left for stage 43.
        Assert.Equal(
            ["", "1:0:10", "1:0:20", ""],
            ((int[])[40, 41, 42, 43]).Select(stage => helper.GetStageRewardItem(stage)?.Single().GetItemIds() ?? "")
        );
        List<JsonNode> report = [];
        mine.GetBatchForAddStepReward(report, 2, 41);
        mine.GetBatchForAddStepReward(report, 1, 42);
        mine.GetBatchForAddStepReward(report, 2, 42);
        // Three calls leave one entry, for step 2, the one after the step that the server's answer
        // already holds.
        Assert.Equal("2", Assert.Single(report)["args"]["steps"].Value);
    }

    [Fact]
    public void Popups_show_once_a_season()
    {
        Until(10.01);
        Join();
        GameEventScheduler.Instance.SendPayingMessageToEventReceiver();
        // Each element runs the whole sequence once, in order: the first run shows the start popup
        // and the second finds nothing new.
        Assert.Equal(
            [1, 0],
            ((int[])[1, 2]).Select(_ => Shown(GameEventPopupController.Instance!.ShowAllStartPopups()))
        );

        (bool, bool)? answer = null;
        GameEventPopupController.Instance!.ShowContinuePopup(new(), (isShown, goesOn) => answer = (isShown, goesOn));
        // There is no top popup at first, so this tries again until one is there and accepts the
        // back button.
        Online.Until(() => PopupManager.Instance.topPopup?.OnCloseBackButton() == true);
        Online.Until(() => answer is not null);
        Assert.Equal((true, false), answer);

        Until(20.01);
        GameEventPopupController.Instance!.ShowContinuePopup(new(), (isShown, goesOn) => answer = (isShown, goesOn));
        // The old answer was (true, false), so this passes only if the call has answered anew
        // before it returns.
        Assert.Equal((false, false), answer);
    }

    static int Shown(System.Collections.IEnumerator sequence)
    {
        var (step, shown) = (StepRunner.Start(sequence), 0);
        // The condition also does the work: at each check it closes and counts the popup on top,
        // until the sequence has ended.
        Online.Until(() =>
        {
            if (PopupManager.Instance.topPopup?.OnCloseBackButton() == true)
                shown++;
            return step.IsDone;
        });
        return shown;
    }
}
