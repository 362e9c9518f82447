using System.Net;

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
        Assert.False(SimpleLoading.IsActive() || Title.GB_guageBar.IsActiveAndEnabled);

        AgreeAndLogIn();
        Until(() => Steps.Count >= 7);
        Assert.True(SimpleLoading.IsActive() && Title.GB_guageBar.IsActiveAndEnabled);
    }

    [Fact]
    public void A_closed_service_lets_the_player_only_ask_for_help_or_quit()
    {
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
        Network.Asked.Clear();
        Network.IsAway = static call => call == "batch";
        Start();

        Until(static () =>
        {
            PublicNotice?.BTN_Close.Click();
            Autopilot.SkipPopup();
            return Autopilot.AreWorldsOffered && TopPopup is null;
        });
        Pass(1);

        Assert.True(Autopilot.AreWorldsOffered);
        Assert.DoesNotContain("userprofile/update", Network.Asked);
        Network.IsAway = static _ => false;
        StartToWorlds(Sns.Platform.YELKO);
        Assert.Equal(30, Island.CurrentStageId);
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

    [Fact]
    public void Notices_come_in_their_order_and_one_that_was_ticked_stays_away_for_the_day()
    {
        const string Always =
            """ "market":"all","min_ver":"0.0.0","max_ver":"9.0.0","start_at":"2025-01-01","end_at":"2030-01-01" """;
        WriteTable(
            "notice",
            $$"""[{"id":1,"order":5,{{Always}}}, {"id":2,"order":2,"link_url":"http://localhost/",{{Always}}}]"""
        );

        var first = NextNotice();
        Assert.Equal(("1/2", true), (first.TXT_txtPage.Text, first.BTN_url.IsActiveAndEnabled));
        Assert.True(Title.OBJ_selectButton.ActiveSelf);
        first.TOG_today.IsOn = true;
        Assert.Equal("2/2", Opened<PopupNotice>().TXT_txtPage.Text);

        Assert.Equal("1/1", NextNotice().TXT_txtPage.Text);
        Now += TimeSpan.FromDays(1);
        Assert.Equal("1/2", NextNotice().TXT_txtPage.Text);
    }

    [Fact]
    public void A_return_to_the_title_ends_the_map_at_once()
    {
        StartOnMap();
        var map = Map;

        AppManager.GotoTitleScene(isLogout: true);

        Assert.False(map.IsAlive);
        Assert.Equal(ESceneType.TitleScene, Scene);
        Opened<PopupAuthorizationScreen>();
    }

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
        Serve();
        var wire = Web.InMemory!;
        Web.InMemory = (request, cancel) =>
            answer(request.RequestUri!.AbsolutePath) is { } own ? Task.FromResult(own) : wire(request, cancel);
    }
}
