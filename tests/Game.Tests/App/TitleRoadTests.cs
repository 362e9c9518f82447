/*
 * Follows the title from launch to the worlds or the map while something goes wrong or wants
 * attention on the way. A test first prepares the trouble, with Intercept, Network.IsAway or
 * WriteTable, then calls Start and answers popups in the order in which they must come. Start
 * empties Steps and launches; Steps then fills from the log and shows how far the start got.
 * Launching again within a test keeps what was stored, which is how returns and later days are
 * played.
 */
using System.Net;
using System.Web;
using Corvialta;

namespace Zemvora2.Tests;

/// <summary>The title when the service is closed, the game data doesn't come, downloads fail or there is news.</summary>
public sealed class TitleRoadTests : TitleTest
{
    [Fact]
    public void The_start_runs_beneath_the_logos_and_its_gauge_gives_way_to_popups()
    {
        Start();
        Pass(0.1);
        Assert.True(SceneManager.FindFirst<SplashLogo>()!.IsActiveAndEnabled);
        Assert.NotEmpty(Steps);
        Assert.True(SimpleLoading.IsActive() || Popups.IsShowing());

        Opened<PopupAuthorizationScreen>();
        // While a popup waits for an answer both the loading screen and the gauge must be hidden;
        // they come back once the login lets the start go on.
        Assert.False(SimpleLoading.IsActive() || Title.GB_guageBar.IsActiveAndEnabled);

        AgreeAndLogIn();
        Until(() => Steps.Count >= 7);
        Assert.True(SimpleLoading.IsActive() && Title.GB_guageBar.IsActiveAndEnabled);
    }

    /// <summary>
    /// The handler notes the sno of each /users/step request before passing it on. A first start
    /// logs 1 to 13, the last of them only after the map is entered. The return stops at the
    /// worlds, so it ends with 12, and it logs step 4 twice.
    /// </summary>
    [Fact]
    public void The_step_log_follows_a_first_start_and_a_return_with_a_kept_login()
    {
        List<int> logged = [];
        Serve();
        var wire = Web.InMemory!;
        Web.InMemory = async (request, cancel) =>
        {
            if (request.RequestUri!.AbsolutePath == "/users/step")
                logged.Add(
                    HttpUtility.ParseQueryString(await request.Content!.ReadAsStringAsync(cancel))["sno"].ToInt()
                );
            return await wire(request, cancel);
        };

        StartToWorlds(Sns.Platform.YELKO);
        EnterMap();
        SkipToRest();
        Assert.Equal(Enumerable.Range(1, 13), logged);

        logged.Clear();
        AppManager.GotoTitleScene(isLogout: false);
        Until(() => Autopilot.AnswerTitle(Sns.Platform.YELKO) && logged.Contains(12));
        Assert.Equal([1, 2, 3, 4, 4, 5, 6, 7, 8, 9, 10, 11, 12], logged);
    }

    /// <summary>
    /// Escape is pressed anew at each check until the map stands and the loading screen is gone, so
    /// a quit question at any moment of the way fails the test.
    /// </summary>
    [Fact]
    public void The_back_key_rests_on_the_way_to_the_map()
    {
        StartToWorlds();
        Press(Title.BTN_btnIsland);
        Until(static () =>
        {
            Input.Press(Key.Escape);
            Assert.True(SystemPopupManager.Instance.HasNoPopup);
            return Scene == ESceneType.WorldMapScene && Map.ScrollView is not null && !SimpleLoading.IsActive();
        });
    }

    [Fact]
    public void A_network_that_goes_before_the_game_data_leads_to_a_new_start_after_three_alerts()
    {
        Intercept(static path =>
        {
            if (path.StartsWith("/locale/", StringComparison.Ordinal))
                CorvialtaNativeExtension.plugin = null; // from now on nobody tells of a network
            return null;
        });
        Start();
        AgreeAndLogIn();

        // Three alerts offer another try and the fourth leads back to the title. The steps are
        // forgotten before that one is answered, so Steps[1] belongs to the new start.
        for (var alert = 0; alert < 3; alert++)
            Assert.Contains("ALERT_NETWORK_ERROR_RETRY".Locale(), AnswerAlert());
        ForgetSteps();
        Assert.Contains("E_UNKNOWN_GOTO_TITLE".Locale(), AnswerAlert());

        Until(() => Steps.Count > 1);
        Assert.EndsWith("(2/16)", Steps[1]);
    }

    [Fact]
    public void A_closed_service_lets_the_player_only_ask_for_help_or_quit()
    {
        // The message holds quotation marks, which the alert is expected to show without. Saying
        // no to the first alert doesn't let the player in: another comes, and yes to that one
        // quits.
        Intercept(path =>
            path == "/status/service/status.json"
                ? new() { Content = new StringContent("""{"status": {"google": "no"}, "msg": "Back at \"six\""}""") }
                : null
        );
        Start();

        Assert.Contains("Back at six", AnswerAlert(yes: false));
        AnswerAlert(yes: true);

        Until(static () => App.IsQuitting);
        Assert.Equal(3, Steps.Count);
    }

    [Fact]
    public void After_a_failing_batch_the_worlds_are_offered_and_nothing_is_lost()
    {
        StartToWorlds(Sns.Platform.YELKO);
        Reach(30);
        Now += TimeSpan.FromHours(1);
        // Forgets the calls made so far, so that the later checks see only those of the starts
        // that follow.
        Network.Asked.Clear();
        Network.IsAway = static call => call == "batch";
        Start();

        Until(static () =>
        {
            PublicNotice?.BTN_Close.Click();
            Autopilot.SkipPopup();
            return Autopilot.AreWorldsOffered && TopPopup is null;
        });
        // Gives a late profile update time to show itself. None may be sent after a failed batch;
        // once the batch works again, stage 30 is still there and the update goes out.
        Pass(1);

        Assert.True(Autopilot.AreWorldsOffered);
        Assert.DoesNotContain("userprofile/update", Network.Asked);
        Network.IsAway = static _ => false;
        StartToWorlds(Sns.Platform.YELKO);
        Assert.Contains($"30 / {Island.MaxStageId}", TextOf(Title));
        Assert.Contains("userprofile/update", Network.Asked);
    }

    [Fact]
    public void A_download_that_meets_error_answers_fetches_no_file_twice()
    {
        List<string> served = [];
        var errors = 2;
        Intercept(path =>
        {
            if (!path.StartsWith("/cdn/", StringComparison.Ordinal))
                return null;
            // After two files the next two requests fail with 503, and each failure brings an
            // alert to answer. Failed requests aren't noted, so the list holds only files really
            // passed on, and its length must equal the count of cdn_url.
            if (served.Count == 2 && errors-- > 0)
                return new(HttpStatusCode.ServiceUnavailable);
            served.Add(path);
            return null;
        });
        Start();
        AgreeAndLogIn();
        Opened<PopupExpansionScreen>().BTN_btnOk.Click();

        AnswerAlert();
        AnswerAlert();
        TellAge(25);
        ComeToTheWorlds();

        Assert.Distinct(served);
        Assert.Equal(Statics.Instance.cdn_url.Count, served.Count);
    }

    /// <summary>
    /// Notices 3, 4 and 5 have the lowest order and would come first, but market, version and end
    /// date rule them out; for that, a key repeated after Always must win over the earlier one.
    /// That leaves 2 before 1, hence "1/2".
    /// </summary>
    [Fact]
    public void Notices_come_in_their_order_and_one_that_was_ticked_stays_away_for_the_day()
    {
        const string Always =
            """ "market":"all","min_ver":"0.0.0","max_ver":"9.0.0","start_at":"2025-01-01","end_at":"2030-01-01" """;
        WriteTable(
            "server_notice",
            $$"""
            [{"id":1,"order":5,"web_img_url":"{server}/pictures/news_bakery.png",{{Always}}},
             {"id":2,"order":2,"link_url":"http://localhost/news",{{Always}}},
             {"id":3,"order":1,{{Always}},"market":"apple"},
             {"id":4,"order":1,{{Always}},"min_ver":"8.0.0"},
             {"id":5,"order":1,{{Always}},"end_at":"2025-12-31"}]
            """
        );

        var first = NextNotice();
        Assert.Equal(("1/2", true), (first.TXT_txtPage.Text, first.BTN_url.IsActiveAndEnabled));
        Assert.Equal("news", PageBehind("BTN_url"));
        Assert.True(Title.OBJ_selectButton.ActiveSelf);
        // Ticking the box also moves on to the second notice. At the next start only one is left,
        // "1/1"; a day later both are back.
        first.TOG_today.IsOn = true;
        var second = Opened<PopupNotice>();
        Assert.Equal("2/2", second.TXT_txtPage.Text);
        Until(() => second.RT_contentTr.Height == 280); // that of its picture
        Assert.Equal("오늘 달콤 베이커리가 문을 열어요!", second.TXT_headline.Text);

        Assert.Equal("1/1", NextNotice().TXT_txtPage.Text);
        Now += TimeSpan.FromDays(1);
        Assert.Equal("1/2", NextNotice().TXT_txtPage.Text);
    }

    [Fact]
    public void A_contest_that_begins_is_news_once()
    {
        BeginEvents(EGameEventId.BAKERY);
        var news = NextNotice();
        Until(() => news.TXT_headline.Text == "오늘 달콤 베이커리가 문을 열어요!");
        Assert.False(news.OBJ_foot.ActiveSelf); // it can't come again, so nothing asks whether it shall
        Press("BTN_btnClose");

        // The event is still on, but its news has been seen, so nothing may be on top after this
        // second start.
        StartToWorlds();
        Pass(1);
        Assert.Null(TopPopup);
    }

    [Fact]
    public void The_back_key_rests_while_the_logos_hide_the_title()
    {
        StartToWorlds(Sns.Platform.YELKO);
        // The login was kept, so nothing has to be asked and the worlds are ready while the logo
        // still covers them. Escape must not raise a quit question there.
        Launch();
        Until(static () => Autopilot.AreWorldsOffered && !SimpleLoading.IsActive());
        Assert.True(SceneManager.FindFirst<SplashLogo>()!.IsActiveAndEnabled);
        Input.Press(Key.Escape);
        Pass(0.5);
        Assert.True(SystemPopupManager.Instance.HasNoPopup);
    }

    [Fact]
    public void A_return_to_the_title_ends_the_map_at_once()
    {
        StartOnMap();
        var map = Map;

        AppManager.GotoTitleScene(isLogout: true);

        // Nothing runs between the call and this check, so the map has to end within
        // GotoTitleScene, not at a later step.
        Assert.False(map.IsAlive);
        Assert.Equal(ESceneType.TitleScene, Scene);
        Opened<PopupAuthorizationScreen>();
    }

    /// <summary>
    /// From full to one half takes about a second: after 0.5 seconds the bar stands near three
    /// quarters, give or take the length of a step. At the end the width is exact and the callback
    /// has come once, with the target value.
    /// </summary>
    [Fact]
    public void A_gauge_moves_evenly_and_tells_its_end_once()
    {
        Start();
        var gauge = Layout.Create<GaugeBar>();
        var bar = gauge._gaugeInner.Object.Rect!;
        var full = bar.Width;
        List<float> ends = [];

        gauge.SetGauge(0.5f, animated: true, endCallback: ends.Add);
        Pass(0.5);
        Assert.Equal(0.75 * full, bar.Width, tolerance: 0.02 * full);
        Pass(1);

        Assert.Equal(full / 2, bar.Width);
        Assert.Equal([0.5f], ends);
    }

    /// <summary>
    /// Starts anew and answers the title's questions only while no notice is on top, so the first
    /// notice is returned unanswered.
    /// </summary>
    PopupNotice NextNotice()
    {
        Start();
        Until(static () =>
        {
            if (TopPopup is not PopupNotice)
                AnswerTitle(Sns.Platform.STANDALONE);
            return TopPopup is PopupNotice;
        });
        return Opened<PopupNotice>();
    }

    /// <summary>Answers in the server's place, for the paths for which it gives an answer.</summary>
    void Intercept(Func<string, HttpResponseMessage?> answer)
    {
        // Serve has to come first, since its handler is the one that gets the requests for which
        // answer gives null. A second Intercept would replace the first.
        Serve();
        var wire = Web.InMemory!;
        Web.InMemory = (request, cancel) =>
            answer(request.RequestUri!.AbsolutePath) is { } own ? Task.FromResult(own) : wire(request, cancel);
    }
}
