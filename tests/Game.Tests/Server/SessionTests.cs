namespace Zemvora2.Tests;

public sealed class SessionTests : IDisposable
{
    readonly Online _online = new();

    public void Dispose() => _online.Dispose();

    [Theory] // start of the absence, its minutes → sessions that ended
    [InlineData("2026-01-01 01:00:00", 20, 0)]
    [InlineData("2026-01-01 01:00:00", 31, 1)]
    [InlineData("2026-01-01 14:59:00", 2, 1)] // past the game's midnight
    public void A_long_absence_ends_a_session(string start, int minutes, int ended)
    {
        LoggedErrors.Expect("Wrong user id");
        var left = DateTimeOffset.Parse(start + "Z", System.Globalization.CultureInfo.InvariantCulture);
        Time.Clock.Simulate(left.AddSeconds(-74));
        Assert.False(SessionManager.Instance.Init("", 1800));
        Assert.True(SessionManager.Instance.Init(Guid.NewGuid().ToString(), 1800));

        Time.Clock.Simulate(left);
        App.SetAway(true);
        Time.Clock.Simulate(left.AddMinutes(minutes));
        App.SetAway(false);

        var sessions = SessionManager.Instance.GetSessionTimeData()["st"];
        Assert.Equal(Enumerable.Repeat("74", ended), sessions.Items.Select(seconds => seconds.Value));
        SessionManager.Instance.RemoveSessionTimeData();
        Assert.Equal(0, SessionManager.Instance.GetSessionTimeData().Count);
    }
}
