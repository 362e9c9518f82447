/*
 * Runs game and server together on a simulated clock, spends hearts, lets frames pass until they
 * have grown back, and then checks that the server agrees on the count and the time.
 */
namespace Zemvora2.Tests;

/// <summary>The game and its server without a window or a socket, on one clock that frames alone move.</summary>
public sealed class InMemoryTests : IDisposable
{
    readonly Online _online = new();

    public void Dispose() => _online.Dispose();

    [Fact]
    public void An_hour_of_play_brings_the_hearts_back()
    {
        Time.Clock.Simulate(new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero));
        _online.Serve();
        Online.LogIn();
        Assert.True(Online.Ask(done => Server.Instance.userAttr_heart_decr(done, 3, true)));
        ServerModel.Instance.ResetHeartSimulator();

        // Three of five hearts are spent, so one must return within the first limit and two more
        // within the second, about twice as long.
        Assert.True(App.RunUntil(() => ServerModel.Instance.HeartSimulator.HeartCount == 3, 901));
        Assert.True(App.RunUntil(() => ServerModel.Instance.HeartSimulator.HeartCount == 5, 1801));

        // The 99 must not become the balance: the answer still leaves five hearts.
        Assert.True(Online.Ask(done => Server.Instance.userAttr_heart_sync(done, 99, 0)));
        Assert.Equal(5, ServerModel.Instance.user_attr.heart);
        Assert.Equal(Time.Clock.GetUtcNow().UtcDateTime, ServerModel.Instance.serverTime, TimeSpan.FromSeconds(0.1));
    }
}
