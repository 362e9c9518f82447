/*
 * Checks how the promotion client decides, without the real service: Start answers every request
 * with one fixed text and notes what was sent, while Receive and Complete hand tables and player
 * progress straight to Manager.ParseServerResponse. Manager and its clock are shared statics, so a
 * test calls Start before it sets tiers or tables and then asks Manager what is offered. Other
 * tests go directly to smaller pieces: the clock, the order of the list, the shortening of numbers
 * and the picture loader.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Web;
using CrossPromotion;
using CrossPromotion.Server;
using CrossPromotion.Static;
using CrossPromotion.UI;
using Clock = CrossPromotion.TimeManager;

namespace Zemvora2.Tests;

/// <summary>The client's rules, against replies that the tests write.</summary>
public sealed class PromotionRuleTests : GameTest
{
    /// <summary>
    /// Columns that make a row valid at any date the tests use. Tests add further columns behind
    /// them, and a repeated name must count with its later value, or cases such as "enabled": 0
    /// would change nothing.
    /// </summary>
    const string Always = """ "enabled": 1, "google_chk": 1, "started": "2020-01-01", "ended": "2099-01-01" """;

    readonly List<(string Path, string Form)> _sent = [];

    /// <summary>Starts the client as app 4; every request gets this reply.</summary>
    bool? Start(string reply)
    {
        Web.InMemory = async (request, cancel) =>
        {
            _sent.Add((request.RequestUri!.AbsolutePath, await request.Content!.ReadAsStringAsync(cancel)));
            return new(HttpStatusCode.OK) { Content = new StringContent(reply) };
        };
        bool? result = null;
        Manager.Init(isSuccess => result = isSuccess, DEPLOY.DEV, "한 &", 4, "1.2", "ab12", ANDROID_MARKET.GOOGLE);
        Manager.SetCountryCode("KR");
        Pass(0.3);
        return result;
    }

    static void Receive(string table, params string[] rows) =>
        Manager.ParseServerResponse(
            JsonNode.Parse($$"""{"data": {"{{table}}": {"version": 3, "data": [{{string.Join(',', rows)}}]} } }""")
        );

    /// <summary>
    /// What is given as more goes in before the closing brace and has to bring its own leading
    /// comma.
    /// </summary>
    static string Promotion(int id, int app, string key, string more = "") =>
        $$"""{"id": {{id}}, "src_app_id": 4, "dest_app_id": {{app}}, "rqre_key": "{{key}}", {{Always}} {{more}}}""";

    static void Complete(int promotion, string expired = "") =>
        Manager.ParseServerResponse(
            JsonNode.Parse(
                $$"""{"data": {"xpromo_set": {"user_promo_set": {"{{promotion}}": {"promo_id": {{promotion}}, "status": 2, "expired": "{{expired}}"} } } } }"""
            )
        );

    /// <summary>
    /// Undoes the client's packing: the number behind "v1_" picks the key, each byte is XORed with
    /// a key that repeats after 40 letters, and _c must be the first 8 hex digits of the plain
    /// text's MD5. The first parameter is cut off before decoding, while an ampersand inside a
    /// value is still escaped.
    /// </summary>
    static string Unscramble(string body)
    {
        var form = HttpUtility.ParseQueryString(body);
        Assert.Equal("_data,_t,_c", string.Join(',', form.AllKeys));
        var keys = JsonNode.Parse(File.ReadAllText(AppContext.BaseDirectory + "settings/xpromo.json"))[
            "scrambling_keys"
        ];
        var key = keys[int.Parse(form["_t"]!["v1_".Length..])].Value;
        byte[] plain =
        [
            .. Convert.FromBase64String(form["_data"]!).Select((letter, at) => (byte)(letter ^ key[at % 40])),
        ];
        Assert.Equal(Convert.ToHexStringLower(MD5.HashData(plain))[..8], form["_c"]);
        return HttpUtility.UrlDecode(Encoding.UTF8.GetString(plain).Split('&', 2)[1]);
    }

    [Fact]
    public void Requests_travel_scrambled_and_name_the_tables_of_the_local_copy()
    {
        const string Reply =
            """{"data": {"system": {"version": 7, "data": [{"key": "enable_get_all_user_promo_v2", "value": 1}]}}}""";
        Assert.True(Start(Reply));
        Assert.True(Start(Reply));

        // The system row in the reply switches the second call to v2. Each start sends two
        // requests, so _sent[2] opens the second start and names version 7, which the first one
        // stored.
        Assert.Equal(
            ["/xpromo2entry/getStatics/v1.json", "/xpromo2entry/getAllUserPromo/v2.json"],
            _sent.Take(2).Select(sent => sent.Path)
        );
        Assert.Equal("""device_id=ab12&static_versions={"0":0}&app_id=4&c_v=1.2""", Unscramble(_sent[0].Form));
        Assert.Equal("device_id=ab12&platform_id=한 &&app_id=4&c_v=1.2", Unscramble(_sent[1].Form));
        Assert.Contains("""static_versions={"system":7}""", Unscramble(_sent[2].Form));
    }

    [Fact]
    public void An_error_still_sets_the_clock_and_without_the_system_row_the_start_never_reports()
    {
        Assert.False(Start("""{"_stm": 1700000000000, "error": {"code": "7"}}"""));
        Assert.Equal(2023, Clock.GetUtcNow().Year);

        Assert.Null(Start("{}"));
        // One request for each start: neither went on to ask for the player's promotions.
        Assert.Equal(2, _sent.Count);
    }

    /// <summary>
    /// Keeps the date and the time really passed apart, both in seconds; with a frequency of 1 a
    /// timestamp is a plain count of seconds.
    /// </summary>
    sealed class SetClock : TimeProvider
    {
        public int Date { get; set; }
        public int RealTime { get; set; }
        public override long TimestampFrequency => 1;

        public override DateTimeOffset GetUtcNow() => CleanSlate.StartTime.AddSeconds(Date);

        public override long GetTimestamp() => RealTime;
    }

    /// <summary>
    /// Ten real seconds pass in both cases. A date put an hour ahead still adds only 10, which is
    /// 10,000 milliseconds, and a date put back adds 0 rather than going below the service's time.
    /// </summary>
    [Theory]
    [InlineData(3600, 10)]
    [InlineData(-3600, 0)]
    public void Setting_the_device_clock_does_not_hasten_time(int deviceSeconds, int passed)
    {
        var device = new SetClock();
        Clock.DeviceClock = device;
        Manager.ParseServerResponse(JsonNode.Parse("""{"_stm": 1700000000000}"""));
        (device.Date, device.RealTime) = (deviceSeconds, 10);

        Assert.Equal(1_700_000_000_000 + passed * 1000, Clock.GetUnixTimeStampNow());
    }

    /// <summary>
    /// The client is version 1.2 with tier NPU. "1.2.0" equals 1.2, and 1.2 is below "1.10" because
    /// the parts are compared as numbers. Blanks within a tier are ignored, but "PU" doesn't match
    /// as a piece of NPU. An unreadable date or a key in the wrong case means no offer.
    /// </summary>
    [Theory]
    [InlineData(""" "google_chk": 0, "google_c_ver": "1.2.0" """, true)]
    [InlineData(""" "google_chk": 0 """, false)]
    [InlineData(""" "google_chk": -1, "google_c_ver": "1.10" """, true)]
    [InlineData(""" "tiers": "pu, N PU" """, true)]
    [InlineData(""" "tiers": "PU" """, false)]
    [InlineData(""" "enabled": 0 """, false)]
    [InlineData(""" "started": "2026-01-02" """, false)]
    [InlineData(""" "ended": "2025-12-31" """, false)]
    [InlineData(""" "ended": "soon" """, false)]
    [InlineData(""" "rqre_key": "Install" """, false)]
    public void A_promotion_is_offered_by_version_tier_and_date(string columns, bool isOffered)
    {
        Start("{}");
        Manager.SetTiers("NPU");
        Receive("xpromo", Promotion(1, 5, "install", "," + columns));

        Assert.Equal(isOffered, Manager.IsAvailableXPromotion(1));
    }

    [Fact]
    public void A_daily_promotion_comes_last_and_comes_again()
    {
        Start("{}");
        Receive(
            "xpromo",
            Promotion(1, 5, "install"),
            Promotion(2, 5, "goal_stage"),
            Promotion(3, 5, "play_count", """, "expire_day": 1""")
        );
        // A table without rows leaves those already held as they are; the checks below still find
        // all three.
        Receive("xpromo");
        Assert.Equal([1], Offered());
        Complete(1);
        Assert.Equal([2], Offered());
        Complete(2);
        Assert.Equal([3], Offered());
        // The test's clock lies between 08:59 and 09:01: with the expiry still ahead the promotion
        // stays away, with it past it is offered again.
        Complete(3, expired: "2026-01-01 09:01:00");
        Assert.Empty(Offered());
        Complete(3, expired: "2026-01-01 08:59:00");
        Assert.Equal([3], Offered());

        static IEnumerable<int> Offered() => Enumerable.Range(1, 3).Where(Manager.IsAvailableXPromotion);
    }

    /// <summary>
    /// Start set the country to KR, so 5 and 6 suit and 7, with no country, doesn't. Its weight of
    /// 900 must not count either: 30 against 70 gives app 5 about 300 of 1000 draws. The seed makes
    /// the draws repeatable.
    /// </summary>
    [Fact]
    public void Banners_are_drawn_by_frequency_among_the_apps_that_suit_the_player()
    {
        Start("{}");
        Receive("app", App(5, "kr"), App(6, "jp, KR"), App(7, ""));
        Receive("app_frequency", Frequency(5, 30), Frequency(6, 70), Frequency(7, 900));
        Rand.Looks.Seed(1);

        var drawn = Enumerable
            .Range(0, 1000)
            .Select(_ => Manager.GetXPromotionBannerInfo(BannerInfo.Position.SHOP)!)
            .ToList();

        Assert.InRange(drawn.Count(banner => banner.app_id == 5), 250, 350);
        Assert.All(
            drawn,
            banner => Assert.Equal((-1, $"shop{banner.app_id}"), (banner.promo_id, banner.banner_img_url))
        );
        // Asking for app 7 by name doesn't get round the country rule.
        Assert.Null(Manager.GetXPromotionBannerInfo(BannerInfo.Position.SHOP, 7));
        Assert.Equal("http://store/?id=5&referrer=xpromo_app_4", Manager.GetMarketUrl_AOS(5));

        static string App(int id, string countries) =>
            $$"""{"id": {{id}}, "enabled": 1, "country_codes": "{{countries}}", "google_url": "http://store/?id={{id}}"}""";

        static string Frequency(int app, int value) =>
            $$"""{"id": {{app}}, "app_id": 4, "target_app_id": {{app}}, "value": {{value}}, "version_compare": 1, "banner_1": "shop{{app}}"}""";
    }

    /// <summary>
    /// With 2 and 3 the result fits two known apps, 6 and 5, then 1, 2 and 3 by id, with links
    /// moved to the front and the later one first. Without the first number only 6 and 1 come back,
    /// and no link.
    /// </summary>
    [Theory]
    [InlineData(2, 3, new[] { 3, 2, 6, 5, 1 })]
    [InlineData(null, 3, new[] { 6, 1 })]
    public void The_list_takes_known_apps_first_and_puts_links_in_front(int? byWeight, int? byOrder, int[] expected)
    {
        List<Xpromo> candidates =
        [
            .. Enumerable
                .Range(1, 7)
                .Select(id => new Xpromo
                {
                    id = id,
                    dest_app_id = id,
                    rqre_key = id is 2 or 3 ? "app_link" : "install",
                }),
        ];
        // Rows built by hand haven't been through the parsing of a reply, so this step is called
        // here.
        candidates.ForEach(static row => row.PostParse());

        Assert.Equal(expected, PromotionOrder.Choose(candidates, [6, 5, 7], byWeight, byOrder).Select(row => row.id));
    }

    /// <summary>
    /// From 100,000,000 on the count is in hundred millions; below that 99,999,999 gives 9999
    /// ten-thousands, cut off and not rounded up. Text that is no number comes back unchanged.
    /// </summary>
    [Theory]
    [InlineData("99999", "99999")]
    [InlineData("99999999", "9999XP_MILLION")]
    [InlineData("100000000", "1XP_HUNDRED_MILLION")]
    [InlineData("many", "many")]
    public void Large_counts_are_shortened(string count, string shown) =>
        Assert.Equal(shown, CrossPromotion.Util.ParseLargeIntValue(count));

    [Fact]
    public void A_picture_is_fetched_once_lent_to_each_asker_and_kept_on_disk_until_it_expires()
    {
        const string Url = "http://localhost/a.png?x=../y";
        var downloads = 0;
        Web.InMemory = (_, _) =>
        {
            downloads++;
            var file = new ByteArrayContent(new PixelTexture("", 2, 2).EncodeToPng());
            return Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = file });
        };
        List<PixelTexture> lent = [];
        var loader = Restart();
        // Both ask before the first download is done, and share it. With no room in memory the
        // picture is disposed as soon as the second of them has returned it, not before.
        loader.GetImage(Url, (_, texture) => lent.Add(texture!), false);
        loader.GetImage(Url, (_, texture) => lent.Add(texture!), false);
        Pass(0.2);
        loader.ReturnToPool(Url);
        Assert.False(lent[1].IsDisposed);
        loader.ReturnToPool(Url);
        Assert.True(lent[1].IsDisposed);

        Restart().GetImage(Url, (_, texture) => lent.Add(texture!), false);
        // No time has passed since the request, so the third picture came at once from disk.
        Assert.Equal((3, 1), (lent.Count, downloads));

        // Two minutes are more than the 60,000 milliseconds that a file is kept; the next start
        // removes it.
        Now += TimeSpan.FromMinutes(2);
        Assert.False(File.Exists(Restart().GetPathFromUrl(Url)));

        static UrlImageLoader Restart()
        {
            Kill();
            UrlImageLoader.it.Init(null, null, null, 60_000, memoryCapacity: 0, indexCapacity: 5);
            return UrlImageLoader.it;
        }
    }
}
