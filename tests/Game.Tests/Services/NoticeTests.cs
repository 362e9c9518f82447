/*
 * Checks whom a public notice reaches and how the title screen treats it. The theory works on the
 * manager alone: Load feeds it one notice from memory, with a fixed clock and a fixed player. The
 * other tests start the whole program; most of them write the notice file with Publish and then
 * let StartToNotice answer the title until a notice or the choice of worlds appears. Publish has
 * to come before the start that should read it.
 */
using KZMVYQ;

namespace Zemvora2.Tests;

public sealed class NoticeTests : GameTest
{
    /// <summary>
    /// Fits the player of the theory in each field, so a case can spoil exactly one. The action
    /// names app 5, which leads to the store address in Apps.
    /// </summary>
    const string Notice = """
        {"id": 7, "app_id": 999, "placement": 1, "start_date": "2026-01-01 00:00:00", "end_date": "max", "markets": "google, onestore",
         "min_ver": "min", "max_ver": "max", "tiers": "all", "inc_country_codes": "all",
         "view_type": "2", "view_url": "{server}/pictures/notice_two_worlds.png", "action": "OPEN_APP", "action_param": "5"}
        """;
    const string Apps = """[{"id": 1, "app_id": 5, "market": "GOOGLE", "market_url": "https://example.org/store/5"}]""";

    static PublicNotificationManager Notices => PublicNotificationManager.instance;

    /// <summary>
    /// The notice goes into the file as raw text. Broken text therefore damages the whole file and
    /// not just one entry.
    /// </summary>
    void Publish(string notice) =>
        WriteContent("web/notices/static.json", $$"""{"notification": [{{notice}}], "app_data": {{Apps}}}""");

    static void Load(JsonNode notice)
    {
        // One answer holds the fields of both files, so it does not matter which one the manager
        // asks for first. Each request gets a new response object, since the content of a response
        // is meant for one reader.
        var bothFiles = $$"""{"updated": "1", "notification": [{{notice}}]}""";
        Web.InMemory = (_, _) => Task.FromResult(new HttpResponseMessage { Content = new StringContent(bothFiles) });
        // The clock stands at noon on 1 February 2026 and the player has version 1.2.3, tier NPU,
        // age 14 and country KR. The cases of the theory lie just inside or outside these values.
        Notices.Initialize(static () => new(2026, 2, 1, 12, 0, 0), null, null);
        Ask(static done => Notices.LoadData(() => done(true), EDeploy.DEV, 30));
        Notices.Reset(EMarket.GOOGLE, "1.2.3", ["NPU"], age: 14, appId: 4, placement: 1, "KR");
    }

    /// <summary>Starts the program; true when the title shows a notice on its way.</summary>
    bool StartToNotice()
    {
        Launch();
        Until(static () =>
        {
            // The title is answered only while no notice is up, because a notice covers the choice
            // that would come next.
            if (PublicNotice is null)
                AnswerTitle(Sns.Platform.YELKO);
            return PublicNotice is not null || Autopilot.AreWorldsOffered;
        });
        // The worlds may be offered a moment before the notice comes up, so the result is read
        // again after a pause.
        Pass(0.5);
        return PublicNotice is not null;
    }

    /// <summary>
    /// Each case replaces or adds one field of the fitting notice. Limits are inclusive: max_ver
    /// 1.2.3 and an end_date at the very second of the clock still pass. Tiers match as whole
    /// names, so "pu" does not reach an NPU player. An empty start_date sets no limit, but an empty
    /// max_ver or an unreadable date hides the notice.
    /// </summary>
    [Theory]
    [InlineData("order", "1", true)]
    [InlineData("placement", "2", false)]
    [InlineData("app_id", "12345", false)]
    [InlineData("markets", "apple", false)]
    [InlineData("tiers", "pu", false)]
    [InlineData("tiers", "", false)]
    [InlineData("max_ver", "", false)]
    [InlineData("max_ver", "1.2.3", true)]
    [InlineData("max_ver", "2.0", false)]
    [InlineData("min_ver", "1.2.4", false)]
    [InlineData("min_age", "15", false)]
    [InlineData("inc_country_codes", "us", false)]
    [InlineData("exc_country_codes", "KR", false)]
    [InlineData("start_date", "2026-03-01 00:00:00", false)]
    [InlineData("end_date", "2026-02-01 12:00:00", true)]
    [InlineData("end_date", "soon", false)]
    [InlineData("start_date", "soon", false)]
    [InlineData("start_date", "", true)]
    public void A_notice_reaches_those_it_is_for(string key, string value, bool isFor)
    {
        var notice = JsonNode.Parse(Notice);
        notice[key] = value;
        Load(notice);
        Assert.Equal(isFor, Notices.PickPublicNotificationData() is not null);
    }

    [Fact]
    public void While_notices_load_a_pinwheel_tells_why_the_worlds_take_no_press()
    {
        Serve();
        // The real handler is kept in a variable first, because the replacement passes other
        // requests on to it. Requests for notices get a task that never completes, which holds the
        // loading state for as long as the test looks at it.
        var server = Web.InMemory!;
        Web.InMemory = (request, cancel) =>
            request.RequestUri!.AbsolutePath.StartsWith("/notices/")
                ? new TaskCompletionSource<HttpResponseMessage>().Task
                : server(request, cancel);
        Launch();
        Until(static () =>
        {
            AnswerTitle(Sns.Platform.YELKO);
            return Title.OBJ_selectButton.ActiveSelf;
        });
        Pass(1);
        Assert.True(SceneManager.FindFirst<SimpleLoading>()!.OBJ_Loading.ActiveSelf);
        Assert.False(Title.OBJ_guageBar.ActiveSelf);
    }

    [Fact]
    public void A_damaged_file_stops_no_start_and_spoils_no_later_one()
    {
        // The error is announced beforehand because the damaged file is meant to be logged. The
        // second start, in the same test, shows that the failure leaves nothing behind that blocks
        // a good file.
        LoggedErrors.Expect("[public notification]");
        Publish("{ broken");
        Assert.False(StartToNotice());
        Publish(Notice);
        Assert.True(StartToNotice());
    }

    [Fact]
    public void A_notice_shows_its_picture_runs_its_action_and_goes()
    {
        List<string> log = [];
        Publish(Notice);
        Assert.True(StartToNotice());
        // The picture arrives after the popup, and its cache file is counted only once it is
        // shown.
        Until(static () => PublicNotice!.IMG_Content.Sprite is not null);
        Assert.Single(Directory.GetFiles(Device.CacheFolder, "*.pnd"));

        // The listener is attached just for the press, so the log holds only what the action
        // wrote. The store address shows up there as the end of exactly one line.
        Log.Written += Listen;
        Press(PublicNotice!.BTN_Action);
        Log.Written -= Listen;
        Assert.Single(log, static line => line.EndsWith("https://example.org/store/5", StringComparison.Ordinal));
        Until(static () => Autopilot.AreWorldsOffered);

        void Listen(LogLevel level, string text, string place) => log.Add(text);
    }

    [Fact]
    public void Not_today_holds_until_the_servers_midnight()
    {
        var news = JsonNode.Parse(Notice);
        // This notice names its view type in words where the other one uses a number, and shows a
        // page in place of a picture.
        news["view_type"] = "WEB_PAGE";
        news["view_url"] = "{server}/pages/news";
        Publish(news.ToString());
        Assert.True(StartToNotice());
        Assert.Contains("새로운 대회가 열려요!", TextOf(PublicNotice!));
        Press(PublicNotice!.BTN_IgnoreToday);
        Until(static () => Autopilot.AreWorldsOffered);

        // Midnight has to fall between 14 and 15 hours after the press: the first start still
        // hides the notice, and the second, one hour later, shows it again.
        Now += TimeSpan.FromHours(14);
        Assert.False(StartToNotice());
        Now += TimeSpan.FromHours(1);
        Assert.True(StartToNotice());
    }
}
