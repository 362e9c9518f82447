/*
 * Follows the running contest, in which turns left at the end of a stage become metres, and the
 * rank by metres decides the reward. The tests clear stages, or really play one with WinWith, then
 * compare the clear effect, the track and the letters that bring the prize. Rivals run on as the
 * test clock moves, so jumps of Now change the ranking; LeadTheRace holds them still where the
 * player must win. Effect can be read only while the stage clear popup is up, that is, before
 * SkipToRest.
 */
using KZMGameEventMachine;
using Zemvora2.InGame;
using Zemvora2.Play;

namespace Zemvora2.Tests;

/// <summary>The running contest from its line in the plan to its reward, with the real content and server.</summary>
public sealed class RunningContestTests : GameTest
{
    /// <summary>
    /// One letter for each of the three goods in OnlyFirstPrize, so the two must change together.
    /// </summary>
    const int FirstPrizeLetters = 3;

    /// <summary>The first rank is also the last that wins something.</summary>
    const string OnlyFirstPrize =
        """[{"id": 30101, "group_id": 301, "grade": 1, "item_ids": "1:0:30,3:5:2,2:0:3000"}]""";

    static GameEventMachine_RUNNING_END Race => GameEventMachine_RUNNING_END.Current!;
    static WorldMapBanner_RUNNING_END Banner => SceneManager.FindFirst<WorldMapBanner_RUNNING_END>()!;
    static GameEventStageClearEffect_RUNNING_END Effect =>
        Opened<PopupStageClear>().GetInChildren<GameEventStageClearEffect_RUNNING_END>()!;

    /// <summary>Of the runner behind and of the one ahead.</summary>
    static (string, string) Metres => (Effect.TXT_Score_Left.Text, Effect.TXT_Score_Right.Text);

    [Fact]
    public void A_player_is_entered_on_arriving_and_greeted_once()
    {
        BeginEvents(EGameEventId.RUNNING_END);
        Now += TimeSpan.FromDays(1);
        StartToWorlds();
        EnterMap();

        Press(SkipTo<PopupGameEventStart_RUNNING_END>().BTN_btnOk);
        var track = Opened<PopupRunningMain>();
        Assert.Equal((10, 10), (Race.GroupComponent.CurrentRank, Race.GroupComponent.Members!.Count));
        Assert.Equal(9, Race.GroupComponent.Members.Count(member => member.ProfileUrl.EndsWith(".png")));
        Assert.Equal(MyLane(track).RT_Start.Anchored, MyLane(track).RT_Thumbnail.Anchored);

        Press(track.BTN_btnRewardInfo);
        Assert.Contains("x30", TextOf(Opened<PopupRunningRewardInfo>()));
        SkipToRest();
        StartToWorlds();
        EnterMap();
        // The wait ends at rest or at a greeting, so a null TopPopup shows that no second greeting
        // came.
        SkipPopupsUntil(() => IsAtRest || TopPopup is PopupGameEventStart_RUNNING_END);
        Assert.Null(TopPopup);
    }

    [Fact]
    public void A_played_stage_shows_its_metres_in_the_bonus_the_result_and_on_the_track()
    {
        StartOnMap(stage: 5, events: [EGameEventId.RUNNING_END]);
        Assert.True(InGameScene.Choose(EWorldType.ISLAND, 5));
        AppControllers.Instance.StartGame();
        Load(ESceneType.InGameScene);
        Until(() => SceneManager.FindFirst<GameEngine>() is { IS_TOUCHABLE: true });

        WinWith(turnsLeft: 12);
        // A first clear pays 5 metres for each turn left, so 12 turns make 60.
        Until(() => SceneManager.FindFirst<InGameLastBliv>()?.TXT_distance?.Text == "60");
        Until(() => Scene == ESceneType.WorldMapScene);

        Assert.Equal(("turnaround", "60m"), (Effect.DB_Effect.GetPlayingLabel(), Effect.TXT_Score_Right.Text));
        Assert.True(Effect.TXT_Message.IsActiveAndEnabled);
        SkipToRest();
        Press(Banner.BTN_Button);
        var lane = MyLane(Opened<PopupRunningMain>());
        Assert.Equal(("60m", lane.RT_End.Anchored), (lane.TXT_txtDistanceMe.Text, lane.RT_Thumbnail.Anchored));
    }

    [Fact]
    public void A_replay_counts_once_and_who_passes_nobody_learns_how_far_the_next_is()
    {
        StartOnMap(events: [EGameEventId.RUNNING_END]);
        Clear(1, turnsLeft: 1);
        SkipToRest();
        Clear(1, turnsLeft: 2);
        // The first clear gave 1 turn at 5 metres and the replay 2 turns at 1 metre, which makes
        // 7.
        Assert.Equal(("rank1", 7), (Effect.DB_Effect.GetPlayingLabel(), Race.ScoreComponent.MyScore));
        Assert.Equal(($"{Race.GroupComponent.Members![1].Score}m", "7m"), Metres);

        Now += TimeSpan.FromDays(5);
        Restart();
        Clear(1, turnsLeft: 0);

        var (members, rank) = (Race.GroupComponent.Members!, Race.GroupComponent.CurrentRank);
        // Members are in rank order from index 0, so the runner just ahead of rank 4 is at index
        // 2. The last replay left no turns and added nothing, so the player still has 7.
        var expected = "GAMEEVENT_RUNNING_END_MSG_STAY".Locale(rank - 1, members[rank - 2].Score - 7);
        Assert.Equal(("stay", expected), (Effect.DB_Effect.GetPlayingLabel(), Effect.TXT_Message.Text));
        Assert.Equal(("7m", $"{members[rank - 2].Score}m"), Metres);
    }

    [Fact]
    public void Who_has_run_as_far_as_the_next_is_told_so()
    {
        StartOnMap(events: [EGameEventId.RUNNING_END]);
        // Both clears leave no turns and so add no metres, which keeps the player level with the
        // rival just ahead.
        Clear(1, turnsLeft: 0);
        SkipToRest();
        Clear(1, turnsLeft: 0);
        var rank = Race.GroupComponent.CurrentRank;
        Assert.Equal("GAMEEVENT_RUNNING_END_MSG_LEVEL".Locale(rank - 1), Effect.TXT_Message.Text);
    }

    [Fact]
    public void Each_runner_stands_on_the_track_by_their_share_of_the_leaders_way()
    {
        StartOnMap(events: [EGameEventId.RUNNING_END]);
        Now += TimeSpan.FromDays(3);
        Restart();
        Press(Banner.BTN_Button);
        var lanes = Opened<PopupRunningMain>()
            ._tableView.GetEnabledTableViewCell.Values.SelectMany(static line => line)
            .Where(static lane => lane.IsActiveAndEnabled);

        foreach (var lane in lanes)
        {
            var name = lane.TXT_txtNicknameMe.IsActiveAndEnabled ? lane.TXT_txtNicknameMe : lane.TXT_txtNicknameOther;
            var runner = Race.GroupComponent.Members!.Find(member => member.Name == name.Text)!;
            // Share of the lane between start and end: a runner with 50 metres stands at 0.25 when
            // the leader has 200. The three days above give the leader metres to divide by.
            var way =
                (lane.RT_Thumbnail.Anchored.X - lane.RT_Start.Anchored.X)
                / (lane.RT_End.Anchored.X - lane.RT_Start.Anchored.X);
            Assert.Equal((float)runner.Score / Race.GroupComponent.Members[0].Score, way, tolerance: 0.01f);
            Assert.Equal(
                runner.Rank > 3 ? $"{runner.Rank}" : "",
                lane.TXT_Rank.IsActiveAndEnabled ? lane.TXT_Rank.Text : ""
            );
        }
    }

    [Fact]
    public void Rivals_who_pass_during_a_stage_are_seen_only_after_its_result()
    {
        StartOnMap(events: [EGameEventId.RUNNING_END]);
        Clear(1, turnsLeft: 1);
        SkipToRest();
        // No restart follows, so the game does not yet know how far the rivals ran in these hours;
        // the effect still ranks by the old list, and the new one shows once the result is closed.
        Now += TimeSpan.FromHours(20);

        Clear(1, turnsLeft: 0);

        Assert.Equal("rank1", Effect.DB_Effect.GetPlayingLabel());
        SkipToRest();
        Assert.InRange(Race.GroupComponent.CurrentRank, 2, 10);
    }

    [Fact]
    public void The_banner_pays_when_the_reward_time_comes_while_the_track_is_open()
    {
        LeadTheRace();
        Now = Event!.RewardAt - TimeSpan.FromSeconds(30);
        Restart();
        Press(Banner.BTN_Button);
        var track = Opened<PopupRunningMain>();
        Pass(35);
        Assert.Equal("CONTEST_STATUS_ENDED".Locale(), track._status.TXT_TimeLeft.Text);
        SkipToRest();

        Assert.Equal("WORLD_MAP_BANNER_GET_REWARD".Locale(), Banner.TXT_Timer.Text);
        Press(Banner.BTN_Button);
        var ceremony = Opened<PopupGameEventReward_RUNNING_END>();
        Assert.False(ceremony.OnCloseBackButton());
        Press(ceremony.BTN_btnGet);
        Assert.Equal("r1", Opened<PopupRunningRewardSecond>().SDB_Box.LastAnimationName);
        SkipToRest();

        Press(Banner.BTN_Button);
        Opened<PopupRunningMain>();
        Assert.Equal(FirstPrizeLetters, Presents());
        Managers.MessageManager.Instance.GetMessages(out var letters);
        var fromTheRun = letters.Where(letter => letter.Desc.Contains("RUNNING_END_NAME".Locale()));
        // The prize comes as letters of type 1011, which Presents counts; type 1056 arrives beside
        // them and stays out of that count.
        Assert.Equal([1011, 1056], fromTheRun.Select(letter => (int)letter.MessageType).Distinct().Order());
    }

    [Fact]
    public void A_reward_whose_answer_is_lost_is_paid_once_and_shown_after_a_restart()
    {
        LeadTheRace();
        Now = Event!.RewardAt + TimeSpan.FromDays(1);
        // Each answer to this call is lost, not just the first, until the predicate is replaced
        // below; that has to happen before the second start, or the reward could not be shown
        // there.
        Network.IsAnswerLost = call => call == "contest/reward";
        StartToWorlds();
        EnterMap();
        Until(() => Network.Asked.Contains("contest/reward"));
        Pass(1);
        Network.IsAnswerLost = _ => false;

        StartToWorlds();
        EnterMap();
        SkipTo<PopupGameEventReward_RUNNING_END>();
        SkipToRest();
        Restart();

        Assert.Equal(FirstPrizeLetters, Presents());
    }

    /// <summary>
    /// Puts the player first with two clears of 99 turns left. Rivals are stopped and the reward
    /// table is written before StartOnMap, so that the event starts with both in force.
    /// </summary>
    void LeadTheRace()
    {
        LetRivalsRest();
        WriteTable("event_reward", OnlyFirstPrize);
        StartOnMap(events: [EGameEventId.RUNNING_END]);
        foreach (var stage in (int[])[1, 2])
        {
            Clear(stage, turnsLeft: 99);
            SkipToRest();
        }
    }

    static int Presents() => Model.message_set.Values.Count(letter => letter.m_type == 1011);

    /// <summary>
    /// The own-name label is switched on only in the player's lane, and Single fails if none or
    /// several have it.
    /// </summary>
    static PopupRunningMainTableViewCell MyLane(PopupRunningMain track) =>
        track
            ._tableView.GetEnabledTableViewCell.Values.SelectMany(line => line)
            .Single(lane => lane.TXT_txtNicknameMe.Object.ActiveSelf);

    /// <summary>Plays as the auto-player does, and never has more than that left after a move.</summary>
    static void WinWith(int turnsLeft)
    {
        var engine = SceneManager.FindFirst<GameEngine>()!;
        engine.RunningTutorial?.Quit();
        var player = new AutoPlayer(engine);
        while (!engine.IsLastBlivRunning)
        {
            // Set again before each move, since a move uses up one turn: with 12 wanted, 13 is set
            // and 12 remain when the bonus begins.
            GameInfo.INDEX_REMAIN_TURN = turnsLeft + 1;
            Assert.True(player.ChooseMove() is var (from, to) && engine.TrySwap(from, to));
            // Waits until the board is still or the bonus has begun, so that the next move is
            // chosen on a settled board.
            Until(() => !engine.IS_RUNNING || engine.IsLastBlivRunning);
        }
    }
}
