/*
 * Plays the candy factory through its popups and, where a screen would add nothing, through direct
 * server calls. A batch of five candies is made, perhaps changed, and kept in a box of 25; the
 * full box may be repacked and is then finished for score, after which the factory rests until it
 * is cleaned. Start comes first in tests that play, Fill or Make prepares the server's state, and
 * OpenFactory enters from the map. The helpers below it wait for a popup to become idle before
 * they go on, and several press twice to show that a deed counts once.
 */
using KZMAds;
using KZMGameEventMachine;
using ServerStatics;
using Zemvora2.ClientDatas;
using static KZMGameEventMachine.GameEventMachine_CANDY_FACTORY;

namespace Zemvora2.Tests;

/// <summary>The candy factory from its banner on, with the real content and server.</summary>
public sealed class CandyFactoryTests : GameTest
{
    /// <summary>A batch without a match.</summary>
    const string Mixed = "11,21,31,41,11";
    /// <summary>
    /// The server compares the score with the candies, so this must change together with Mixed.
    /// </summary>
    const int MixedScore = 50;

    static long Rubies => Me.Instance.GetMoney(EItemType.RUBY);
    static int Score => Current!.ScoreComponent.MyScore;

    [Fact]
    public void A_player_makes_changes_packs_claims_a_mission_and_takes_the_reward_for_the_rank()
    {
        Start();
        Assert.Equal(9, Current!.JuiceCount);
        // The cleared stage brings three juice, and 12 juice pay for exactly the four batches of
        // the loop.
        Clear(1);
        SkipToRest();
        Assert.Equal(12, Current!.JuiceCount);
        var main = OpenFactory();
        var rankBefore = Current!.MyRank;

        for (var batch = 0; batch < 4; batch++)
        {
            PressTwice(main.BTN_make);
            // Escape while the batch is being made must not lose it; AwaitTray would otherwise
            // wait in vain.
            Input.Press(Key.Escape);
            var tray = AwaitTray();
            if (batch == 0)
                ChangeOne(tray, () => Press(tray.BTN_changeCandy));
            Keep(tray, main);
        }
        Assert.Equal(("0", "20/25"), (main.TXT_juice.Text, main.TXT_candyBox.Text));

        // Taken after the four juice batches, so the checks below count from here: 5 for the fifth
        // batch, then 10 for the cleaning, 15 together. The repack between them is the free one
        // and adds nothing.
        var rubies = Rubies;
        Press(main.BTN_make);
        AnswerAlert();
        Keep(AwaitTray(), main);
        Assert.Equal(rubies - 5, Rubies);

        var box = OpenFullBox(main);
        var unshaken = Factory.box;
        Press(box.BTN_repack);
        AnswerAlert();
        // Waits for a new order as well as for an idle box, because the score is right only after
        // the lines of the new order are counted.
        Until(() => Factory.box != unshaken && !box.IsBusy);
        // Worked out before the box is finished. The screen's score is in finer units than the
        // contest's, hence the division.
        var expected = Score + box.score / ScoreUnit;
        // A score above the plain sum means that the repacked box has at least one line.
        Assert.True(box.score > GetCandyScoreSum(Factory.box));
        PressTwice(box.BTN_ok);
        Until(() => !main.IsBusy);
        Assert.Equal(expected, Score);
        Assert.True(Current!.MyRank < rankBefore);

        Press(main.BTN_make);
        AnswerAlert();
        Until(() => !main.OBJ_cleanTime.ActiveSelf);
        Assert.Equal(rubies - 15, Rubies);

        Assert.True(main.IMG_missionNoti.Object.ActiveSelf);
        Press(main.BTN_mission);
        var missions = Opened<PopupCandyFactoryMission>();
        PressTwice(missions.CLS_MissionItemView.First(static line => line.BTN_reward.Object.ActiveSelf).BTN_reward);
        Opened<PopupReward>();
        // The button was pressed twice, yet the steps of all missions together have risen by one.
        Assert.Equal(1, Model.user_candy_mission_set.Values.Sum(static mission => mission.step.ToInt()));

        // Moving the clock to the reward time and restarting makes the banner open the reward
        // instead of the factory.
        Now = Event!.RewardAt;
        Restart();
        Press(SceneManager.FindFirst<WorldMapBanner_CANDY_FACTORY>()!.BTN_Banner);
        Opened<PopupContestEventReward>();
        Assert.True(Current!.RewardComponent.IsRewarded);
    }

    /// <summary>
    /// The first digit of a candy is its colour and the second its grade. In 11,12,11,21,31 three
    /// share colour 1 and rise by one to 12,13,12, while 21 and 31 stay. Five of a colour rise by
    /// three, but 12 and 13 both stop at 15.
    /// </summary>
    [Theory]
    [InlineData("11,12,11,21,31", "12,13,12,21,31")]
    [InlineData("11,11,11,11,21", "13,13,13,13,21")]
    [InlineData("11,12,13,11,11", "14,15,15,14,14")] // there is no sixth grade
    public void Three_of_a_colour_rise_by_one_grade_four_by_two_and_five_by_three(string made, string kept)
    {
        Start();
        // The batch is made on the server before the factory opens, so the make button leads to
        // this waiting batch and draws no new one.
        Assert.True(Make(made));
        var main = OpenFactory();
        Press(main.BTN_make);
        Keep(AwaitTray(), main);
        Assert.Equal(kept, Factory.box);
    }

    [Fact]
    public void Who_can_make_no_more_today_is_led_to_a_stage()
    {
        Start();
        // Both ways to a batch are closed: no juice is left, and the purchases of the day stand at
        // their limit.
        Model.contest_item_set[$"{(int)EEventGoodType.JUICE}"].count = "0";
        Factory.juice_buy = $"{Current!.CandyFactoryEvent!.buy_juice_count}";
        OpenFactory();
        Press("BTN_makeDisabled");
        Assert.Contains("POPUP_CANDY_FACTORY_MAIN_NOT_ENOUGH_JUICE".Locale(), AnswerAlert());
        Opened<PopupStageReady>();
    }

    [Fact]
    public void Adverts_pay_for_a_make_a_change_and_a_repack()
    {
        Start();
        Fill(batches: 4);
        var main = OpenFactory();
        // Noted after the filling, which itself spends juice and rubies; from here on adverts must
        // leave both untouched.
        var goods = (Rubies, Current!.JuiceCount);

        WatchAdvert(main.BTN_ads);
        var tray = AwaitTray();
        ChangeOne(tray, () => WatchAdvert(tray.BTN_ads));
        // A change by advert takes the count from 0 to 10, whereas an ordinary repack takes its
        // own count to 1 in the test of lost answers. The two kinds can so be told apart, and the
        // advert button is gone after one use.
        Assert.Equal(("10", false), (Factory.candy_make_cnt, tray.BTN_ads.Object.ActiveSelf));
        Keep(tray, main);

        var box = OpenFullBox(main);
        WatchAdvert(box.BTN_ads);
        Until(() => Factory.box_repack_cnt == "10" && !box.IsBusy);
        // The advert has not used up the free repack, which is still on offer.
        Assert.True(box.TXT_free.Object.ActiveSelf);
        Assert.Equal(goods, (Rubies, Current!.JuiceCount));
    }

    /// <summary>
    /// Each case loses the answer to one call on the way from a batch to a finished box. The server
    /// has done the deed by then, so the repeat must not do it again.
    /// </summary>
    [Theory]
    [InlineData("candyfactory/candy/make")]
    [InlineData("candyfactory/candy/remake")]
    [InlineData("candyfactory/box/add")]
    [InlineData("candyfactory/box/repack")]
    [InlineData("candyfactory/box/finish")]
    public void A_lost_answer_costs_once_and_the_box_still_gets_packed(string call)
    {
        Start();
        // Rubies pay for these batches, which keeps the nine juice whole for the check at the end.
        Fill(batches: 4, withJuice: false);
        var main = OpenFactory();
        var rubies = Rubies;
        // Set after the filling, which sends make and add calls itself and would otherwise use up
        // the loss.
        Network.LoseAnswerOnce(call);

        Press(main.BTN_make);
        var tray = AwaitTray();
        ChangeOne(tray, () => Press(tray.BTN_changeCandy));
        Keep(tray, main);
        var box = OpenFullBox(main);
        Press(box.BTN_repack);
        AnswerAlert();
        // A count of 1 shows that the repack was booked once even when its answer was lost and it
        // was asked for again.
        AgreeUntil(() => Factory.box_repack_cnt == "1" && !box.IsBusy && TopPopup == box);
        var expected = Score + box.score / ScoreUnit;
        Press(box.BTN_ok);
        AgreeUntil(() => !main.IsBusy);

        // Nine juice less three for one batch leave 6. The rubies are unchanged because the first
        // change and the first repack are free.
        Assert.Equal((6, rubies, expected, ""), (Current!.JuiceCount, Rubies, Score, Factory.box));
    }

    [Fact]
    public void A_batch_outlasts_a_restart_and_lets_the_player_go_when_the_contest_ends()
    {
        Start();
        Assert.True(Make("11,12,14,41,21"));
        // After the restart the tray comes up on entering the map, without a press on the banner.
        StartToWorlds();
        EnterMap();
        var tray = SkipTo<PopupCandyFactoryMake>();
        Assert.Equal("1,050", tray.TXT_score.Text);

        Now = Event!.RewardAt + TimeSpan.FromMinutes(1);
        Press(tray.BTN_ok);
        // The contest is over, so the batch cannot be kept; the tray has to close all the same
        // instead of holding the player.
        AgreeUntil(() => tray.isClosed);
        SkipToRest();
        // The score stays at 0 and the three juice spent on the batch are not given back.
        Assert.Equal((0, 6), (Score, Current!.JuiceCount));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void A_full_box_lets_the_player_go_when_the_contest_has_ended(int daysLate)
    {
        Start();
        Fill(batches: 5);
        var main = OpenFactory();
        var box = OpenFullBox(main);

        Now = Event!.RewardAt + TimeSpan.FromDays(daysLate) + TimeSpan.FromMinutes(1);
        // Lets the client learn from the server how the event stands now, while the box is still
        // open on the old state.
        Assert.True(Ask(static done => Server.Instance.candyfactory(done)));
        Press(box.BTN_ok);
        Assert.Contains("FINISH_CONTEST_PERIOD_MESSAGE".Locale(), AnswerAlert());
        Until(() => TopPopup == main && !main.IsBusy);

        Assert.True(main.BTN_makeDisabled.Object.ActiveSelf);
        Press(main.BTN_close);
        SkipToRest();
    }

    [Fact]
    public void The_server_refuses_what_the_rules_cannot_give()
    {
        Start();
        // Too few candies, a candy that does not exist, and text that is not a number.
        Assert.All(["11,21", "11,21,31,41,99", "a,b,c,d,e"], static candy => Assert.False(Make(candy)));
        Assert.False(Make(Mixed, type: 999));
        Assert.True(Make("11,11,12,21,31"));
        // A second batch is refused while the first is still waiting on the tray.
        Assert.False(Make(Mixed));
        // From 11,11,12,21,31 these change a candy that belongs to the match, raise the grade of
        // 21 to 25, and change two candies at once. None is a plain exchange of one unmatched
        // candy.
        Assert.All(
            ["21,11,12,21,31", "11,11,12,25,31", "11,11,12,11,11"],
            static candy => Assert.False(Ask(done => Server.Instance.candyfactory_candy_remake(done, 0, candy)))
        );
        // The candies are not those of the batch here; next they are right, but 71 is one point
        // too many.
        Assert.False(Add(250, "15,15,15,15,15"));
        Assert.False(Add(71, "12,12,13,21,31"));
        Assert.True(Add(70, "12,12,13,21,31"));
        // The batch went into the box a line earlier, so the same call finds nothing to keep.
        Assert.False(Add(70, "12,12,13,21,31"));
        // The box holds five candies and not 25, and with two of grade 1 the first mission is
        // short of its five.
        Assert.False(Ask(static done => Server.Instance.candyfactory_box_finish(done, 70)));
        Assert.False(Ask(static done => Server.Instance.candyfactory_mission_set_step(done, 1, 1)));
        // Keeping the batch has already scored its 70 points, and the refused calls have cost no
        // juice: 9 less 3 is 6.
        Assert.Equal((70, 6), (Score, Current!.JuiceCount));
    }

    /// <summary>
    /// The text holds five rows of five. In the second box the first column is five times 11, which
    /// gives three lines: rows 1 to 3, 2 to 4 and 3 to 5. In the third box the one line runs from
    /// the top right corner down to the middle.
    /// </summary>
    [Theory]
    [InlineData("11,21,31,41,11,31,41,11,21,31,11,21,31,41,11,31,41,11,21,31,11,21,31,41,11", 0)]
    [InlineData("11,21,31,41,11,11,41,11,21,31,11,21,31,41,11,11,41,11,21,31,11,21,31,41,11", 3)]
    [InlineData("11,21,31,41,11,31,41,11,11,31,11,21,11,41,11,31,41,21,21,31,11,21,31,41,11", 1)]
    public void Lines_of_three_are_counted_where_they_overlap_and_on_diagonals(string box, int lines)
    {
        StartToWorlds();
        Assert.Equal(lines, PopupCandyFactoryBox.Find3Match(box).Count);
    }

    [Fact]
    public void Each_line_of_a_full_box_adds_its_score_once_more_with_a_growing_burst()
    {
        Start();
        // Each row of one colour has three lines.
        Factory.box = string.Join(
            ',',
            new[] { 11, 21, 31, 41, 11 }.SelectMany(static candy => Enumerable.Repeat(candy, 5))
        );
        // Shown directly, so the made-up box needs no batches and no server.
        PopupCandyFactoryBox.Show(PopupCandyFactoryBox.EMode.PACK);
        var box = Opened<PopupCandyFactoryBox>();
        Assert.False(box.BTN_tuto.IsActiveAndEnabled);

        List<string> bursts = [];
        // The condition runs again and again while the box counts, so it doubles as a recorder;
        // one burst is seen many times, and Distinct below reduces it to one entry.
        Until(() =>
        {
            if (box.CG_combo.IsActiveAndEnabled)
                bursts.Add($"{box.AIMG_combo.Image.Sprite!.Name} {box.SSP_combo.Skeleton.LastAnimation}");
            return !box.IsBusy;
        });
        // One entry for each of the 15 lines, from x2 to x16: the first has the grade 1, the last
        // the grade 5.
        int[] grades = [1, 2, 2, 3, 3, 3, 3, 3, 3, 4, 4, 4, 4, 4, 5];
        Assert.Equal(grades.Index().Select(static one => $"x{one.Index + 2} animation{one.Item}"), bursts.Distinct());
        Pass(0.5);
        // The plain sum plus one more for each of 15 lines makes 16 times the sum.
        Assert.Equal($"{GetCandyScoreSum(Factory.box) * 16:N0}", box.TXT_score.Text);
        Assert.All(
            (Behaviour[])[box.BTN_tuto, box.BTN_ads, box.BTN_ok, box.BTN_repack],
            static button => Assert.True(button.IsActiveAndEnabled)
        );
    }

    [Fact]
    public void The_rest_after_a_box_ends_by_itself_or_for_the_price_that_it_names()
    {
        Start();
        PackMixedBox();
        var main = OpenFactory();
        List<string> offers = [];
        // The offers fit one ruby for every 90 seconds begun: about 454 seconds left cost 6 and
        // about 444 cost 5, so the middle pair lies on both sides of a step.
        foreach (var left in (int[])[850, 455, 445, 4])
        {
            RestUntil(secondsLeft: left);
            // A little more than a second, so that the clock on the screen has moved on to the new
            // time.
            Pass(1.1);
            // The last digit of the clock depends on the exact moment and is replaced by a mark.
            offers.Add($"{main.TXT_cleanTime.Text[..^1]}_ {main.TXT_rubyClean.Text}");
        }
        Assert.Equal(["00:14:0_ 10", "00:07:3_ 6", "00:07:2_ 5", "00:00:0_ 1"], offers);
        // Less than four seconds were left, so the rest must end without a payment.
        Pass(4);
        Assert.Equal((false, false), (main.OBJ_cleanTime.ActiveSelf, main.OBJ_clean.IsActive));
        Press(main.BTN_close);

        Now += TimeSpan.FromDays(1); // or there would be nothing left to make
        PackMixedBox();
        main = OpenFactory();
        RestUntil(secondsLeft: 445);
        var rubies = Rubies;
        Press(main.BTN_make);
        Assert.Contains("POPUP_CANDY_FACTORY_MAIN_BUY_CLEAN".Locale(5), AnswerAlert());
        Until(() => !main.OBJ_cleanTime.ActiveSelf);
        Assert.Equal(rubies - 5, Rubies);
    }

    [Fact]
    public void A_mission_counts_only_the_candies_that_its_earlier_steps_have_not_used()
    {
        // One record for each grade from 1 to 5. The third has 11 candies and one step behind it
        // that used 4, which leaves 7 of the 8 now asked for. The fourth has more than enough and
        // is shown as 9/9, and the fifth has no step left.
        Start();
        (int Count, int Step)[] records = [(4, 0), (5, 0), (11, 1), (99, 2), (10, 3)];
        foreach (var (grade, record) in records.Index())
            Model.user_candy_mission_set[$"{grade + 1}"] = new() { count = $"{record.Count}", step = $"{record.Step}" };
        var main = OpenFactory();
        Press(main.BTN_mission);
        var missions = Opened<PopupCandyFactoryMission>();
        Assert.Equal(
            ["4/5 x300 waits", "5/5 x400 ready", "7/8 x1 waits", "9/9 x8 ready", "6/6 x10 done"],
            missions.CLS_MissionItemView.Select(static line =>
                $"{line.TXT_progress.Text} {line.TXT_rewardCount.Text} "
                + (
                    line.BTN_reward.IsActiveAndEnabled ? "ready"
                    : line.IMG_done.IsActiveAndEnabled ? "done"
                    : "waits"
                )
            )
        );
    }

    void Start() => StartOnMap(events: [EGameEventId.CANDY_FACTORY]);

    /// <summary>Five of a colour would leave no candy to change.</summary>
    static void DrawAtMostThreeOfAColour()
    {
        // The odds are written into the event's data first and the machine is reset afterwards, so
        // that the reset takes place with the new odds.
        var odds = typeof(CandyFactoryEvent).GetProperty(nameof(CandyFactoryEvent.candy_match_prob))!;
        odds.SetValue(Current!.CandyFactoryEvent, "0:1,3:1");
        Current.Reset(Current.id);
    }

    static bool Make(string candy, int type = 0) =>
        Ask(done => Server.Instance.candyfactory_candy_make(done, type, candy));

    static bool Add(int score, string candy) => Ask(done => Server.Instance.candyfactory_box_add(done, score, candy));

    /// <summary>Pays with rubies where there is no juice, or where it is to be kept.</summary>
    static void Fill(int batches, bool withJuice = true)
    {
        // Type 0 pays with juice and 1 with rubies. A batch has to be made before it can be kept,
        // so Add runs only if Make has succeeded.
        for (var batch = 0; batch < batches; batch++)
            Assert.True(Make(Mixed, withJuice && Current!.JuiceCount > 0 ? 0 : 1) && Add(MixedScore, Mixed));
    }

    /// <summary>
    /// Moves the clock and leaves the end of the rest alone. A box must have been finished before,
    /// as clean_end is parsed without a check.
    /// </summary>
    static void RestUntil(int secondsLeft) =>
        Now = DateTimeOffset.FromUnixTimeSeconds(long.Parse(Factory.clean_end)) - TimeSpan.FromSeconds(secondsLeft);

    /// <summary>Each of its columns is of one candy, which makes fifteen lines.</summary>
    static void PackMixedBox()
    {
        Fill(batches: 5);
        // Five batches of 50 points are 250, and fifteen lines make that 16 times as much: 4,000.
        Assert.True(Ask(static done => Server.Instance.candyfactory_box_finish(done, 5 * MixedScore * 16)));
    }

    static PopupCandyFactoryMain OpenFactory()
    {
        // Must come before any batch is drawn on the screen, or ChangeOne could meet five of a
        // colour and find no button enabled.
        DrawAtMostThreeOfAColour();
        Until(static () => AdsManager.Instance.IsRewardVideoLoaded());
        Press(SceneManager.FindFirst<WorldMapBanner_CANDY_FACTORY>()!.BTN_Banner);
        return Opened<PopupCandyFactoryMain>();
    }

    static PopupCandyFactoryMake AwaitTray()
    {
        // On the first visit a lesson can lie over the tray, and AgreeUntil reads it on the way.
        AgreeUntil(static () => TopPopup is PopupCandyFactoryMake { TakesInput: true, IsBusy: false });
        return (PopupCandyFactoryMake)TopPopup!;
    }

    /// <summary>
    /// The way in is left to the caller, since a change may begin with a button or with an advert.
    /// The second press on the candy must not change another one.
    /// </summary>
    static void ChangeOne(PopupCandyFactoryMake tray, Action begin)
    {
        var before = Factory.candy;
        begin();
        Until(() => tray.TXT_choose.Object.ActiveSelf && TopPopup == tray);
        PressTwice(tray.BTN_candy.First(static button => button.IsEnabled));
        AgreeUntil(() => !tray.IsBusy && TopPopup == tray);
        Assert.NotEqual(before, Factory.candy);
    }

    static void Keep(PopupCandyFactoryMake tray, PopupCandyFactoryMain main)
    {
        // The tray refuses the back button; its batch leaves it through the OK button.
        Assert.False(tray.OnCloseBackButton());
        PressTwice(tray.BTN_ok);
        AgreeUntil(() => TopPopup == main && !main.IsBusy);
    }

    static PopupCandyFactoryBox OpenFullBox(PopupCandyFactoryMain main)
    {
        Press(main.BTN_make);
        // Expects the lesson on packing, which comes with a player's first full box, so a second
        // call in one test would wait for a lesson already read.
        Press(Opened<PopupCandyFactoryTuto>().BTN_ok);
        var box = Opened<PopupCandyFactoryBox>();
        Input.Press(Key.Escape);
        Until(() => !box.IsBusy);
        return box;
    }

    static void WatchAdvert(Button button)
    {
        Until(static () => AdsManager.Instance.IsRewardVideoLoaded());
        Press(button);
        Opened<PopupAdsReward>().Exit();
    }

    static void PressTwice(Button button)
    {
        Press(button);
        // The second press goes straight to the handler of the popup that holds the button, so it
        // is the popup's own task to ignore it.
        button.GetInParents<KzmPopupManager.KzmPopup>()!.OnButtonEvent(button);
    }

    /// <summary>Reads lessons and says yes to whatever is asked on the way.</summary>
    static void AgreeUntil(Func<bool> condition)
    {
        while (true)
        {
            // The pattern covers both kinds of popup, and TakesInput applies to either: the wait
            // ends when the condition holds or when an alert or a lesson can be answered.
            Until(() => condition() || TopPopup is SimplePopup or PopupCandyFactoryTuto && TopPopup.TakesInput);
            // An open alert is answered even if the condition already holds, and then the loop
            // tests the condition afresh. The method therefore returns with neither an alert nor a
            // lesson waiting for an answer.
            if (TopPopup is SimplePopup { TakesInput: true })
                AnswerAlert();
            else if (TopPopup is PopupCandyFactoryTuto { TakesInput: true } lesson)
                Press(lesson.BTN_ok);
            else
                return;
        }
    }
}
