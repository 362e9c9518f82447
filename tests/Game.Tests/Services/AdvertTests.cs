/*
 * Plays reward videos and interstitials through AdsManager and checks what they pay, when they
 * return and to whom they are offered. StartWithAdverts opens the map and waits for a loaded
 * video; Watch then starts one and hands back a Reply that the test polls until the callback has
 * come. Until and Pass let the scene run, while cool times and day limits are crossed by moving
 * Now. Tests with their own ads_placement rows write them before the start.
 */
using KZMAds;
using Zemvora2.StandIns;
using static KZMAds.AdsManager;

namespace Zemvora2.Tests;

public sealed class AdvertTests : GameTest
{
    const ERewardVideoPlacementId Ruby = ERewardVideoPlacementId.MESSAGE_BOX;

    static AdsManager Ads => AdsManager.Instance;
    /// <summary>
    /// Searched anew on each use, and null while no clip is in the scene.
    /// </summary>
    static AdvertClip? Clip => SceneManager.FindFirst<AdvertClip>();

    void StartWithAdverts(int stage = 1, EWorldType world = EWorldType.ISLAND)
    {
        StartOnMap(stage, world);
        Until(static () => Ads.IsRewardVideoLoaded());
    }

    /// <summary>
    /// Returns at once, while the video is still running; IsSuccess means something only after
    /// IsDone.
    /// </summary>
    static Reply Watch(ERewardVideoPlacementId placement)
    {
        var reply = new Reply();
        Ads.ShowRewardVideo(reply.Take, placement);
        return reply;
    }

    [Fact]
    public void A_watched_video_pays_once_and_comes_back_after_its_cool_time()
    {
        StartWithAdverts();
        var rubies = Model.user_attr.cash;
        var video = Watch(Ruby);
        Until(() => video.IsDone);
        Assert.True(video.IsSuccess);
        // One ruby more, four views left for today, and the game running at normal speed again.
        Assert.Equal((rubies + 1, 4, 1f), (Model.user_attr.cash, Ads.GetCountRewardVideoCanSee(Ruby), Time.Scale));

        // The tolerance covers the time that runs on between the payment and this line.
        Assert.Equal(600, (Ads.GetCooltimeEndAt(Ruby) - TimeManager.localServerTime).TotalSeconds, tolerance: 2);
        // 598 of the 600 seconds leave the video blocked by its cool time alone, as the check
        // without it shows. The server is asked directly as well, because it has to refuse without
        // the client's help.
        Now += TimeSpan.FromSeconds(598);
        Assert.False(Ads.CheckRewardVideoUsable(Ruby, inCheckCooltime: true));
        Assert.True(Ads.CheckRewardVideoUsable(Ruby, inCheckCooltime: false));
        Assert.False(Ask(static done => Server.Instance.ads_reward(done, (int)Ruby)));
        Now += TimeSpan.FromSeconds(2);
        Assert.True(Ads.CheckRewardVideoUsable(Ruby, inCheckCooltime: true));
    }

    [Theory]
    [InlineData("BTN_close")]
    [InlineData("BTN_fail")]
    public void A_video_that_ends_early_pays_nothing_and_the_next_one_plays(string button)
    {
        StartWithAdverts();
        var rubies = Model.user_attr.cash;
        var video = Watch(Ruby);
        // The clip needs a moment on the scene before its buttons can be pressed.
        Pass(2);
        (button == "BTN_fail" ? Clip!.BTN_fail : Clip!.BTN_close).Click();
        SkipPopupsUntil(() => TopPopup is SimplePopup { TakesInput: true });
        Opened<SimplePopup>().BTN_center.Click();
        Until(() => video.IsDone);
        Assert.Equal((false, rubies), (video.IsSuccess, Model.user_attr.cash));

        // No clock is moved before this, so a video that ended early must not have started the
        // cool time.
        var next = Watch(Ruby);
        Until(() => next.IsDone);
        Assert.True(next.IsSuccess);
    }

    [Fact]
    public void The_heart_of_a_video_is_shown_when_the_offer_has_closed()
    {
        StartWithAdverts();
        Popups.Show<PopupAdsLackHeart>();
        var film = Opened<PopupAdsLackHeart>().BTN_btnAds;
        Press(film);
        // A pressed button is disabled, so a second press cannot start another video.
        Assert.False(film.IsEnabled);
        Opened<PopupAdsReward>();
        Assert.False(Popups.Has<PopupAdsLackHeart>());
        Assert.False(RewardVideo.TakeRewards(PopupAdsLackHeart.VideoPlacement, out _)); // it has been shown
    }

    [Fact]
    public void Trouble_with_an_interstitial_leaves_a_running_video_alone()
    {
        StartWithAdverts();
        var video = Watch(Ruby);
        // The events are raised by hand in the middle of the video. A second later it must still
        // be running, and then end with its payment as usual.
        Ads.OnInterstitialExpiredEvent("unit");
        Ads.OnInterstitialFailedEvent("unit", "no fill");
        Pass(1);
        Assert.False(video.IsDone);
        Until(() => video.IsDone);
        Assert.True(video.IsSuccess);
    }

    [Fact]
    public void Every_video_placement_is_offered_and_the_server_ends_its_day()
    {
        StartWithAdverts();
        Assert.All(
            Enum.GetValues<ERewardVideoPlacementId>().Skip(1),
            static placement => Assert.True(Ads.CheckRewardVideoUsable(placement, inCheckCooltime: true))
        );
        const ERewardVideoPlacementId Coins = ERewardVideoPlacementId.STAGE_SUCCESS;
        // The limit is read from the game, so the test holds for whatever the table allows. The
        // loop claims without moving the clock, and the check after it leaves the cool time out,
        // so the day's count alone must be what refuses.
        var videosOfADay = Ads.GetCountRewardVideoCanSee(Coins);
        while (Ads.GetCountRewardVideoCanSee(Coins) > 0)
            Assert.True(Ask(static done => Server.Instance.ads_reward(done, (int)Coins)));
        Assert.False(Ads.CheckRewardVideoUsable(Coins, inCheckCooltime: false));
        Assert.False(Ask(static done => Server.Instance.ads_reward(done, (int)Coins)));

        Now += TimeSpan.FromDays(1);
        Assert.Equal(videosOfADay, Ads.GetCountRewardVideoCanSee(Coins));
        Assert.True(Ads.CheckRewardVideoUsable(Coins, inCheckCooltime: true));
    }

    [Fact]
    public void A_video_is_offered_to_those_for_whom_its_row_is_meant()
    {
        // These are the fields shared by the rows below. Replace changes a single one of them:
        // "-1" occurs only as the tier and "all" only as the market.
        const string All =
            "\"type\": 1, \"view_per_day\": 1, \"tier\": -1, \"market\": \"all\", \"max_ver\": \"9.9.9\"";
        WriteTable(
            "ads_placement",
            $$"""
            [{"id": 1, "placement": 1, {{All}}, "first_show": 5},
             {"id": 2, "placement": 2, {{All}}, "first_show": 6},
             {"id": 3, "placement": 3, {{All.Replace("-1", "2")}} },
             {"id": 4, "placement": 4, {{All.Replace("all", "elsewhere")}} },
             {"id": 5, "placement": 5, {{All}}, "min_ver": "9.9.0"},
             {"id": 6, "placement": 204, {{All.Replace("-1", "2")}} },
             {"id": 7, "placement": 204, {{All}} }]
            """
        );
        // Stage 5 just meets the first row's first_show of 5 and misses the second's 6. Rows 3 to
        // 5 fail by tier, market and lowest version. Placement 204 has two rows: the first does
        // not fit, so the second must be found.
        StartWithAdverts(stage: 5, EWorldType.SPACE);
        Assert.Equal(
            [ERewardVideoPlacementId.BUY_HEART, ERewardVideoPlacementId.FISHING_KING_BAIT],
            Enum.GetValues<ERewardVideoPlacementId>()
                .Where(static placement => Ads.CheckRewardVideoUsable(placement, inCheckCooltime: true))
        );
    }

    [Fact]
    public void An_interstitial_returns_after_its_cool_time_or_enough_stages()
    {
        const EInterstitialPlacementId Start = EInterstitialPlacementId.INGAME_START;
        WriteTable(
            "ads_placement",
            """
            [{"id": 1, "type": 2, "placement": 102, "tier": -1, "view_per_day": 2, "played_stage": 3, "cool_time": 1800,
              "market": "all", "min_ver": "0.0.0", "max_ver": "9.9.9"}]
            """
        );
        StartWithAdverts();
        // The row allows two views a day, and a return after 1800 seconds or 3 stages. The second
        // call comes too early; three reported stages then bring the second view. After that the
        // cool time no longer helps, and only the next day does.
        Assert.True(Show());
        Assert.False(Show());
        Ads.AddInterstitialTodayData(Start, TODAY_PLAYING_STAGE_DATA, 3);
        Assert.True(Show());
        Now += TimeSpan.FromSeconds(1800);
        Assert.False(Show()); // two a day
        Now += TimeSpan.FromDays(1);
        Assert.True(Show());

        // Waits until the clip is gone and the next one is loaded, so that a later false comes
        // from the rules and not from a missing advert.
        static bool Show()
        {
            var isShown = Ask(static done => Ads.ShowInterstitial(done.Invoke, Start));
            Until(static () => Clip is null && Ads.IsInterstitalLoaded());
            return isShown;
        }
    }
}
