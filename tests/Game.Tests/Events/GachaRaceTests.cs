/*
 * Plays the capsule race on the test clock: cleared stages earn swans, 60 swans win a first-come
 * reward, and after RewardAt the rank is paid in coins that draw capsules. The tests move Now,
 * often with a restart after it so that the game takes in the new time. GatherSwansToTheGoal and
 * Draw do the repeated play, while Current, Model and Coins hold the state that is compared.
 */
using KZMGameEventMachine;
using static KZMGameEventMachine.GameEventMachine_GACHA;

namespace Zemvora2.Tests;

/// <summary>The capsule race from the first swan to the last capsule, with the real content and server.</summary>
public sealed class GachaRaceTests : GameTest
{
    const string Pick = "gacharace/pick";

    static WorldMapBanner_GACHA Banner => SceneManager.FindFirst<WorldMapBanner_GACHA>()!;
    static int MyDraws => Model.gacharace_history_list.Count(draw => draw.user_id == Model.user_id);

    [Fact]
    public void Swans_win_a_first_come_reward_and_become_coins_that_draw_capsules()
    {
        BeginEvents(EGameEventId.GACHA);
        StartToWorlds();
        EnterMap();
        var start = SkipTo<PopupGameEventStart_GACHA>();
        Assert.False(start.BTN_btnOk.IsActiveAndEnabled);
        Pass(2.5);
        Press(start.BTN_btnOk);
        Assert.Contains($"{Current!.GachaEvent!.comp_swan_count}", TextOf(Opened<PopupGachaEventMain>()));

        GatherSwansToTheGoal();
        Assert.Contains("x15", TextOf(SkipTo<PopupGachaFirstReward>()));
        SkipToRest();
        // The loop stopped at exactly 60, as first clears give 10 each; this replay of stage 3
        // adds 3, which makes 63, and must not take a second first-come place.
        Clear(3);
        SkipToRest();
        Assert.Equal((63, 1), (Current.ScoreComponent.MyScore, Model.gacharace_firstcome_list.Count));

        Now = Event!.RewardAt + TimeSpan.FromHours(1);
        StartToWorlds();
        EnterMap();
        var reward = SkipTo<PopupGameEventReward_GACHA>();
        var coins = Current.RewardComponent.GoodsOfRank(Current.GroupComponent.CurrentRank)[0].item_count;
        Assert.Equal($"x{coins}", reward.TXT_CoinCount.Text);
        Press(reward.BTN_Ok);
        var machine = Opened<PopupGachaEventCapsule>();
        for (var coin = 0; coin < coins; coin++)
            Draw(machine);
        Assert.Equal((0, coins, true), (Coins, MyDraws, machine.IMG_abOne.IsActiveAndEnabled));
        Pass(0.6);
        Assert.Contains("WORLD_MAP_BANNER_RESULT_COMFIRM".Locale(), Banner.TXT_Timer.Text);
        // Rivals draw as well, so the lower bound asks for at least one capsule besides the
        // player's own.
        Assert.InRange(Model.gacharace_history_list.Count, coins + 1, 29);

        // In the end the rivals have emptied the machine, and no prize was drawn more often than it was there.
        Now += TimeSpan.FromDays(2);
        Restart();
        Press(Banner.BTN_Button);
        Press(Opened<PopupGachaEventCapsule>().BTN_btnShowCapsule);
        var winners = Opened<PopupGachaEventResult>();
        var prizes = winners.ConvertTo();
        Assert.Equal(prizes.Select(prize => prize.rareness).OrderDescending(), prizes.Select(prize => prize.rareness));
        Assert.All(prizes, prize => Assert.Equal(prize.totalNicknameCount, prize.nickNames.Length));
        Assert.All(Current.GroupComponent.Members!, member => Assert.Contains(member.Name, TextOf(winners)));
    }

    [Fact]
    public void Rivals_who_were_quicker_take_the_first_places_and_the_rest_go_out_by_rank()
    {
        StartOnMap(events: [EGameEventId.GACHA]);
        // With only two hours left, rivals have already had time to reach 60 swans, so the player
        // comes in behind them.
        Now = Event!.RewardAt - TimeSpan.FromHours(2);
        Restart();
        GatherSwansToTheGoal();
        var won = SkipTo<PopupGachaFirstReward>();
        var places = Model.gacharace_firstcome_list;
        // The player has just arrived and so is last in the list; with 4 places taken, the reward
        // is the one at index 3.
        var promised = new ItemIdsData(Current!.FirstComeRewards.ElementAt(places.Count - 1).item_ids);
        // The space after the number keeps x1 from matching x15.
        Assert.Contains($"x{promised.item_count} ", TextOf(won));
        SkipToRest();
        Press(Banner.BTN_Button);
        var rows = Opened<PopupGachaEventMain>().ConvertTo();
        Assert.Equal(["first", "second", "third", "4"], rows.Take(4).Select(BadgeOf));

        Assert.InRange(places.Count, 2, 9);
        Assert.Equal(Model.user_id, places[^1].user_id);
        Assert.Equal("GUEST_NAME".Locale(), rows.Single(row => row.isMe).nickname);
        Assert.All(rows, row => Assert.Equal(row.swanCount >= 60, row.gotFirstComeItem));
        // Rewards already won are skipped, and the rest must stand in order on the rows without
        // one: with 4 places taken, the fifth reward goes to the first such row.
        Assert.Equal(
            Current!.FirstComeRewards.Skip(places.Count).Select(reward => reward.item_ids),
            rows.Where(row => !row.gotFirstComeItem).Select(row => row.firstComeItemId)
        );

        // Reads what a row shows as its rank by filling a fresh cell: the picture's name if the
        // badge is on, else the text. A sprite name shaped a:b_first splits into a, b and first,
        // and the third piece is returned.
        static string BadgeOf(GachaEventMainTableView.UserData row)
        {
            var line = Layout.Create<GachaEventMainTableViewCell>();
            line.SetData(row);
            return line.ABC_abcTopRank.IsActiveAndEnabled
                ? line.ABC_abcTopRank.CurrentImage.Sprite!.Name.Split(':', '_')[2]
                : line.TXT_txtRank.Text;
        }

        Press("BTN_btnRewardInfo");
        var rewards = Autopilot.Shown<GachaEventRewardInfoItem>(Opened<PopupGachaEventRewardInfo>().Object);
        Assert.Equal(places.Count, rewards.Count(reward => reward.IMG_abStamp.IsActiveAndEnabled));
    }

    [Fact]
    public void A_stage_earns_swans_by_how_it_ended()
    {
        StartOnMap(stage: 5, events: [EGameEventId.GACHA]);
        (int Season, int Stage, EStageClearType End, int Swans)[] cases =
        [
            (1, 4, EStageClearType.Clear_First, 10),
            (1, 4, EStageClearType.Clear_PlusStars, 3),
            (1, 4, EStageClearType.Defeat, 1),
            (1, 4, EStageClearType.Out, 1),
            (1, 1, EStageClearType.Clear_First, 0), // the tutorial
            (1, 99999, EStageClearType.Clear_First, 0),
        ];
        foreach (var (season, stage, end, swans) in cases)
        {
            var result = new GameResult(season, stage, (int)end, 300, 3);
            Assert.Equal(swans, Current!.ScoreComponent.IncrementScoreFunc!(result));
        }
    }

    [Fact]
    public void Who_has_cleared_all_of_space_earns_more_in_its_last_episode_and_in_the_daily_stages()
    {
        BeginEvents(EGameEventId.GACHA);
        StartToWorlds();
        // Standing one past the last stage means that all of them are cleared.
        Reach(Space.MaxStageId + 1, EWorldType.SPACE);
        Restart(EWorldType.SPACE);
        Assert.True(Ask(static done => Server.Instance.dailystage(done)));
        var daily = Managers.DailyStageManager.Instance.Stages.Select(stage => stage.StageId).ToList();
        var plain = Enumerable.Range(20, 10).Except(daily).First();
        static int SwansOfReplay(int stage) =>
            Current!.ScoreComponent.IncrementScoreFunc!(
                new GameResult(Space.SeasonId, stage, (int)EStageClearType.Clear_SameStars, 300, 3)
            );

        // A replay without new stars gives 3 in the plain stage, but 10, as much as a first clear,
        // in the last episode and in a daily stage. The lowest daily stage is the one farthest
        // from the last stage.
        Assert.Equal([10, 10, 3], ((int[])[Space.MaxStageId, daily.Min(), plain]).Select(SwansOfReplay));
    }

    [Fact]
    public void Who_can_not_enter_without_a_connection_reads_why()
    {
        StartOnMap(events: [EGameEventId.GACHA]);
        Network.IsAway = static _ => true;
        Press(Banner.BTN_Button);
        Until(static () => TopPopup is SimplePopup { TakesInput: true });
        Pass(1);
        Assert.IsType<SimplePopup>(TopPopup);
        AnswerAlert();
        Rest();
    }

    [Fact]
    public void Who_has_no_swans_at_the_end_gets_no_coins_and_no_capsule()
    {
        StartOnMap(events: [EGameEventId.GACHA]);
        Assert.False(Ask(static done => Server.Instance.gacharace_pick(done, 1)));
        // The lake is opened 30 seconds before RewardAt and 35 pass, so the change to reward time
        // happens under the open popup.
        Now = Event!.RewardAt - TimeSpan.FromSeconds(30);
        Restart();
        Press(Banner.BTN_Button);
        var lake = Opened<PopupGachaEventMain>();
        Pass(35);
        Assert.False(lake.TXT_Goal.IsActiveAndEnabled);
        Assert.All(lake.ConvertTo(), row => Assert.Equal(row.gotFirstComeItem, row.firstComeItemId != ""));
        SkipToRest();

        Assert.Contains("WORLD_MAP_BANNER_RESULT_COMFIRM".Locale(), Banner.TXT_Timer.Text);
        Press(Banner.BTN_Button);
        var reward = Opened<PopupGameEventReward_GACHA>();
        Assert.True(reward.OBJ_NoReward.ActiveSelf);
        Press(reward.BTN_Ok);
        Assert.False(Opened<PopupGachaEventCapsule>().BTN_btnGetOne.IsActiveAndEnabled);
        foreach (var count in (int[])[1, 0, -1])
            Assert.False(Ask(done => Server.Instance.gacharace_pick(done, count)));
    }

    /// <summary>
    /// The number is both the coins spent and the capsules gained, so a coin lost without a prize
    /// and a prize without a coin both fail.
    /// </summary>
    [Theory]
    [InlineData("lost answer", 1)]
    [InlineData("double press and Escape", 1)]
    [InlineData("restart", 1)]
    [InlineData("end", 0)]
    public void A_mishap_at_the_machine_costs_a_coin_only_for_a_prize(string mishap, int draws)
    {
        StartOnMap(events: [EGameEventId.GACHA]);
        GatherSwansToTheGoal();
        Now = Event!.End - TimeSpan.FromMinutes(5);
        Restart();
        Press(Banner.BTN_Button);
        var machine = Opened<PopupGachaEventCapsule>();
        var coins = Coins;

        switch (mishap)
        {
            case "lost answer":
                // Two presses follow, yet only one coin may go: the repeat after the lost answer
                // must not count as a second draw.
                Network.LoseAnswerOnce(Pick);
                Press(machine.BTN_btnGetOne);
                Until(() => machine.BTN_btnGetOne.IsActiveAndEnabled);
                Draw(machine);
                break;
            case "double press and Escape":
                Press(machine.BTN_btnGetOne);
                // Calls the handler directly, so the second press arrives even if the button is
                // already locked.
                machine.OnButtonEvent(machine.BTN_btnGetOne);
                Input.Press(Key.Escape);
                Opened<PopupGachaSecondReward>();
                break;
            case "restart":
                Press(machine.BTN_btnGetOne);
                Pass(2);
                Restart();
                break;
            case "end":
                Now = Event.End + TimeSpan.FromSeconds(1);
                Press(machine.BTN_btnGetOne);
                break;
        }

        SkipToRest();
        // The records are fetched again so that the counts compared are the server's.
        Ask(static done => Server.Instance.gacharace(done));
        Assert.True(Ask(static done => Server.Instance.contest_item(done, EventIds)));
        Assert.Equal((coins - draws, draws), (Coins, MyDraws));
    }

    /// <summary>
    /// Clears stages in rising order until the score is 60. Popups are skipped before each clear
    /// and not after it, so those of the last stage stay open and the caller can look for the
    /// first-come reward.
    /// </summary>
    static void GatherSwansToTheGoal()
    {
        for (var stage = 1; Current!.ScoreComponent.MyScore < 60; stage++)
        {
            SkipToRest();
            Clear(stage);
        }
    }

    /// <summary>
    /// Draws one capsule and returns only when the machine can be closed again, so that draws can
    /// follow one another in a loop. It needs a coin left, and Single fails unless the draw gave
    /// exactly one reward.
    /// </summary>
    static void Draw(PopupGachaEventCapsule machine)
    {
        Press(machine.BTN_btnGetOne);
        var prize = Opened<PopupGachaSecondReward>();
        Assert.Contains($"x{new ItemIdsData(Model.reward_list.Single().item_ids).item_count}", TextOf(prize));
        Press(prize.BTN_btnOK);
        Until(() => machine.BTN_btnClose.IsActiveAndEnabled);
    }
}
