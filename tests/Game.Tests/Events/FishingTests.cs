/*
 * Plays the fishing contest by pressing its buttons and compares lures, fish, score and rubies on
 * the client and the server. StockKnownFish replaces the tables so that each catch has a known
 * weight, and it has to run before the game starts. The helpers at the end open the pond, cast,
 * bait and end the rest; CastOnce and CastMany also close the result and return what it showed.
 * Many tests let an answer get lost and repeat the press, which must not take or give anything
 * twice. Numbers carry on from step to step within a test, so a changed step shifts all that
 * follow.
 */
using KZMGameEventMachine;
using Zemvora2.ClientDatas;

namespace Zemvora2.Tests;

/// <summary>The fishing contest through its own buttons, with the real content and server.</summary>
public sealed class FishingTests : GameTest
{
    /// <summary>
    /// FirstLures is what a new angler holds: 10 for the start of the event and 5 for the login.
    /// </summary>
    const int FirstLures = 15,
        FullPond = 20;

    static GameEventMachine_FISHING_KING Machine => GameEventMachine_FISHING_KING.Current!;
    /// <summary>
    /// Found anew at each use, so a test that needs the same popup throughout keeps it in a
    /// variable.
    /// </summary>
    static PopupFishingEventMain Pond => Opened<PopupFishingEventMain>();
    static long Rubies => Me.Instance.GetMoney(EItemType.RUBY);

    /// <summary>A small pond, in which only perch of 50 kg bite, and with bait only carp of 100 kg.</summary>
    void StockKnownFish()
    {
        LetRivalsRest();
        // FullPond goes into the table and into the checks, so both change together. The other
        // numbers are written out again in the expectations of the tests.
        WriteTable(
            "fishing_event",
            $$"""
            [{"id": 1, "pond_fish_max": {{FullPond}}, "rest_time": 2, "rest_ruby": 12, "end_rest_bonus_lure": 2,
              "event_start_lure": 10, "login_lure": 5, "first_clear_lure": 3, "clear_lure": 2, "fail_lure": 1, "fishing_group_id": 1,
              "fishing_ruby": 3, "bait_duration": 1800, "bait_ruby": 5, "result_reward_group_id": 401}]
            """
        );
        // Equal least and greatest weights leave nothing to chance. Fish 2 has only a default
        // probability and fish 4 only one for bait, so the weight also tells whether the bait
        // worked. Fish 7 has neither, and the expected weights rely on it never biting.
        WriteTable(
            "fish_data",
            """
            [{"id": 2, "group_id": 1, "grade": 3, "prob_default": 1, "weight_min": 50, "weight_max": 50},
             {"id": 4, "group_id": 1, "grade": 4, "prob_bait": 1, "weight_min": 100, "weight_max": 100},
             {"id": 7, "group_id": 1, "grade": 0}]
            """
        );
    }

    [Fact]
    public void An_angler_casts_baits_empties_the_pond_ends_its_rest_and_wins()
    {
        StockKnownFish();
        StartOnMap(stage: 12, events: [EGameEventId.FISHING_KING]);
        OpenPond();
        Assert.Equal("50kg", CastOnce().TXT_Weight.Text);
        Bait(isFree: true);
        Pass(2);
        // Ten carp of 100 kg. Of 15 lures 4 are left, too few for ten more casts, so the button is
        // locked.
        Assert.Equal("1,000kg", CastMany());
        Assert.False(Pond.BTN_FishingNTimes.IsInteractable);

        SkipToRest();
        Clear(12);
        // The 4 that were left and 3 for a first clear, doubled.
        Assert.Equal(4 + 3 * 2, Machine.LureCount);
        SkipToRest();
        OpenPond();
        // 1 + 10 fish are gone from the pond of 20, so ten casts bring only nine carp and the rest
        // begins.
        Assert.Equal("900kg", CastMany());
        Assert.Equal(Machine.CooltimeEndAt, Machine.ReadyAt);
        // Asks the server past the locked buttons, which shows that it refuses a cast during the
        // rest by itself.
        Assert.False(Ask(done => Server.Instance.fishing_fish(done, is_paid: 0, count: 1)));
        AnswerAlert();

        var rubies = Rubies;
        EndRest();
        Until(() => !Machine.IsInCooltime);
        // The score is 50 + 1000 + 900 = 1950. The whole rest costs the 12 rubies of the table and
        // the pond is full again.
        Assert.Equal((rubies - 12, FullPond, 1950), (Rubies, Machine.FishCount, Machine.ScoreComponent.MyScore));

        Now = Event!.RewardAt;
        for (var arrival = 0; arrival < 2; arrival++)
        {
            StartToWorlds();
            EnterMap();
            SkipTo<PopupFishingEventMain>(); // it opens by itself until the reward was claimed
        }
        Press(Pond.BTN_GetReward);
        var reward = Opened<PopupFishingReward>();
        Assert.True(reward.IMG_RankIcon_LIST[0].IsActiveAndEnabled);
        Assert.Contains("50", reward.CLS_RewardItem_LIST[0].TXT_Item.Text);
        Press(reward.BTN_btnOK);
        Assert.True(Pond.IMG_FinishedEvent.IsActiveAndEnabled);
    }

    [Fact]
    public void The_rank_moves_only_when_the_catch_has_been_seen()
    {
        StockKnownFish();
        StartOnMap(events: [EGameEventId.FISHING_KING]);
        OpenPond();
        Pass(1);
        var rank = Pond._status.TXT_Rank;
        var before = rank.Text;
        Press(Pond.BTN_Fishing);
        var result = Opened<PopupFishingResult>();
        Pass(1);
        // The machine knows the new rank at once, but the text waits until the result is closed,
        // so the climb isn't given away early.
        Assert.Equal((1, before), (Machine.GroupComponent.CurrentRank, rank.Text));
        Press(result.BTN_GetFish);
        Until(() => rank.Text == "CONTEST_STATUS_RANK".Locale(1));
    }

    [Fact]
    public void The_result_of_a_stage_shows_the_lures_that_it_brought_and_not_those_in_the_bag()
    {
        StartOnMap(stage: 3, events: [EGameEventId.FISHING_KING]);
        Map.ShowCurrentStageReadyPopup();
        Press(Opened<PopupStageReady>().BTN_Start);
        Until(static () => SceneManager.FindFirst<GameEngine>() is { IS_TOUCHABLE: true });
        WatchedStageTest.Win();
        var brought = SkipTo<PopupStageClear>()._events.GetInChildren<PopupStageResult_GameEventItem>()!;
        // The text is the gain from this stage alone, not what the angler holds.
        Assert.Equal("6", brought.TXT_Count.Text);
    }

    [Fact]
    public void Both_hot_times_are_announced_bait_the_pond_and_double_the_lures()
    {
        StockKnownFish();
        BeginEvents(
            EGameEventId.FISHING_KING,
            EGameEventId.HOTTIME_FISHING_KING_FREEBAIT,
            EGameEventId.HOTTIME_FISHING_KING_LURE
        );
        StartToWorlds();
        Reach(12);
        EnterMap();
        SkipTo<PopupGameEventStart_FISHING_KING>().Exit();
        Press(Opened<PopupGameEventStart_HOTTIME_FISHING_KING_FREEBAIT>().BTN_Ok);
        Press(Opened<PopupGameEventStart_HOTTIME_FISHING_KING_LURE>().BTN_Ok);
        Assert.True(Pond.IMG_LureHotTimeBg.IsActiveAndEnabled);
        // No bait was set by hand: the carp at the first cast comes from the free bait of the hot
        // time.
        Assert.Equal("100kg", CastOnce().TXT_Weight.Text);
        SkipToRest();

        // Uses up the first game of the day, which has a bonus of its own. The 6 lures from stage
        // 12 are then 3 for a first clear, doubled by the hot time.
        Clear(1);
        var lures = Machine.LureCount;
        SkipToRest();
        Clear(12);
        Assert.Equal(lures + 3 * 2, Machine.LureCount);
    }

    /// <summary>
    /// However the cast is disturbed, each case has to end with the same numbers: one lure and one
    /// fish fewer, and 50 kg.
    /// </summary>
    [Theory]
    [InlineData("lost answer")]
    [InlineData("double press")]
    [InlineData("escape")]
    [InlineData("restart")]
    [InlineData("refusal")]
    public void A_mishap_at_a_cast_takes_one_lure_for_one_fish(string mishap)
    {
        StockKnownFish();
        StartOnMap(events: [EGameEventId.FISHING_KING]);
        OpenPond();
        var pond = Pond;
        if (mishap == "refusal")
        {
            // Eleven casts in one call are refused, and that must leave lures and fish untouched
            // for the real cast after it.
            Assert.False(Ask(done => Server.Instance.fishing_fish(done, is_paid: 0, count: 11)));
            SkipTo<PopupFishingEventMain>();
        }
        if (mishap is "lost answer" or "restart")
        {
            LoggedErrors.Expect("Do not found fish");
            Network.LoseAnswerOnce("fishing/fish");
        }
        Press(pond.BTN_Fishing);
        switch (mishap)
        {
            case "lost answer":
                Pass(2);
                SkipPopupsUntil(() => pond.BTN_Fishing.IsInteractable);
                // Repeats the cast whose answer was lost. It must deliver that fish and not draw a
                // second one.
                Press(pond.BTN_Fishing);
                break;
            case "double press":
                // Hands the event straight to the popup, so a second press arrives while the first
                // is still under way.
                pond.OnButtonEvent(pond.BTN_Fishing);
                break;
            case "escape":
                Input.Press(Key.Escape);
                Opened<PopupFishingResult>();
                break;
            case "restart":
                Pass(2);
                Restart();
                break;
        }
        // Leaves time for a cast that comes late, which would spoil the counts below.
        Pass(6);
        SkipToRest();
        OpenPond();

        Assert.Equal((FirstLures - 1, FullPond - 1), (Machine.LureCount, Machine.FishCount));
        Assert.Equal(50, Machine.ScoreComponent.MyScore);
        Assert.True(Pond.BTN_Fishing.IsInteractable);
    }

    [Fact]
    public void Ten_casts_the_rest_the_bait_and_the_reward_count_once_when_their_answers_are_lost()
    {
        StockKnownFish();
        StartOnMap(stage: 12, events: [EGameEventId.FISHING_KING]);
        Clear(12);
        SkipToRest();
        OpenPond();
        var pond = Pond;
        var rubies = Rubies;

        // Three presses but only two hauls: the first CastMany gets the fish of the lost answer,
        // the second draws new ones. 15 lures and 6 from the clear, less 20, leave 1, and the
        // score is 20 times 50.
        LoseAnswer("fishing/fish", () => Press(pond.BTN_FishingNTimes));
        Assert.Equal(("500kg", "500kg"), (CastMany(), CastMany()));
        Assert.Equal((1, 1000), (Machine.LureCount, Machine.ScoreComponent.MyScore));

        LoseAnswer("fishing/end/rest", EndRest);
        EndRest();
        Until(() => pond.BTN_Fishing.IsActiveAndEnabled);
        // One payment of 12 rubies for two tries, and the 2 bonus lures come once: 1 + 2 = 3.
        Assert.Equal((rubies - 12, 3), (Rubies, Machine.LureCount));

        LoseAnswer("fishing/set/bait", () => Bait(isFree: true));
        Bait(isFree: true);
        Until(() => pond.CLS_PasteBaitBuff.TXT_BuffTimer.IsActiveAndEnabled);
        Assert.Equal(rubies - 12, Rubies);

        Now = Event!.RewardAt;
        Restart();
        OpenPond();
        LoseAnswer("contest/reward", () => Press(Pond.BTN_GetReward));
        // Taken after the lost answer, when the server has already paid. The second press may show
        // the reward but must not change these goods.
        var rewardedOnce = LostAnswerTests.GoodsOn(Serve());
        Press(Pond.BTN_GetReward);
        Opened<PopupFishingReward>();
        Assert.Equal(rewardedOnce, LostAnswerTests.GoodsOn(Serve()));
    }

    /// <summary>
    /// After ten fish of 50 kg the pond of 13 holds three, which makes 150 kg, and the pond of 11
    /// holds one.
    /// </summary>
    [Theory]
    [InlineData(13, "150kg")]
    [InlineData(11, "50kg")]
    public void Ten_casts_take_no_more_than_the_pond_still_holds(int fish, string haul)
    {
        StockKnownFish();
        // Overwrites only the pond, so the known fish stay. The login alone gives 30 lures, enough
        // for every cast.
        WriteTable(
            "fishing_event",
            $$"""[{"id": 1, "pond_fish_max": {{fish}}, "login_lure": 30, "fishing_group_id": 1, "rest_time": 2}]"""
        );
        StartOnMap(events: [EGameEventId.FISHING_KING]);
        OpenPond();
        Assert.Equal("500kg", CastMany());

        Press(Pond.BTN_FishingNTimes);
        // A single fish and several open different popups, so either ends the wait.
        Until(static () => TopPopup is PopupFishingResult or PopupFishingResultList);
        Assert.Contains(haul, TextOf(TopPopup!));
        // Lures are taken for the fish caught, not for the ten casts asked for: 30 - 13 = 17 in
        // the first case.
        Assert.Equal(30 - fish, Machine.LureCount);
    }

    [Fact]
    public void A_cast_that_the_server_refuses_costs_nothing_and_the_pond_shows_what_is_true()
    {
        StockKnownFish();
        StartOnMap(events: [EGameEventId.FISHING_KING]);
        Assert.True(Ask(static done => Server.Instance.fishing_fish(done, is_paid: 0, count: 8)));
        // The false 10 unlocks the button for ten casts, which the client would otherwise not
        // send.
        Model.contest_item_set[GameEventMachine_FISHING_KING.LURE_ID].count = "10"; // the server knows of 7
        OpenPond();
        var pond = Pond;
        Press(pond.BTN_FishingNTimes);
        AwaitPond();

        // After the refusal the client has dropped its 10 for the server's 15 - 8 = 7, and the
        // pond lacks only the eight fish of the first call.
        Assert.Equal((7, FullPond - 8), (Machine.LureCount, Machine.FishCount));
        Assert.Equal((true, false), (pond.BTN_Fishing.IsInteractable, pond.BTN_FishingNTimes.IsInteractable));
    }

    [Fact]
    public void The_pond_can_be_left_when_the_whole_event_has_ended_under_it()
    {
        StartOnMap(events: [EGameEventId.FISHING_KING]);
        OpenPond();
        var pond = Pond;
        Press(pond.BTN_Fishing);
        Pass(1);
        // The end passes while the result still covers the pond, so the pond learns of it only
        // when it is uncovered.
        Now = Event!.End + TimeSpan.FromSeconds(1);
        Opened<PopupFishingResult>().Exit();
        Until(() => pond.BTN_btnClose.IsInteractable);

        Assert.False(pond.BTN_Fishing.IsActiveAndEnabled);
        Assert.True(pond.IMG_FinishedEvent.IsActiveAndEnabled);
        Input.Press(Key.Escape);
        Until(() => pond.isClosed);
        SkipToRest();
    }

    [Fact]
    public void An_advert_brings_lures_and_bait_beyond_the_purse_leads_to_the_shop()
    {
        // No purse here reaches 9999 rubies, so paying for bait has to fail.
        WriteTable(
            "fishing_event",
            $$"""[{"id": 1, "pond_fish_max": 20, "login_lure": {{FirstLures}}, "bait_ruby": 9999}]"""
        );
        StartOnMap(events: [EGameEventId.FISHING_KING]);
        Until(static () => KZMAds.AdsManager.Instance.IsRewardVideoLoaded());
        OpenPond();
        Press(Pond.BTN_Ads);
        Opened<PopupAdsReward>().Exit();
        Assert.True(Machine.LureCount > FirstLures);
        Assert.Equal("POPUP_FISHING_MAIN_COUNT_BAIT".Locale(Machine.LureCount), Pond.TXT_HasBaitCount.Text);

        // Takes away the free bait, which leaves payment in rubies as the only way.
        Model.user_fishing_bait.is_free = "0";
        Bait(isFree: false);
        AnswerAlert();
        Opened<PopupCashShop>().Exit();
        Until(static () => Pond.BTN_Fishing.IsInteractable);
        // The lack of rubies is noticed on the client, before any call goes out.
        Assert.DoesNotContain("fishing/set/bait", Network.Asked);
    }

    [Fact]
    public void Only_a_first_clear_in_the_first_game_of_a_day_has_the_bonus_detail()
    {
        StartOnMap(events: [EGameEventId.FISHING_KING]);
        using var lures = new GameEventItemChangeDetector();
        lures.CollectItemValues();
        // Both conditions are needed, so each of the two refusals below changes just one of them.
        bool HasDetail(EStageClearType end, bool isFirstGame) =>
            new StageClearItemDetail_FISHING_KING().SetView(
                new GameResult(1, 2, (int)end, 300, 3).Set(GameResult.EKey.IsFirstGameToday, isFirstGame),
                lures
            );

        Assert.True(HasDetail(EStageClearType.Clear_First, isFirstGame: true));
        Assert.False(HasDetail(EStageClearType.Clear_First, isFirstGame: false));
        Assert.False(HasDetail(EStageClearType.Clear_PlusStars, isFirstGame: true));
    }

    [Fact]
    public void The_last_lure_leads_to_ruby_casts_and_the_end_of_play_to_the_reward()
    {
        StockKnownFish();
        BeginEvents(EGameEventId.FISHING_KING);
        Now = Event!.RewardAt - TimeSpan.FromHours(2);
        Restart();
        Now = Event.RewardAt - TimeSpan.FromSeconds(90);
        Restart();
        Assert.True(Ask(done => Server.Instance.fishing_fish(done, is_paid: 0, count: 10)));
        // LureCount is read after the ten casts, so this leaves exactly one lure: 15 - 10 - 4 = 1.
        Assert.True(Ask(done => Server.Instance.fishing_fish(done, is_paid: 0, count: Machine.LureCount - 1)));
        OpenPond();
        CastOnce();
        var notice = Opened<PopupFishingLureLacking>();
        notice.TOG_StopAnnoying.IsOn = true;
        Input.Press(Key.Escape);
        Until(() => notice.isClosed);
        // The box counts even though the notice was closed with Escape and not with its button.
        Assert.True(GameEventMachine_FISHING_KING.LureLackingAnnoying.IsDisableForever);

        var rubies = Rubies;
        Press(Pond.BTN_RubyFishing);
        AnswerAlert();
        Press(Opened<PopupFishingResult>().BTN_GetFish);
        Press(Pond.BTN_RubyFishing);
        // Uses up the 90 seconds while the question about the price is open, so the yes comes
        // after the end of play.
        Pass(90);
        LoggedErrors.Expect("Is Not Contest Period");
        AnswerAlert();
        Assert.Contains("FINISH_CONTEST_PERIOD_MESSAGE".Locale(), AnswerAlert());
        Until(() => Pond.BTN_GetReward.IsActiveAndEnabled);
        // Only the first ruby cast was paid, at 3; the refused one cost nothing.
        Assert.Equal(rubies - 3, Rubies);
    }

    [Fact]
    public void A_catch_of_lures_is_given_and_shown_as_such()
    {
        WriteTable("fish_data", """[{"id": 5, "group_id": 1, "grade": 1, "prob_default": 1, "reward": "15:1:3"}]""");
        StartOnMap(events: [EGameEventId.FISHING_KING]);
        OpenPond();
        Press(Pond.BTN_Fishing);

        Assert.Equal("POPUP_FISHING_MAIN_COUNT_BAIT".Locale(3), Opened<PopupFishingResult>().TXT_Weight.Text);
        // One lure spent and three caught: 15 - 1 + 3 = 17.
        Assert.Equal(FirstLures + 2, Machine.LureCount);
    }

    /// <summary>
    /// Fish 8 is the one that stays under water; the others have to leap with the picture that the
    /// result shows.
    /// </summary>
    [Theory]
    [InlineData(1, EFishGrade.SmallFish, "end", "fishing_catch")]
    [InlineData(2, EFishGrade.SmallFish, "end", "fishing_catch")]
    [InlineData(3, EFishGrade.BigFish, "end_heavy", "fishing_bigcatch")]
    [InlineData(4, EFishGrade.BigFish, "end_heavy", "fishing_bigcatch")]
    [InlineData(5, EFishGrade.Lure, "end", "fishing_fail")]
    [InlineData(7, EFishGrade.Fail, "end", "fishing_fail")]
    [InlineData(8, EFishGrade.Fail, "end", "fishing_fail", false)]
    [InlineData(9, EFishGrade.SmallFish, "end", "fishing_catch")]
    public void What_leaps_out_of_the_water_is_what_the_result_shows(
        int id,
        EFishGrade grade,
        string strike,
        string sound,
        bool leaps = true
    )
    {
        // With a single row in the table, no other fish can bite.
        WriteTable(
            "fish_data",
            $$"""[{"id": {{id}}, "group_id": 1, "grade": {{(int)grade}}, "prob_default": 1, "reward": "15:1:3"}]"""
        );
        StartOnMap(events: [EGameEventId.FISHING_KING]);
        OpenPond();
        var pond = Pond;
        Press(pond.BTN_Fishing);
        // The prefix fits both "end" and "end_heavy", so the wait ends with either and the next
        // line tells them apart.
        var sounds = SoundsOf(() => Until(() => pond.SSP_Ani.Skeleton.LastAnimation.StartsWith("end")));
        Assert.Equal(strike, pond.SSP_Ani.Skeleton.LastAnimation);
        Assert.Contains(sound, sounds);

        var shown = Opened<PopupFishingResult>().ABC_Fish.CurrentImage.Sprite!;
        Assert.Equal(leaps, pond.SSP_Fish.IsActiveAndEnabled);
        if (leaps)
        {
            var leaping = pond.SSP_Fish.Skeleton.Slot("catch")!.Object.GetInChildren<SpriteView>()!.Sprite!;
            // Page and source area together name one picture, so two different sprites of the same
            // image count as equal.
            Assert.Equal((shown.Page, shown.Source), (leaping.Page, leaping.Source));
        }
    }

    [Fact]
    public void Prices_follow_the_rules_and_short_answers_are_padded()
    {
        StartOnMap(events: [EGameEventId.FISHING_KING]);
        // The two prices fit one ruby for each ten minutes begun: 90 minutes make 9, and one
        // minute more makes 10.
        Assert.Equal(9, Machine.PriceToSkip(TimeSpan.FromMinutes(90)));
        Assert.Equal(10, Machine.PriceToSkip(TimeSpan.FromMinutes(91)));
        LoggedErrors.Expect("The number of fish is insufficient. 3<5");
        // Three entries came for five casts, so two blanks with fish 7 are added. The unknown fish
        // 99 drops out without a replacement, which leaves four.
        var catches = PopupFishingEventMain.CatchesOf([1, 99, 3], [2, 5, 30], expected: 5);
        Assert.Equal([1, 3, 7, 7], catches.Select(one => one.FishId));

        var rubies = Rubies;
        Assert.False(Ask(done => Server.Instance.fishing_fish(done, is_paid: 1, count: 2)));
        Assert.True(Ask(Machine.TryPastBait));
        // Refused while the first bait still works. After 31 minutes it is possible again.
        Assert.False(Ask(Machine.TryPastBait));
        Now += TimeSpan.FromMinutes(31);
        Assert.True(Ask(Machine.TryPastBait));
        // The two baits that succeed cost 5 rubies together, and both refused calls cost nothing.
        Assert.Equal(rubies - 5, Rubies);
    }

    /// <summary>
    /// Needs the map in front with its banner, so callers get rid of open popups first.
    /// </summary>
    static void OpenPond() => Press(SceneManager.FindFirst<WorldMapBanner_FISHING_KING>()!.BTN_Button);

    void LoseAnswer(string call, Action press)
    {
        // The loss has to be set up before the press that sends the call.
        Network.LoseAnswerOnce(call);
        press();
        AwaitPond();
    }

    /// <summary>Closes the alerts of a call that has failed.</summary>
    static void AwaitPond()
    {
        // Gives the failure time to bring up its alert; otherwise the pond might still be on top
        // and the wait would end too early.
        Pass(2);
        SkipPopupsUntil(static () => TopPopup is PopupFishingEventMain { BTN_btnClose.IsInteractable: true });
    }

    static void EndRest()
    {
        Press(Pond.BTN_RubyEndingCooltime);
        AnswerAlert();
    }

    static void Bait(bool isFree)
    {
        Press(Pond.CLS_PasteBaitBuff.BTN_GetPastBaitBuff);
        var question = Opened<PopupFishingEvent_PastBaitConfirm>();
        // Each way to pay has its own button, so the caller has to know whether the free bait is
        // still there.
        Press(isFree ? question.BTN_Yes : question.BTN_RubyYes);
    }

    static PopupFishingResult CastOnce()
    {
        Press(Pond.BTN_Fishing);
        var result = Opened<PopupFishingResult>();
        Press(result.BTN_GetFish);
        Pass(1);
        // The popup is already closed when the caller gets it, and only its texts are of use.
        return result;
    }

    static string CastMany()
    {
        Press(Pond.BTN_FishingNTimes);
        // Waits for the list of several fish. A test that may catch just one presses the button
        // itself.
        var haul = Opened<PopupFishingResultList>();
        Press(haul.BTN_OK);
        Pass(1);
        return haul.TXT_Weight.Text;
    }
}
