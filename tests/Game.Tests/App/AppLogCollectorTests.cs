/*
 * Logs errors and looks at what leaves the program: reports posted to /reports, whose form bodies
 * WatchReports collects in _posted, and records made by the CrashReporter. One test enables remote
 * reports itself, the other lets a launch decide from the systems table.
 */
using System.Web;
using Corvialta;

namespace Zemvora2.Tests;

public sealed class AppLogCollectorTests : GameTest
{
    readonly List<string> _posted = [];

    public AppLogCollectorTests() => LoggedErrors.Expect("Oh");

    [Fact]
    public void Developers_hear_of_each_error_once_and_the_crash_reporter_every_time()
    {
        KzmBuildSettings.Use(JsonNode.Parse("""{"slackChannel": "http://localhost/reports"}"""));
        WatchReports();
        var crashes = 0;
        CrashReporter.Instance.Recorded += _ => crashes++;
        // Enabled twice on purpose: a second call must not double the records or the posts.
        AppLogCollector.Instance.EnableRemoteReport(true);
        AppLogCollector.Instance.EnableRemoteReport(true);

        Log.Error("Oh no");
        Log.Error("Oh no");
        // This error counts as the third crash record but is not posted, and neither is the
        // repeated "Oh no". The warning reaches neither side.
        Log.Error("Oh, YelkoGameSDK object disabled");
        Log.Warning("Careful");
        Pass(0.1);

        Assert.Equal(3, crashes);
        var payload = JsonNode.Parse(HttpUtility.ParseQueryString(Assert.Single(_posted))["payload"]!);
        Assert.Equal("Oh no", payload["attachments"].Items.First()["text"].Value);
    }

    /// <summary>
    /// The value is the highest version that reports: 1.0.0 lets this build report, 0.9.0 is
    /// already below it.
    /// </summary>
    [Theory]
    [InlineData("1.0.0", 1)]
    [InlineData("0.9.0", 0)]
    public void The_players_build_reports_up_to_the_version_that_the_server_names(string version, int reports)
    {
        WriteTable(
            "systems",
            $$"""[{"key":"remote_report_client_version","value":"{{version}}"}, {"key":"monitor_url","value":"http://localhost/reports"}]"""
        );
        WatchReports();
        Launch();
        SendPlatformMessages();
        Until(static () => Autopilot.AnswerTitle(Sns.Platform.STANDALONE) && Autopilot.AreWorldsOffered);

        Log.Error("Oh no");
        Pass(0.1);

        Assert.Equal(reports, _posted.Count);
        Assert.All(_posted, form => Assert.Equal(Model.user_id, HttpUtility.ParseQueryString(form)["user_id"]));
    }

    /// <summary>
    /// Serve comes first because its handler is the one wrapped here. Other paths go on to it;
    /// /reports gets an empty success answer.
    /// </summary>
    void WatchReports()
    {
        Serve();
        var wire = Web.InMemory!;
        Web.InMemory = async (request, cancel) =>
        {
            if (request.RequestUri!.AbsolutePath != "/reports")
                return await wire(request, cancel);
            _posted.Add(await request.Content!.ReadAsStringAsync(cancel));
            return new();
        };
    }
}
