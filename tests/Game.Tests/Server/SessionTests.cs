/*
 * Takes SessionManager and SessionObserver through absences, a killed program and a change of
 * player, and checks which session lengths are stored, what gets reported and when the player is
 * led to the title. An absence is made by moving Now between App.SetAway(true) and
 * App.SetAway(false). Closed reads the stored lengths, which belong to the player of the last
 * Init, so the order of the Init calls decides what a test sees.
 */
namespace Zemvora2.Tests;

public sealed class SessionTests : GameTest
{
    static IEnumerable<string> Closed(string kind = "st") =>
        SessionManager.Instance.GetSessionTimeData()[kind].Items.Select(static seconds => seconds.Value);

    /// <summary>
    /// The limit is 1800 seconds: 20 minutes are 1200 and keep the session, 31 are 1860 and end it.
    /// Three minutes from 23:58 end it too, because they cross midnight in the machine's time zone.
    /// </summary>
    [Theory] // the machine's time when the player leaves, minutes of absence → sessions that ended
    [InlineData("2026-01-02 10:00", 20, 0)]
    [InlineData("2026-01-02 10:00", 31, 1)]
    [InlineData("2026-01-02 23:58", 3, 1)]
    public void A_long_absence_ends_a_session(DateTime left, int minutes, int ended)
    {
        Now = left.ToUniversalTime();
        Assert.True(SessionManager.Instance.Init("7", 1800));
        Pass(5.5);
        // A repeated Init for the same player must close nothing, as the row with 20 minutes
        // expects no ended session.
        Assert.True(SessionManager.Instance.Init("7", 1800));

        App.SetAway(true);
        Now += TimeSpan.FromMinutes(minutes);
        App.SetAway(false);

        Assert.Equal(Enumerable.Repeat("4", ended), Closed());
        SessionManager.Instance.RemoveSessionTimeData();
        Assert.Empty(Closed());
    }

    [Fact]
    public void A_killed_program_keeps_its_seconds_and_each_player_has_their_own()
    {
        SessionManager.Instance.Init("7", 1800);
        SessionManager.Instance.PlayInGameTime();
        Pass(20);
        SessionManager.Instance.StopInGameTime();
        Assert.Single(Closed("pt"));
        Pass(6);
        Kill();

        // Player 8 must not see the session of player 7. That one is closed only when 7 returns;
        // the range allows for a little of the 26 seconds being lost in the kill.
        SessionManager.Instance.Init("8", 1800);
        Assert.Empty(Closed());
        SessionManager.Instance.Init("7", 1800);
        Assert.InRange(Assert.Single(Closed()).ToInt(), 20, 25);

        LoggedErrors.Expect("Wrong user id");
        Assert.False(SessionManager.Instance.Init("", 1800));
        Assert.Empty(Closed());
    }

    [Fact]
    public void Who_comes_back_to_the_map_after_hours_goes_through_the_title()
    {
        StartOnMap();
        // Two returns must not pile up alerts: one answer leads to the title, and no popup is
        // left.
        foreach (var hours in new[] { 2, 3 }) // the second time before answering
        {
            App.SetAway(true);
            Now += TimeSpan.FromHours(hours);
            App.SetAway(false);
            Pass(1);
        }

        Assert.Contains("ALERT_GO_TO_TITLE".Locale(), AnswerAlert());
        Until(static () => Scene == ESceneType.TitleScene);
        Assert.Null(TopPopup);
    }

    [Fact]
    public void A_shortage_of_memory_is_logged()
    {
        SessionManager.Instance.Init("7", 1800);
        LoggedErrors.Expect("[Low memory] Warning.");

        Broker.Publish(new App.LowMemory());

        Assert.Contains("[Low memory] Warning.", Errors);
    }

    [Fact]
    public void The_observer_reports_a_session_after_a_long_gap_only()
    {
        Network.IsAway = static _ => true;
        Serve();
        Statics.Instance.Restore();
        SessionObserver.Init();
        // Asked keeps growing over both rounds, so the counts are totals: none after 30 seconds,
        // one after a further 200.
        foreach (var (gap, reports) in new[] { (30, 0), (200, 1) })
        {
            Pass(3);
            Now += TimeSpan.FromSeconds(gap);
            Pass(1.5);
            Assert.Equal(reports, Network.Asked.Count(static call => call == "logs/stats"));
        }
    }
}
