/*
 * Tests which public notices are shown to whom, and how the manager copes with a damaged notice
 * file. The first test changes one field of a notice that suits the player and asks IsFor. The
 * second answers the manager's requests for a version stamp and a file, and looks at what Select
 * gives after each load.
 */
using KZMVYQ;

namespace Zemvora2.Tests;

public sealed class NoticeTests : IDisposable
{
    const string Notice = """
        {"id": 7, "app_id": 999, "placement": 1, "start_date": "2026-01-01 00:00:00", "end_date": "max", "markets": "google, onestore", "min_ver": "min", "max_ver": "max",
         "tiers": "all", "inc_country_codes": "all", "view_type": "IMAGE", "view_url": "https://example.org/a.png", "action": "NONE"}
        """;

    readonly Online _online = new();

    public void Dispose() => _online.Dispose();

    /// <summary>
    /// Market names match in any case, but tiers are compared whole: "pu" doesn't reach "NPU", and
    /// an empty list reaches nobody. The end date is inclusive, as the row with the very moment
    /// asked about shows. A date that can't be read hides the notice.
    /// </summary>
    [Theory]
    [InlineData("order", "1", true)]
    [InlineData("placement", "2", false)]
    [InlineData("app_id", "12345", false)]
    [InlineData("markets", "apple", false)]
    [InlineData("tiers", "pu", false)]
    [InlineData("tiers", "", false)]
    [InlineData("max_ver", "", true)] // this build has no version, which no limit excludes
    [InlineData("min_ver", "1.0.0", false)]
    [InlineData("min_age", "15", false)]
    [InlineData("inc_country_codes", "us", false)]
    [InlineData("exc_country_codes", "KR", false)]
    [InlineData("start_date", "2026-03-01 00:00:00", false)]
    [InlineData("end_date", "2026-02-01 12:00:00", true)]
    [InlineData("end_date", "soon", false)]
    public void A_notice_reaches_those_it_is_for(string key, string value, bool isFor)
    {
        var notice = JsonNode.Parse(Notice);
        notice[key] = value;
        Assert.Equal(
            isFor,
            new PublicNotificationData(notice).IsFor(1, "GOOGLE", "NPU", age: 14, new(2026, 2, 1, 12, 0, 0))
        );
    }

    [Fact]
    public void A_damaged_file_shows_nothing_and_spoils_nothing()
    {
        // The handler reads both variables at each request, so assigning them later changes what
        // the next Load receives.
        var (stamp, file) = ("1", "{ broken");
        Web.InMemory = (request, _) =>
            Task.FromResult(
                new HttpResponseMessage
                {
                    Content = new StringContent(
                        request.RequestUri!.AbsolutePath.Contains("version") ? $$"""{"updated": "{{stamp}}"}""" : file
                    ),
                }
            );
        Load();
        Assert.Empty(PublicNotificationManager.Instance.Select(1));

        // The stamp is still "1": a file that couldn't be read must not count as loaded, or the
        // mended one would never be fetched.
        file = $$"""{"notification": [{{Notice}}]}""";
        Load();
        Assert.Single(PublicNotificationManager.Instance.Select(1));

        (stamp, file) = ("2", "");
        // The new stamp brings an empty file, and the notice shown before must go.
        Load();
        Assert.Empty(PublicNotificationManager.Instance.Select(1));
    }

    /// <summary>
    /// The stamp of 1770000000000 milliseconds is 2 February 2026, 02:40 UTC, which lies within the
    /// dates of Notice.
    /// </summary>
    static void Load()
    {
        // The date is that of the server's last answer.
        ServerModel.Instance.ParseServerResponse("""{"_stm": 1770000000000, "data": {}}""");
        var work = PublicNotificationManager.Instance.LoadData();
        Online.Until(() => work.IsCompleted);
    }
}
