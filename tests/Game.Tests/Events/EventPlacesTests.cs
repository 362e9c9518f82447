/*
 * Checks how the map's banners, the stage and reward popups and the reward box follow the events,
 * with test machines put in place for three event kinds. The constructor registers those machines
 * and a small banner layout, then opens the map at stage 12; Dispose takes the substitutes away
 * again. A test calls Plan to load rows timed from the present clock, then Join where the contest
 * needs a player with a score, and may move on with PassHours. Join relies on the contest number
 * and season that Run writes, so these must change together.
 */
using KZMGameEventMachine;
using ServerStatics;
using Zemvora2.WorldMapBanner;
using Disposable = R3.Disposable;

namespace Zemvora2.Tests;

/// <summary>What the map and the shared popups make of events, with machines and rows of the test's own.</summary>
public sealed class EventPlacesTests : GameTest
{
    /// <summary>
    /// Links Pond to the reward row that Plan writes. Both must name the same group, or the rank's
    /// goods are not found.
    /// </summary>
    const int RewardGroup = 77;

    readonly IDisposable _substitutes;

    abstract class Banner : WorldMapBanner_ContestEventBase
    {
        /// <summary>
        /// TimerText reads this same label, so the tests see what the base class writes into it.
        /// </summary>
        public Label Timer => Object.GetOrAdd<Label>();
        protected override Label TimerUI => Timer;
    }

    sealed class PondBanner : Banner
    {
        public override EGameEventId gameEventId => EGameEventId.FISHING_KING;
    }

    sealed class WheelBanner : Banner
    {
        public override EGameEventId gameEventId => EGameEventId.ROULETTE;
    }

    [GameEventKind(EGameEventId.FISHING_KING, Banner = typeof(PondBanner))]
    sealed class Pond : ContestGameEventMachineBase
    {
        /// <summary>
        /// The row's two lure counts repeat FirstClearGoods and ClearGoods, so 3 and 1 hold
        /// whichever of them is read. Keep them equal when changing one.
        /// </summary>
        public override Row StaticData => new FishingEvent { first_clear_lure = 3, clear_lure = 1 };
        public override int FirstClearGoods => 3;
        public override int ClearGoods => 1;
        public override string RewardIconName => "item_15_1";

        protected override void Reset() => RewardComponent.OnFindRewardGroupId = static () => RewardGroup;
    }

    [GameEventKind(EGameEventId.HOTTIME_FISHING_KING_LURE)]
    sealed class MoreLures : HotTimeContestGameEventMachineBase;

    [GameEventKind(EGameEventId.ROULETTE, Banner = typeof(WheelBanner))]
    sealed class Wheel : BaseGameEventMachine;

    /// <summary>
    /// The test framework makes a new instance for each case and disposes it afterwards, so the
    /// substitutes last for one case only.
    /// </summary>
    public EventPlacesTests()
    {
        var layouts = Layout.Source;
        // Only the banner's layout is answered here. Other names go on to the former source, which
        // is kept in a local so that the first disposable can put it back.
        Layout.Source = name => name == nameof(Banner) ? """<Group size="100" text=""/>""" : layouts(name);
        _substitutes = Disposable.Combine(
            Disposable.Create(() => Layout.Source = layouts),
            GameEventKinds.Substitute<Pond>(),
            GameEventKinds.Substitute<MoreLures>(),
            GameEventKinds.Substitute<Wheel>()
        );
        StartOnMap(stage: 12);
    }

    public override void Dispose()
    {
        _substitutes.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Asked anew at each use, so a test gets the scheduler's present machine even after Plan has
    /// reset the scheduler.
    /// </summary>
    static Pond Contest => GameEventScheduler.Instance.GetGameEventMachine<Pond>()!;
    static IReadOnlyList<WorldMapBanner.WorldMapBanner> Banners => Map.BannerUI.Banners;
    static string TimerText => Banners.OfType<PondBanner>().Single().Timer.Text;

    /// <summary>A row from and to so many hours from now. A contest pays in its last hour.</summary>
    static string Run(EGameEventId kind, double from, double to, int order = 5, int world = 9) =>
        $$"""
            {"id": {{(int)kind}}, "event_id": {{(int)kind}}, "contest_id": {{(
                kind == EGameEventId.FISHING_KING ? 4 : 0
            )}}, "season": 3,
             "banner_order": {{order}}, "event_world": {{world}}, "market": "all", "max_ver": "9.9.9",
             "start_at": "{{TimeManager.localServerTime.AddHours(
                from
            ):s}}", "end_at": "{{TimeManager.localServerTime.AddHours(to):s}}",
             "etc": "{\"reward_at\": 3600, \"multiple\": 2.5, \"owner\": 4}"}
            """;

    static void Plan(params string[] rows)
    {
        // The reward table has a row for grade 1 alone, with amounts 31 and 500. The first rank
        // wins these two, and a second rank finds nothing.
        var tables = $$"""
            {"game_event": {"version": 1, "data": [{{string.Join(',', rows)}}]},
             "event_reward": {"version": 1, "data": [{"id": 1, "group_id": {{RewardGroup}}, "grade": 1, "item_ids": "1:0:31,2:0:500"}]} }
            """;
        Statics.Instance.Parse(JsonNode.Parse(tables));
        // Comes after the parsing, so that the scheduler starts over with the new rows.
        GameEventScheduler.Instance.Reset();
    }

    /// <summary>The player is in a group with one rival, who has 50 points.</summary>
    static void Join(int score)
    {
        // Against the rival's 50 points, a score of 70 makes the player first and 20 makes them
        // second. The spaces between closing braces are needed: in a string that starts with two
        // dollar signs, two braces in a row would count as the end of an inserted value.
        var entry = $$"""
            {"data": {"contest_info_set": {"4": {"season": "3"} },
                "contest_member_set_set": {"4": {"{{Model.user_id}}": {"score": "{{score}}"}, "9": {"score": "50"} } },
                "contest_profile_set_set": {"4": {"{{Model.user_id}}": {}, "9": {} } } } }
            """;
        Assert.True(Model.ParseServerResponse(0, entry));
        GameEventScheduler.Instance.SendPayingMessageToEventReceiver();
    }

    static void PassHours(double hours)
    {
        // The clock jumps first, then one second is played so that the game can act on the new
        // time. That second adds up over several calls.
        Now += TimeSpan.FromHours(hours);
        Pass(1);
    }

    [Fact]
    public void Banners_come_with_their_events_and_stand_by_their_order()
    {
        Plan(Run(EGameEventId.FISHING_KING, -1, 9), Run(EGameEventId.ROULETTE, 1, 2, order: 3));
        Assert.Empty(Banners); // one is not joined, the other has not begun
        Join(score: 0);
        // The same entry a second time must not bring a second banner.
        Join(score: 0);
        Assert.Single(Banners);

        PassHours(1);
        // The banners are 100 high and stand 104 apart. When the wheel's event ends at hour 2, the
        // one that is left stands in the upper place, at -50.
        Assert.Equal([-154, -50], Banners.Select(banner => banner.Object.Rect!.Anchored.Y));
        PassHours(1);
        Assert.Equal(-50, Assert.Single(Banners).Object.Rect!.Anchored.Y);
    }

    /// <summary>
    /// Order 0 gives no banner, 5 puts it on the left and 101 on the right. World 2 keeps away a
    /// banner that world 1 lets stand. The event is running in all four cases, so time is never the
    /// reason for a missing banner.
    /// </summary>
    [Theory]
    [InlineData(0, 9, null)]
    [InlineData(5, 2, null)]
    [InlineData(5, 1, "RT_LeftSide")]
    [InlineData(101, 9, "RT_RightSide")]
    public void A_row_says_whether_and_where_its_banner_stands(int order, int world, string? side)
    {
        Plan(Run(EGameEventId.ROULETTE, -1, 1, order, world));
        Assert.Equal(side, Banners.SingleOrDefault()?.Object.Parent!.Name);
    }

    [Theory]
    [InlineData(70, "WORLD_MAP_BANNER_GET_REWARD")]
    [InlineData(20, "WORLD_MAP_BANNER_RESULT_COMFIRM")]
    public void A_contests_banner_counts_down_to_its_reward_and_goes_at_its_end(int score, string call)
    {
        // The end is 50 hours off and the reward 49, which shows as 2 days. After 1.5 hours and
        // the second that PassHours plays, 47:29:59 is left. Another 47.5 hours reach the reward,
        // and one more hour the end.
        Plan(Run(EGameEventId.FISHING_KING, -1, 50));
        Join(score);
        Assert.Equal("WORLD_MAP_BANNER_LEFT_DAYS".Locale(2), TimerText);
        PassHours(1.5);
        Assert.StartsWith("47:29:", TimerText);
        PassHours(47.5);
        Assert.Equal(call.Locale(), TimerText);
        PassHours(1);
        Assert.Empty(Banners);
    }

    [Fact]
    public void A_contest_that_passes_all_its_moments_at_once_leaves_no_banner()
    {
        // The reward is due in one hour and the end in two, so the jump of three hours crosses
        // both in a single step.
        Plan(Run(EGameEventId.FISHING_KING, -1, 2));
        Join(score: 70);
        PassHours(3);
        Assert.Empty(Banners);
    }

    [Theory]
    [InlineData(70, true)]
    [InlineData(20, false)] // only the first rank wins something
    public void The_end_of_a_contest_shows_what_the_rank_has_won(int score, bool hasWon)
    {
        Plan(Run(EGameEventId.FISHING_KING, -1, 9));
        Join(score);
        Popups.Show<PopupContestEventReward>(static popup => popup.SetInfo(Contest));
        var end = Opened<PopupContestEventReward>();
        var text = TextOf(end);
        // Compares both amounts at once: they must appear together or not at all.
        Assert.Equal((hasWon, hasWon), (text.Contains("31"), text.Contains("500")));
        Assert.Equal(!hasWon, end.TXT_WithOutRankMessage.IsActiveAndEnabled);
        if (hasWon)
            Assert.Equal("item_1_0_over30", end.CLS_Item_LIST[0].AIMG_Icon.Image.Sprite!.Name); // a heap
    }

    [Fact]
    public void All_screens_promise_the_same_lures_to_who_has_joined()
    {
        Plan(Run(EGameEventId.FISHING_KING, -1, 9), Run(EGameEventId.HOTTIME_FISHING_KING_LURE, -1, 1));
        // Before joining, even a direct call to show the box must leave it hidden.
        Map.RewardBox.Show();
        Assert.False(Map.RewardBox.Object.ActiveSelf);
        Join(score: 0);
        Pass(0.1);
        Assert.Equal("x12", Map.ScrollView.GetStageView(12)!.TXT_GameEventRewardCount.Text);
        Assert.False(Map.ScrollView.GetStageView(13)!.OBJ_GameEventReward.IsActive);
        Map.RewardBox.Show();
        Assert.Equal("x12", Map.RewardBox.TXT_Count.Text);
        Map.ShowCurrentStageReadyPopup();
        Assert.Equal("12", Opened<PopupStageReady>()._gameEventReward.TXT_Count.Text);

        // Four lures for a replay are more than its two, but not more than the six of who has no new stage left.
        Reach(Space.MaxStageId + 1, EWorldType.SPACE);
        // Two and six are twice Pond's ClearGoods and FirstClearGoods. Four beats the first but
        // not the second, so the answer turns on whether the season still has a new stage to
        // offer.
        static bool IsBonus(ClientDatas.Season season) =>
            StageGoods.IsLureBonus(4, EStageClearType.Clear_SameStars, season);
        Assert.Equal([true, false], [IsBonus(Island), IsBonus(Space)]);

        // Asking uses the announcement up: the first call says yes, the second no, so it must not
        // be called just to look.
        var announced = GameEventScheduler.Instance.IsHotTimeEventToLive<Pond, MoreLures>;
        Assert.Equal([true, false], [announced(), announced()]);
    }

    [Theory]
    [InlineData(70, true)]
    [InlineData(20, false)]
    public void The_final_popup_shows_goods_for_a_rewarded_rank_only(int score, bool isRewarded)
    {
        // With the end half an hour away, the contest is already in its last, paying hour.
        Plan(Run(EGameEventId.FISHING_KING, -1, 0.5));
        Join(score);
        Popups.Show<PopupContestEventReward>(popup => popup.SetInfo(Contest));
        var popup = Opened<PopupContestEventReward>();
        Assert.Equal(isRewarded ? 2 : 0, popup.CLS_Item_LIST.Count(cell => cell.OBJ_self.IsActive));
        Assert.Equal(!isRewarded, popup.TXT_WithOutRankMessage.IsActiveAndEnabled);
    }

    [Fact]
    public void A_claim_that_fails_shows_no_reward()
    {
        Plan(Run(EGameEventId.FISHING_KING, -1, 0.5));
        Join(score: 70);
        // Only the claim's own call goes unanswered; the other calls still get through.
        Network.IsAway = static call => call == "contest/reward";
        var claim = GameEventScheduler.Instance.RequestApiToReward();
        SkipPopupsUntil(() => claim.IsDone);
        Assert.False(claim.IsSuccess);
        Assert.Equal(EGameEventRewardFxState.None, Contest.LocalCacheComponent.RewardFxState);
    }

    [Fact]
    public void The_notice_of_the_highest_score_can_be_turned_off()
    {
        Plan(Run(EGameEventId.FISHING_KING, -1, 9));
        Join(score: 999_998);
        // One point below the highest score the call has to run to its end by itself, with no
        // popup to wait for.
        Finish(PopupGameEventMaxScore.TryShow(Contest));
        Join(score: 999_999);
        // Started but not finished here, because it goes on only once the popup is closed. The box
        // is ticked before that, and the last call, with the score unchanged, must then end
        // without a popup.
        var showing = StepRunner.Start(PopupGameEventMaxScore.TryShow(Contest));
        Opened<PopupGameEventMaxScore>().TOG_NeverSeeAgain.IsOn = true;
        Press("BTN_Ok");
        Until(() => showing.IsDone);
        Finish(PopupGameEventMaxScore.TryShow(Contest));
    }
}
