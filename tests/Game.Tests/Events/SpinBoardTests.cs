/*
 * Drives the spin board through the real map, stages and server: missions done in stages pay lucky
 * coins, spins use them up, and each prize is shown in a popup. Most tests start on the map with
 * the SPIN event, report a stage's special blocks through ClearWithBlocks or ResultWith, and open
 * the board from its map banner with OpenBoard. They then compare the popups with LuckyCoins,
 * SpinsMade and StepsDone. The clock is simulated, so a test moves to another day's missions by
 * adding to Now.
 */
using KZMGameEventMachine;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static KZMGameEventMachine.GameEventMachine_SPIN;
using static ServerDatas.Friend;

namespace Zemvora2.Tests;

/// <summary>The spin board from its missions to its prizes, with the real content and server.</summary>
public sealed class SpinBoardTests : WatchedStageTest
{
    [Fact]
    public void Stages_pay_coins_the_fifth_spin_is_double_and_a_prize_that_was_cut_off_shows_later()
    {
        StartOnMap(stage: 5, events: [EGameEventId.SPIN]);
        var board = OpenBoard();
        Press(board.BTN_roullet);
        Assert.Equal("0", Opened<PopupSpinBoardCoin>().TXT_required_coin.Text);
        SkipToRest();

        // Only the stripes mission can finish on the first day, because a fake clear is not
        // counted as a stage played. It pays the 15 coins that the note must show.
        ClearWithBlocks();
        Until(() => SceneManager.FindFirst<PopupSpinBoardIndicator>()?.TXT_reward.Text.Contains("15") == true);
        SkipToRest();
        Assert.Contains("CLEAR", TextOf(OpenBoard()));
        SkipToRest();
        for (var day = 2; day <= 4; day++)
        {
            Now += TimeSpan.FromDays(1);
            ClearWithBlocks();
            SkipToRest();
        }
        // Each finished mission pays 15: stripes on day 1, circles and the invitation on day 2,
        // blocks of chance on day 3, stripes and circles on day 4. That makes 15 + 30 + 15 + 30 =
        // 90.
        Assert.Equal(90, LuckyCoins); // a guest has nobody to invite, so that mission was done from the start

        board = OpenBoard();
        for (var spin = 1; spin < TERM_DOUBLE; spin++)
        {
            Press(board.BTN_roullet);
            // A second click while the wheel turns must not buy another spin, and the back button
            // must not close the board. An extra spin would upset the totals at the end of the
            // test.
            board.BTN_roullet.Click();
            Assert.False(board.OnCloseBackButton());
            var prize = Opened<PopupSpinBoardReward>();
            // The first view belongs to a single prize and the other two to the double one, so the
            // double spin below expects the opposite pattern.
            Assert.Equal([true, false, false], prize.eventRewards.Select(view => view.IsActiveAndEnabled));
            var won = new ItemIdsData(Model.reward_list.Single().item_ids);
            Assert.Contains($"{won.item_count}", prize.eventRewards[0].TXT_reward_info.Text);
            // The wheel must stop where the server's draw says. The slot with the greatest world Y
            // counts as the one under the pointer, and its sprite has to name the item in the
            // reward list.
            var underPointer = board.IMG_prize_LIST.MaxBy(slot => slot.Object.WorldPosition2.Y)!;
            Assert.Equal($"item_{won.item_type}_{won.item_subId}", underPointer.Sprite!.Name);
            Press(prize.BTN_confirm);
            Pass(2.5);
        }

        // The game is started anew once the reward is cached but before its popup has been
        // confirmed. The cache must survive that, bring the popup up on the map, and be empty
        // afterwards.
        Press(board.BTN_roullet_double);
        Until(() => Current!.CheckRewardCache());
        StartToWorlds();
        EnterMap();
        var kept = SkipTo<PopupSpinBoardReward>();
        Assert.Equal([false, true, true], kept.eventRewards.Select(view => view.IsActiveAndEnabled));
        Assert.All(kept.eventRewards.Skip(1), view => Assert.Matches(@"\d", view.TXT_reward_info.Text));
        // Four single spins and the double one make 5, and together they took 50 of the 90 coins.
        Assert.Equal((40, 5, false), (LuckyCoins, SpinsMade, Current!.CheckRewardCache()));
    }

    [Fact]
    public void The_server_bounds_counts_and_refuses_other_days_and_unpaid_spins()
    {
        StartOnMap(events: [EGameEventId.SPIN]);
        Finish(Current!.OnStageStart());
        Assert.Equal((1, 2), (Current.StepsDone(EMissionType.PLAY), LuckyCoins));
        Current.ShowIndicator();

        // A claim of 99 plays moves the mission by one step only, from 1 to 2, and pays 2 more
        // coins.
        Assert.True(Ask(done => Server.Instance.spinboard_update(done, 1, (int)EMissionType.PLAY, 99)));
        Assert.Equal((2, 4), (Current.StepsDone(EMissionType.PLAY), LuckyCoins));
        // The circles mission belongs to day 2 and the clock still stands on day 1, so the server
        // refuses it.
        Assert.False(Ask(done => Server.Instance.spinboard_update(done, 2, (int)EMissionType.CIRCLE, 5)));
        // The 4 coins earned so far don't pay for a spin, and the request goes straight to the
        // server, past the board's own check.
        Assert.False(Ask(done => Current.CallServerMethodPlaySpin(done.Invoke)));
    }

    [Fact]
    public void A_stage_started_from_the_map_counts_as_played_and_reports_its_blocks()
    {
        StartOnMap(stage: 3, events: [EGameEventId.SPIN]);
        Map.ShowCurrentStageReadyPopup();
        Press(Opened<PopupStageReady>().BTN_Start);
        Until(static () => SceneManager.FindFirst<GameEngine>() is { IS_TOUCHABLE: true });
        // Forgets the calls made up to the start of the stage, so that the count below holds only
        // those that its end sends.
        Network.Asked.Clear();
        Win();

        Assert.Equal(1, Current!.StepsDone(EMissionType.PLAY));
        Assert.Equal(2, Network.Asked.Count(static call => call == "batch")); // the result, then the blocks
        Until(() =>
            SceneManager.FindFirst<PopupSpinBoardIndicator>()?.TXT_reward.Text.Contains($"{LuckyCoins}") == true
        );
    }

    [Fact]
    public void A_lost_answer_costs_one_spin_and_the_open_board_follows_the_days_to_the_end()
    {
        // The loop leaves the clock on day 3 with the coins of two days, so the board opens with
        // unspent coins and a day still to come.
        StartOnMap(stage: 5, events: [EGameEventId.SPIN]);
        for (var day = 1; day <= 2; day++)
        {
            ClearWithBlocks();
            SkipToRest();
            Now += TimeSpan.FromDays(1);
        }
        var board = OpenBoard();
        var coins = LuckyCoins;

        // The server carries out this spin but its answer never arrives. The next press must
        // therefore deliver that same spin, which is why two presses cost COST_ROULETTE once and
        // count as one spin.
        Network.LoseAnswerOnce("zvroulette/pick");
        Press(board.BTN_roullet);
        Assert.Contains("GAMEEVENT_SPIN_ERROR_MESSAGE".Locale(), AnswerAlert());
        Until(() => !board.IsSpinning);
        Press(board.BTN_roullet);
        Press(Opened<PopupSpinBoardReward>().BTN_confirm);
        Until(() => !board.IsSpinning);
        Assert.Equal((coins - COST_ROULETTE, 1), (LuckyCoins, SpinsMade));

        var mission = board.OBJ_mission_first.Get<SpinBoardMissionInfo>()!.TXT_missionName;
        var yesterday = mission.Text;
        // The board stays open while the day changes. The first mission goes from day 3's stages
        // to day 4's stripes, so its name must change without the board being reopened.
        Now += TimeSpan.FromDays(1);
        Until(() => mission.Text != yesterday);

        Now = Event!.End + TimeSpan.FromSeconds(1);
        Pass(2);
        Assert.Equal("CONTEST_STATUS_ENDED".Locale(), board.TXT_time.Text);
        Assert.False(board.BTN_roullet.IsActiveAndEnabled);
    }

    [Fact]
    public void Who_has_called_all_sleepers_has_done_the_mission_in_every_round()
    {
        StartOnMap(platform: Sns.Platform.YELKO, events: [EGameEventId.SPIN]);
        for (var round = 1; round <= 2; round++)
        {
            // Rounds are 14 days apart and the mission of waking friends falls on the fifth day,
            // so the clock goes to 4.1 days after the start and then to 18.1.
            Now = Event!.Start + TimeSpan.FromDays(4.1 + 14 * (round - 1));
            StartToWorlds(Sns.Platform.YELKO);
            SendPlatformMessages();
            EnterMap();
            SkipToRest();
            // The list is fixed before the calls begin, since a friend's status may change once
            // called and a lazy query would then skip or lose entries.
            var sleepers = AppFriendManager
                .Instance.Friends.Where(static friend =>
                    friend.Status is EFriendStatus.SLEEP or EFriendStatus.DEEP_SLEEP
                )
                .ToList();
            Assert.Equal(2, sleepers.Count);
            foreach (var (called, sleeper) in sleepers.Index())
            {
                // In the second round this starts at 0 again, which shows that the steps of the
                // first round are not carried over.
                Assert.Equal(called, Current!.StepsDone(EMissionType.AWAKE));
                var coins = LuckyCoins;
                Assert.True(Ask(done => sleeper.TryWakeUp(done.Invoke)));
                Current.CallServerMethodOfSpinEvent(EMissionType.AWAKE, 1);
                // Waits for more than the number called, not for exactly one more: with only two
                // sleepers the last call has to bring the mission to MISSION_STEP_MAX.
                Until(() => Current.StepsDone(EMissionType.AWAKE) > called);
                var won = $"{LuckyCoins - coins}";
                Until(() => SceneManager.FindFirst<PopupSpinBoardIndicator>()?.TXT_reward.Text.Contains(won) == true);
            }
            // The coins are 15 after either round, not 30 after the second, so a new round also
            // begins with an empty purse.
            Assert.Equal((MISSION_STEP_MAX, 15), (Current!.StepsDone(EMissionType.AWAKE), LuckyCoins));
        }
    }

    [Theory]
    [InlineData(1, "0/1", "3/4")] // stages, stripes
    [InlineData(2, "1/2", "0/1")] // circles, invitations
    [InlineData(3, "0/1", "0/1")] // stages, blocks of chance
    [InlineData(4, "3/4", "1/2")]
    public void Each_special_block_of_a_stage_counts_for_its_own_mission(int day, string first, string second)
    {
        StartOnMap(stage: 5, events: [EGameEventId.SPIN]);
        Now += TimeSpan.FromDays(day - 1);
        // The stage end is reported without a stage start, so missions that count stages stay at
        // 0. Three stripes and one circle fall short of their goals of 4 and 2, which keeps the
        // counters readable as 3/4 and 1/2.
        Finish(Current!.OnStageEnd(ResultWith(stripes: 3, circles: 1, chances: 0)));
        Assert.Equal(0, Current.StepsDone(EMissionType.RANDOM)); // a step done would look alike: the next has the same goal
        var missions = OpenBoard();
        Assert.Equal(
            [first, second],
            [
                missions.OBJ_mission_first.Get<SpinBoardMissionInfo>()!.TXT_mission_count.Text,
                missions.OBJ_mission_second.Get<SpinBoardMissionInfo>()!.TXT_mission_count.Text,
            ]
        );
    }

    /// <summary>
    /// Needs the map in view with the SPIN event running, since the banner is looked up there and a
    /// missing one fails at once.
    /// </summary>
    static PopupSpinBoardMain OpenBoard()
    {
        Press(SceneManager.FindFirst<WorldMapBanner_SPIN>()!.BTN_Button);
        return Opened<PopupSpinBoardMain>();
    }

    [Fact]
    public void The_notes_of_two_events_come_one_after_the_other()
    {
        StartOnMap(stage: 5, events: [EGameEventId.BAKERY, EGameEventId.SPIN]);
        ClearWithBlocks(stage: 4); // a lesson brings no materials
        List<string> seen = [];
        // Samples the visible notes at every check until all are gone. Two notes seen together
        // would be recorded as one joined name and break the comparison below, and Distinct keeps
        // the order of first appearance, so the sequence is tested too.
        Until(() =>
        {
            var notes = SceneManager.AllRoots().SelectMany(Autopilot.Shown<PopupIndicator>).ToList();
            var visible = notes.Where(static note => note.GetInChildren<Animator>()!.Get<CanvasGroup>()!.Alpha > 0);
            seen.Add(string.Join(" and ", visible.Select(static note => note.GetType().Name)));
            return notes.Count == 0 && seen.Any(static names => names != "");
        });
        Assert.Equal(
            [nameof(PopupBakeryEventClearStageReward), nameof(PopupSpinBoardIndicator)],
            seen.Where(static names => names != "").Distinct()
        );
    }

    /// <summary>A fake clear makes no blocks, so they are reported as a real stage's end does.</summary>
    static void ClearWithBlocks(int stage = 1)
    {
        // The blocks are reported while the fake game is open, and only then is the clear clicked.
        // The 90 of each kind exceed what any block mission asks for, so that day's block missions
        // finish in one go.
        var fake = OpenFakeGame(stage);
        Finish(Current!.OnStageEnd(ResultWith(stripes: 90, circles: 90, chances: 90)));
        fake.BTN_Clear.Click();
        Until(static () => Scene == ESceneType.WorldMapScene);
    }

    static GameResult ResultWith(int stripes, int circles, int chances) =>
        new GameResult(1, 1, (int)EStageClearType.Clear_SameStars, 300, 3)
            .Set(GameResult.EKey.StraightBlivCount, stripes)
            .Set(GameResult.EKey.CircleBlivCount, circles)
            .Set(GameResult.EKey.RandomBlivCount, chances);
}
