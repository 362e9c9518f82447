/*
 * Plays the ticket roulette from its map banner and checks its four ways to roll: free, for one
 * ticket, for ten, and by advert. WatchRoll follows a roll to its end, compares the reel and the
 * message with what the server drew, and returns the draw. Pick asks the server directly, past the
 * buttons, to see what it refuses. Clearing stages earns the tickets, and moving Now ends the
 * waiting times and the event itself.
 */
using KZMAds;

namespace Zemvora2.Tests;

/// <summary>The ticket roulette from its banner on, with the real content and server.</summary>
public sealed class TicketRouletteTests : GameTest
{
    const int Stages = 12;

    /// <summary>
    /// Looked up at each use, because a restart builds the map and its banner anew.
    /// </summary>
    static WorldMapBanner_ROULETTE Banner => SceneManager.FindFirst<WorldMapBanner_ROULETTE>()!;
    /// <summary>
    /// The last animation played tells the badge's state: new when a free roll waits, none when it
    /// has been taken.
    /// </summary>
    static string? Badge => Banner.SDB_Icon.Armature.Slot("new_badge")!.Child!.LastAnimation;
    static long Tickets => Model.GetItem(31)?.count ?? 0;

    [Fact]
    public void A_player_rolls_for_free_by_ticket_ten_times_and_by_advert_until_the_booth_closes()
    {
        StartOnMap(events: [EGameEventId.ROULETTE]);
        for (var stage = 1; stage <= Stages; stage++)
        {
            Clear(stage);
            SkipToRest();
        }
        // One ticket for each stage. Ten go on the roll of ten and one on the single roll, which
        // leaves the 1 checked further down; the free roll and the advert take none.
        Assert.Equal(Stages, Tickets);
        Assert.Equal(("WORLD_MAP_BANNER_FREE_ROULETTE".Locale(), "new"), (Banner.TXT_Timer.Text, Badge));
        Press(Banner.BTN_Button);
        var booth = Opened<PopupRoulette>();

        Press(booth.BTN_btnGetFree);
        Assert.Single(WatchRoll(booth));
        Assert.False(booth.BTN_btnGetFree.IsInteractable);
        Assert.StartsWith("07:59:", Banner.TXT_Timer.Text);
        Assert.Equal("none", Badge);

        Press(booth.BTN_btnGetTen);
        Assert.Equal(10, WatchRoll(booth).Length);
        // The rewards of a roll of ten are played one after another, and the OK button is pressed
        // only once that has ended.
        Until(() => !booth._rouletteRewardContainer.IsPlaying);
        Press(booth._rouletteRewardContainer.BTN_btnOk);
        Assert.False(booth.BTN_btnGetTen.IsInteractable);

        Press(booth.BTN_btnGetOne);
        Assert.Single(WatchRoll(booth));

        Until(static () => AdsManager.Instance.IsRewardVideoLoaded());
        Press(booth.BTN_btnAds);
        Opened<PopupAdsReward>().Exit();
        Assert.Single(WatchRoll(booth));
        Assert.Equal("1", booth.TXT_txtTicketCount.Text);
        Assert.False(booth.BTN_btnAds.IsInteractable);
        // The advert button rests for ten minutes after a roll, and the free one for eight hours.
        Now += TimeSpan.FromMinutes(10);
        Until(() => booth.BTN_btnAds.IsInteractable);

        Now += TimeSpan.FromHours(8);
        Until(() => booth.BTN_btnGetFree.IsInteractable);
        Until(static () => Badge == "new");
        Assert.Equal("WORLD_MAP_BANNER_FREE_ROULETTE".Locale(), Banner.TXT_Timer.Text);

        // With an hour left, the next free roll would come after the event has ended. The banner
        // therefore counts down to the end and not through the eight hours.
        Now = Event!.End - TimeSpan.FromHours(1);
        Press(booth.BTN_btnGetFree);
        WatchRoll(booth);
        Assert.StartsWith("00:59:", Banner.TXT_Timer.Text); // no free roll comes before the end
        Assert.False(booth.TXT_txtFreeTicketRemainTime.IsActiveAndEnabled);

        Press(booth.BTN_btnAds);
        var earned = Opened<PopupAdsReward>();
        // The event ends while the reward for the video is still on screen. That roll has been
        // earned and must still be given, though the booth then offers nothing more, even for the
        // ticket that is left.
        Now = Event.End + TimeSpan.FromSeconds(1);
        Until(() => booth.TXT_hint.Text == "ROULETTE_CLOSED".Locale());
        earned.Exit();
        Assert.Single(WatchRoll(booth));
        Assert.DoesNotContain(
            true,
            new[] { booth.BTN_btnGetFree, booth.BTN_btnAds, booth.BTN_btnGetOne }.Select(button =>
                button.IsInteractable
            )
        );
        Press(booth.BTN_btnExit);
        Rest();
    }

    [Fact]
    public void A_roll_can_be_had_for_exactly_its_tickets()
    {
        StartOnMap(events: [EGameEventId.ROULETTE]);
        List<(bool One, bool Ten)> offers = [];
        foreach (var tickets in (int[])[0, 1, 9, 10])
        {
            // Puts the count into the client's model as if a server response had brought it, which
            // is enough for the buttons. The spaces between the closing braces are needed, as a
            // raw string with two dollar signs doesn't compile with so long a run of them.
            Model.ParseServerResponse(0, $$"""{"data": {"item_set": {"31": {"count": {{tickets}} } } } }""");
            Press(Banner.BTN_Button);
            var booth = Opened<PopupRoulette>();
            offers.Add((booth.BTN_btnGetOne.IsInteractable, booth.BTN_btnGetTen.IsInteractable));
            Press(booth.BTN_btnExit);
            Rest();
        }
        Assert.Equal([(false, false), (true, false), (true, false), (true, true)], offers);
    }

    [Fact]
    public void A_video_whose_claim_got_no_answer_brings_its_roll()
    {
        StartOnMap(events: [EGameEventId.ROULETTE]);
        Press(Banner.BTN_Button);
        var booth = Opened<PopupRoulette>();
        Until(static () => AdsManager.Instance.IsRewardVideoLoaded());

        // The claim for the video travels in a batch call, and its answer is dropped only until
        // the popup is open. Later calls get through, and the roll then starts without another
        // press of the advert button.
        Network.IsAnswerLost = static call => call == "batch";
        Press(booth.BTN_btnAds);
        Opened<PopupAdsReward>();
        Network.IsAnswerLost = static _ => false;
        SkipPopupsUntil(() => TopPopup == booth);

        Assert.Single(WatchRoll(booth));
    }

    [Fact]
    public void A_roll_that_a_video_has_earned_waits_for_the_player_until_it_is_taken()
    {
        StartOnMap(events: [EGameEventId.ROULETTE]);
        Press(Banner.BTN_Button);
        Until(static () => AdsManager.Instance.IsRewardVideoLoaded());
        Press(Opened<PopupRoulette>().BTN_btnAds);
        Opened<PopupAdsReward>();
        // Restarts before the earned roll has been taken. The next press of the advert button must
        // go straight to the reward, with no second video.
        Restart();

        Press(Banner.BTN_Button);
        var booth = Opened<PopupRoulette>();
        Press(booth.BTN_btnAds);
        Assert.Null(SceneManager.FindFirst<StandIns.AdvertClip>());
        Opened<PopupAdsReward>().Exit();
        Assert.Single(WatchRoll(booth));
        Assert.False(booth.BTN_btnAds.IsInteractable);
    }

    [Fact]
    public void The_server_refuses_rolls_that_are_not_paid_for_and_remembers_the_free_one()
    {
        StartOnMap(events: [EGameEventId.ROULETTE]);
        Network.LoseAnswerOnce("zvroulette/pick");
        // The first try fails only for the client: the server has made the roll, and the repeat
        // brings its answer.
        Assert.False(Pick(PopupRoulette.FREE_CNT));
        Assert.True(Pick(PopupRoulette.FREE_CNT)); // the same roll, answered again
        Restart();

        Assert.StartsWith("07:5", Banner.TXT_Timer.Text);
        // The free roll is used up and no stage has been cleared to earn a ticket, so each of
        // these counts is refused, the odd ones too.
        Assert.All([0, 1, 10, 999, -1], static count => Assert.False(Pick(count)));
    }

    static bool Pick(int count) =>
        Ask(done => Server.Instance.zvroulette_pick(done, 1, JsonNode.Parse($$"""{"cnt":{{count}}}""")));

    /// <summary>What the server drew. Escape doesn't end the roll, and the reel rests on the first reward.</summary>
    static ItemIdsData[] WatchRoll(PopupRoulette booth)
    {
        // Filled by the polling below, which ends as soon as the roll's rewards have arrived from
        // the server, while the reel may still be turning.
        ItemIdsData[] drawn = [];
        Until(() => RewardManager.Instance.GetRewards(RewardReason.ROULLETE_REWARDS, out drawn));
        Input.Press(Key.Escape);
        Until(() => !booth.IsRolling);

        Assert.False(booth.isClosed);
        Assert.True(booth.DB_backlightEffect.IsActiveAndEnabled);
        // The message at the top names the gift only when there is a single one.
        if (drawn is [var only])
            Assert.Equal(
                GoodsText.About("POPUP_REWARD_TOAST_DESC", only),
                TopIndicatorManager.Instance.TXT_txtContent.Text
            );
        // The reel rests with one cell at its centre, within 0.1 of X = 0. Single fails if it
        // stops between two cells or if no cell is there.
        var middle = booth._rouletteSlots.Single(static cell => Math.Abs(cell.Object.Position2.X) < 0.1f);
        Assert.Equal($"x{drawn[0].item_count} ", middle.TXT_Amount.Text);
        Assert.Same(
            Assets.Sprite($"item_{drawn[0].item_type}_{drawn[0].item_subId}"),
            middle.AIMG_Icon.Get<Image>()!.Sprite
        );
        return drawn;
    }
}
