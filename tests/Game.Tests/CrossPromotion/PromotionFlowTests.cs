/*
 * Plays whole promotion journeys through the game: launch, sign in, reach the map, press the
 * badge, follow an offer, come back, and then look at letters, badge and client state. The
 * constructor starts the service and puts a layer in front of it that notes each promotion call in
 * _calls and lets _instead answer first; a log listener gathers browser requests in _opened. Start
 * may run several times in a test and then acts as a restart, with Now moved on in between where
 * time matters. Replies come only as time is passed, so steps end in Pass, Until or Ask.
 */
using System.Net;
using Corvialta;
using CrossPromotion;
using CrossPromotion.Server;
using CrossPromotion.UI;
using Zemvora2.Popup.Helper;

namespace Zemvora2.Tests;

/// <summary>Promotions as a player meets them, with the shipped tables and the real service.</summary>
public sealed class PromotionFlowTests : GameTest
{
    /// <summary>
    /// These are ids of promotions, while Follow and StorePageOf take ids of apps: KiteInstall
    /// belongs to app 14, both Acorn promotions to app 11.
    /// </summary>
    const int KiteInstall = 141,
        AcornInstall = 111,
        AcornStages = 112,
        PuddleDaily = 123;

    /// <summary>
    /// Filled from the log by NoteOpened, one entry for each time the game asks for the browser.
    /// </summary>
    readonly List<string> _opened = [];
    /// <summary>
    /// Names of the service's calls in the order sent, such as "getAllUserPromo". Tests clear it
    /// before the step whose requests they count.
    /// </summary>
    readonly List<string> _calls = [];

    /// <summary>Answers in the place of the service, unless it gives none.</summary>
    Func<string, Task<HttpResponseMessage>?> _instead = static _ => null;

    public PromotionFlowTests()
    {
        // Serve has to come first, because the handler that it leaves in Web.InMemory is kept and
        // wrapped below.
        Serve();
        var server = Web.InMemory!;
        Web.InMemory = (request, cancel) =>
        {
            var path = request.RequestUri!.AbsolutePath;
            // "/xpromo2entry/getStatics/v1.json" splits into "", "xpromo2entry", "getStatics" and
            // "v1.json", so index 2 is the name of the call.
            if (path.StartsWith("/xpromo2"))
                _calls.Add(path.Split('/')[2]);
            // Only paths with "xpromo" in them are offered to _instead; a null from it, like every
            // other path, goes on to the real service.
            return (path.Contains("xpromo") ? _instead(path) : null) ?? server(request, cancel);
        };
        Log.Written += NoteOpened;
    }

    public override void Dispose()
    {
        // The log outlives the test, so a listener left on it would go on filling the list of a
        // finished one.
        Log.Written -= NoteOpened;
        base.Dispose();
    }

    void NoteOpened(LogLevel level, string text, string place)
    {
        if (text.StartsWith("The browser is asked for"))
            _opened.Add(text);
    }

    /// <summary>
    /// Badge, list and letters are looked up at every use, so after another Start they belong to
    /// the map and data of that moment.
    /// </summary>
    static Badge Badge => Map.BottomUI._xpromoBadge;
    static PopupCrossPromotion List => Popups.GetInChildren<PopupCrossPromotion>()!;
    /// <summary>
    /// The reward letters in the mailbox, each given as the id of its promotion. A promotion paid
    /// twice would stand here twice.
    /// </summary>
    static int[] Letters =>
        [.. Model.message_set.Values.Where(m => m.m_type == 61).Select(m => m.jsonNode["xpromo_id"].AsInt)];

    /// <summary>As a build with a version: the tables offer nothing to one without.</summary>
    void Start(KzmPaymentSettings.MARKET market = KzmPaymentSettings.MARKET.GOOGLE)
    {
        Launch();
        KzmPaymentSettings.Use(JsonNode.Parse($$"""{"market": {{(int)market}}}"""));
        Corvialta.KzmBuildSettings.Use(JsonNode.Parse("""{"deploy": 3, "serviceGoogleVersion": "1.0.0"}"""));
        // The title is answered again and again until the worlds are offered, as the sign-in takes
        // more than one moment.
        Until(static () =>
        {
            AnswerTitle(Sns.Platform.YELKO);
            return Autopilot.AreWorldsOffered;
        });
        EnterMap();
        SkipToRest();
    }

    static void OpenList()
    {
        Press(Badge[Badge.BTN.collider]);
        Pass(1);
    }

    static CellCrossPromotionInfo CellOf(string game) => List.Cells.Single(cell => cell.TXT_target_name.Text == game);

    /// <summary>
    /// Needs a map at rest and just one cell with the app's name, else Single throws. The list
    /// closes by itself once the offer is taken up, and that is what is waited for.
    /// </summary>
    static void Follow(int app)
    {
        OpenList();
        CellOf(Manager.GetDestAppName(app)).collider.Click();
        Until(static () => !Popups.IsShowingXPromoPopup());
    }

    static string StorePageOf(int app)
    {
        var page = Web.Get(Manager.GetMarketUrl_AOS(app)!);
        // The result is read only after the task is complete; reading it earlier would block the
        // thread that has to move the game on.
        Until(() => page.IsCompleted);
        return page.Result.Text;
    }

    /// <summary>
    /// Leaves the window and returns at once; the second that passes gives the client time to ask
    /// the service and act on its reply.
    /// </summary>
    static void ComeBack()
    {
        App.SetAway(true);
        App.SetAway(false);
        Pass(1);
    }

    static Task<HttpResponseMessage> Reply(HttpContent content) =>
        Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = content });

    [Fact]
    public void A_deleted_account_leaves_nothing_to_the_next_one()
    {
        Start();
        Follow(14);
        ComeBack();
        Assert.NotNull(Manager.GetUserPromo(KiteInstall));
        // Any saved setting would do here: it shows that the device's own settings go with the
        // account, not just its promotions.
        PlayerPrefsHelper.SetInt("SEEN", 1);
        Assert.True(Ask(static done => Zemvora2.Server.Instance.register_un(done, ClientDatas.Me.Instance.PlatformId)));

        Now += TimeSpan.FromDays(8);
        Start();

        Assert.Null(Manager.GetUserPromo(KiteInstall));
        Assert.False(PlayerPrefsHelper.HasKey("SEEN"));
    }

    /// <summary>
    /// The order matters: the offer is followed, the return pays it, and a restart with the local
    /// note deleted must neither announce nor pay again. The last lines show that the service's own
    /// mark, ShowedWasRewarded, is enough for that.
    /// </summary>
    [Fact]
    public void A_followed_offer_pays_once_after_the_return_to_the_window_and_is_not_offered_again()
    {
        Start();
        Assert.True(Badge[Badge.IMG.gameIcon].IsEnabled);
        Assert.Equal("XPROMO_OFFER_SPEECH".Locale(), Badge[Badge.TXT.speech].Text);
        Follow(14);
        Assert.EndsWith("/store/app", Assert.Single(_opened));

        Assert.Contains("<title>Kite Kittens", StorePageOf(14));

        ComeBack();
        Assert.Contains("20", AnswerAlert());
        Rest();
        Pass(1);
        // One entry exactly: paid, and paid once.
        Assert.Equal([KiteInstall], Letters);
        Assert.Null(Manager.GetValidSpecialOffer());
        Assert.False(Manager.IsAvailableXPromotion(KiteInstall));
        Assert.False(Badge[Badge.IMG.gameIcon].IsEnabled);
        Assert.Equal("XPROMO_SPEECH_BUBBLE_NORMAL".Locale(), Badge[Badge.TXT.speech].Text);

        Press(Map.BottomUI.BTN_message);
        var mailbox = Opened<PopupMessageBox>();
        Press(mailbox.BTN_Tab_LIST[1]);
        Pass(1);
        Assert.Contains(Manager.GetDestAppName(14), TextOf(mailbox));

        Prefs.Delete("ShowedPromoList"); // as on another device: the service remembers too
        Start();
        ComeBack();
        Assert.Null(TopPopup);
        Assert.Equal([KiteInstall], Letters);
        Assert.True(Manager.GetUserPromo(KiteInstall)!.ShowedWasRewarded);
    }

    /// <summary>
    /// Losing and regaining focus alone counts as a return and pays the first offer. A restored
    /// window reports both kinds of return, focus and away, yet may ask the service only once.
    /// </summary>
    [Fact]
    public void A_switch_to_the_browser_and_back_is_a_return_and_a_restored_window_only_one()
    {
        Start();
        Follow(11);
        Broker.Publish(new App.WindowFocus(false));
        Broker.Publish(new App.WindowFocus(true));
        Pass(1);
        AnswerAlert();
        Rest();
        Pass(1);
        Assert.Equal([AcornInstall], Letters);

        Follow(14);
        // Following the offer sent a request of its own, which must not be counted with those of
        // the return.
        _calls.Clear();
        Broker.Publish(new App.WindowFocus(false));
        ComeBack();
        Broker.Publish(new App.WindowFocus(true));
        Pass(1);

        Assert.Equal(["getAllUserPromo"], _calls);
        Assert.False(Badge[Badge.IMG.gameIcon].IsEnabled); // the offer is gone, though the map tells only once
    }

    /// <summary>
    /// The second promotion of app 11 is closed until its install is complete. No ComeBack is
    /// needed: a new start fetches the progress too, first the install and, ten minutes later, the
    /// stages.
    /// </summary>
    [Fact]
    public void A_stage_goal_follows_the_install_and_is_reached_as_the_clock_goes_on()
    {
        Start();
        Assert.False(Manager.IsAvailableXPromotion(AcornStages));
        Follow(11);

        Start();
        Assert.Equal([AcornInstall], Letters);
        OpenList();
        Assert.True(CellOf(Manager.GetDestAppName(11)).IMG_doing.IsEnabled);

        Now += TimeSpan.FromMinutes(10);
        Start();
        Assert.Equal([AcornInstall, AcornStages], Letters);
        OpenList();
        var done = List.Cells[^1];
        Assert.Equal(Manager.GetUIText("APP_11_DEFAULT"), done.TXT_info.Text);
        Assert.False(done.IMG_reward_icon.IsEnabled);
        Assert.True(done.IMG_banner.IsEnabled);

        // A finished cell only closes the list: no request goes out.
        _calls.Clear();
        done.collider.Click();
        Pass(0.2);
        Assert.False(Popups.IsShowingXPromoPopup());
        Assert.Empty(_calls);
    }

    /// <summary>
    /// The day runs from taking the task up, not from completing it. The steps add 10 and 1429
    /// minutes, 1439 in all, and the promotion is still there; 2 more make 1441, past the 1440 of a
    /// day, and it can be taken again.
    /// </summary>
    [Fact]
    public void A_daily_task_comes_again_when_a_day_has_passed_since_it_was_taken_up()
    {
        Start();
        Assert.True(Take());
        Now += TimeSpan.FromMinutes(10);
        Start();
        Assert.Equal(Status.complete, Manager.GetUserPromo(PuddleDaily)!.Status);

        Now += TimeSpan.FromMinutes(24 * 60 - 11);
        Start();
        Assert.NotNull(Manager.GetUserPromo(PuddleDaily));
        Now += TimeSpan.FromMinutes(2);
        Start();
        Assert.Null(Manager.GetUserPromo(PuddleDaily));
        Assert.True(Take());
        Assert.Equal(Status.progressing, Manager.GetUserPromo(PuddleDaily)!.Status);

        Now += TimeSpan.FromHours(25);
        Start();
        Assert.Equal([PuddleDaily, PuddleDaily], Letters); // reached in time, though nobody came back to see it

        static bool Take() =>
            Ask(done => Manager.RequestUserPromo(done.Invoke, $"{PuddleDaily}", RequestType.Normal, default));
    }

    [Fact]
    public void A_guest_sees_none_of_it()
    {
        // StartOnMap is used in place of Start, which signs in with a platform account and would
        // make the player no guest.
        StartOnMap();
        ComeBack();

        Assert.False(Badge.Object.ActiveSelf);
        Assert.Empty(_calls);
    }

    [Fact]
    public void The_list_closes_with_the_back_key_and_with_the_window_and_outlives_its_offer()
    {
        Start();
        OpenList();
        Input.Press(Key.Escape);
        Pass(0.5);
        Assert.False(Popups.IsShowingXPromoPopup());
        Assert.Null(TopPopup);

        OpenList();
        ComeBack();
        Assert.False(Popups.IsShowingXPromoPopup());

        // 47 hours are one whole day and 23 hours, and the badge rounds down to one day. Under the
        // last seconds the other label takes over with a running clock.
        EndOfferIn(TimeSpan.FromHours(47));
        Assert.Equal(("1일 남음", false), (Badge[Badge.TXT.time].Text, Badge[Badge.TXT.time_debussy].IsEnabled));
        EndOfferIn(TimeSpan.FromSeconds(4));
        Assert.False(Badge[Badge.TXT.time].IsEnabled);
        OpenList();
        // Only the start of the text is compared, since some of the four seconds have gone by when
        // it is read.
        Assert.StartsWith("00:00:0", Badge[Badge.TXT.time_debussy].Text);
        // Five seconds outlast the four that were left, so the offer ends while the list is open:
        // its event cell goes, and the other four are numbered from 01.
        Pass(5);
        Assert.Equal(["01", "02", "03", "04"], List.Cells.Select(static cell => cell.TXT_index.Text));
        Assert.DoesNotContain(List.Cells, static cell => cell is CellCrossPromotionInfoEvent);
        Assert.False(Badge[Badge.IMG.time_bg].IsEnabled);

        // Changes the end date in the loaded row itself, without the service; the badge shows it
        // only after the refresh.
        static void EndOfferIn(TimeSpan time)
        {
            Manager.GetValidSpecialOffer()!.ended = $"{CrossPromotion.TimeManager.GetUtcNow() + time:s}";
            Map.BottomUI.RefreshXpromoBadge();
            Pass(0.1);
        }
    }

    /// <summary>
    /// The finger goes down the screen axis in steps of 10, with frames in between as in a real
    /// drag. After 30 the release still takes up the offer, after 90 it has become a scroll and
    /// sends nothing.
    /// </summary>
    [Theory]
    [InlineData(30, true)]
    [InlineData(90, false)]
    public void A_press_that_moves_the_list_a_little_is_still_a_tap(int way, bool isTap)
    {
        Start();
        OpenList();
        var start = List.Cells[1].IMG_confirm.Object.WorldPosition2;
        Input.Down(start);
        for (var moved = 0; moved <= way; moved += 10)
        {
            Input.Move(start + new Vector2(0, moved));
            Pass(0.05);
        }
        Input.Up(start + new Vector2(0, way));
        Pass(0.5);

        Assert.Equal(isTap, _calls.Contains("requestUserPromos"));
    }

    /// <summary>
    /// Covers a service that throws, one that never replies, and replies that are no JSON, of the
    /// wrong shape, an error, or full of wrong types and an absurd time. Each must leave the map at
    /// rest with the badge hidden.
    /// </summary>
    [Theory]
    [InlineData("stopped")]
    [InlineData("slow")]
    [InlineData("<html>")]
    [InlineData("[1]")]
    [InlineData("""{"error": 5}""")]
    [InlineData(
        """{"_stm": 1e300, "data": {"xpromo": {"data": [1, {"id": "x"}]}, "xpromo_set": {"user_promo_set": {"1": 2}}}}"""
    )]
    public void Title_and_map_do_without_a_service_that_fails(string failure)
    {
        _instead = _ =>
            failure switch
            {
                "stopped" => throw new HttpRequestException("Nobody listens"),
                "slow" => new TaskCompletionSource<HttpResponseMessage>().Task,
                _ => Reply(new StringContent(failure)),
            };

        Start();
        ComeBack();
        // The reply that never comes has to be given up within this time, or the last check would
        // still find the client waiting.
        Pass(16);

        Assert.True(IsAtRest);
        Assert.False(Badge.Object.ActiveSelf);
        Assert.False(SceneManager.Find("XPromoServerRequestManager")!.Get<Request>()!.IsWaitingForServerResponse);
    }

    /// <summary>
    /// "too heavy" is a proper picture with MaxBytes zeros behind it, so it passes the limit by its
    /// own size; "too wide" has few bytes but 5000 pixels in a row. Only the pictures are replaced,
    /// so the list itself still loads.
    /// </summary>
    [Theory]
    [InlineData("no picture")]
    [InlineData("too wide")]
    [InlineData("too heavy")]
    public void A_bad_picture_is_refused_and_its_cell_still_leads_on(string fault)
    {
        var file = fault switch
        {
            "too wide" => new PixelTexture("", 5000, 1).EncodeToPng(),
            "too heavy" => [.. new PixelTexture("", 1, 1).EncodeToPng(), .. new byte[UrlImageLoader.MaxBytes]],
            _ => "<html>"u8.ToArray(),
        };
        _instead = path => path.EndsWith(".png") ? Reply(new ByteArrayContent(file)) : null;
        Start();
        OpenList();

        Assert.All(List.Cells, static cell => Assert.False(cell.IMG_banner.IsEnabled));
        List.Cells[1].collider.Click();
        Until(() => _opened.Count == 1);
    }

    /// <summary>
    /// The same player is first signed in as app 11, to take up promotions that lead to this game,
    /// and then starts this game, which reports the progress and completes them.
    /// </summary>
    [Fact]
    public void What_is_played_here_completes_the_promotions_of_another_game()
    {
        Start();
        Reach(29);
        var player = Sns.Instance!.userInfo!.userId;
        Assert.True(
            Ask(done => Manager.Init(done.Invoke, DEPLOY.SERVICE, player, 11, "1.0", "ab", ANDROID_MARKET.GOOGLE))
        );
        Assert.True(Ask(done => Manager.RequestUserPromo(done.Invoke, "41", RequestType.Normal, default)));
        Assert.True(Ask(done => Manager.RequestUserPromo(done.Invoke, "43", RequestType.Normal, default)));
        var install = Manager.GetUserPromo(41)!.Id;
        // Refused while the client still speaks for app 11; the same promotion is completed after
        // the Start below.
        Assert.False(Ask(done => Manager.Instance.RequestCompleteUserPromos(done.Invoke, [install])));

        _calls.Clear();
        Start();
        // The first three calls are left out; what counts is that progress is sent before
        // completion is asked for.
        Assert.Equal(["updateUserPromoVals", "requestCompleteUserPromos"], _calls.Skip(3));
        Assert.Equal($"[{install}]", Prefs.GetText("ShowedPromoList"));

        List<int> announced = [];
        Manager.AddListener_ShowCompletePopup(announced.AddRange);
        // Neither clearing 29 nor losing 30 announces anything; clearing 30 then announces two at
        // once, of which 42 was never asked for by this test.
        Clear(29);
        SkipToRest();
        Lose(30); // it was played too
        SkipToRest();
        Assert.Empty(announced);
        Clear(30);
        SkipToRest();
        Assert.Equal([42, 43], announced);
        Assert.False(Manager.SendToServerCompleteXPromo());
    }

    [Fact]
    public void A_build_for_iphones_follows_rules_of_its_own()
    {
        Start(KzmPaymentSettings.MARKET.APPLE);
        Assert.Equal((true, false), (Manager.IsIPhone, Manager.IsSpecialOfferEnabled));
        Assert.Null(Manager.GetValidSpecialOffer());
    }

    [Fact]
    public void A_shop_banner_and_a_notice_take_up_their_promotions()
    {
        Start();
        var banner = new SceneObject("Banner");
        var button = banner.Add<Button>();
        // The helper gets a bare picture and button, so the banner works without the shop around
        // it.
        new XpromoBannerHelper().Init(banner.Add<UrlImageUI>(), button);
        Pass(0.5);
        button.Click();
        Assert.True(SimpleLoading.IsActive());
        Until(static () => !SimpleLoading.IsActive());

        var notices = KZMVYQ.PublicNotificationManager.instance;
        Assert.True(notices.CheckXPromo!(AcornInstall));
        // OpenXPromo reports back without a result, so the wrapper passes true merely to let Ask
        // end.
        Ask(done => notices.OpenXPromo!(AcornInstall, () => done(true)));
        Assert.Equal(Status.progressing, Manager.GetUserPromo(AcornInstall)!.Status);
        // One page for the banner and one for the notice.
        Assert.Equal(2, _opened.Count);
    }
}
