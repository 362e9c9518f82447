/*
 * Drives the shared AppControllers instance and compares the words its controllers write down with
 * an expected list. The constructor registers two Hearers that write into the one list _heard,
 * then a test triggers game events or lets time pass and reads the list. AppControllers outlives a
 * test, so it is cleared before registering and again in Dispose.
 */
namespace Zemvora2.Tests;

public sealed class AppControllersTests : GameTest
{
    sealed class Hearer(List<string> heard) : BaseController, IGamePlay, IUpdatablePerSecond, IDailyUpdatable
    {
        public override void InitializeController() => heard.Add("begin");

        public override void FinalizeController() => heard.Add("end");

        public override void OnEnterLobby() => throw new InvalidOperationException("A failure stays its own");

        public void OnStartGame() => heard.Add("start");

        public void OnFailedGame() => heard.Add("lost");

        public void OnClearedGame(bool isFirstClear) => heard.Add(isFirstClear ? "first clear" : "clear");

        public void OnNewSecond() => heard.Add("second");

        public void OnNewDay() => heard.Add("day");

        public void OnNewMonth() => heard.Add("month");
    }

    readonly List<string> _heard = [];

    /// <summary>
    /// Half the work here is to fix the phase of the second. A throwaway Hearer with its own list
    /// waits for a tick, so that the 1.1 seconds a test lets pass later hold just one more.
    /// </summary>
    public AppControllersTests()
    {
        Time.Clock.Simulate(new(2026, 1, 30, 12, 0, 0, TimeSpan.Zero));
        AppControllers.Instance.Clear();
        // A second has just begun, whatever ran before.
        List<string> ticks = [];
        AppControllers.Instance.Register(new Hearer(ticks));
        App.RunUntil(() => ticks.Contains("second"), 2);
        AppControllers.Instance.Clear();
        AppControllers.Instance.Register(new Hearer(_heard), new Hearer(_heard));
    }

    public override void Dispose()
    {
        AppControllers.Instance.Clear();
        base.Dispose();
    }

    /// <summary>
    /// Each word is expected once although two Hearers are registered and StartGame is called
    /// twice. ENTERED_LOBBY is still published after OnEnterLobby has thrown.
    /// </summary>
    [Fact]
    public void What_happens_is_told_once_and_in_order()
    {
        LoggedErrors.Expect("A failure stays its own");
        using var told = Broker
            .Receive<AppControllers.ESituation>()
            .Subscribe(situation => _heard.Add(situation.ToString()));
        AppControllers.Instance.StartGame();
        AppControllers.Instance.StartGame();
        AppControllers.Instance.EnteredLobby();
        AppControllers.Instance.ClearGame(isFirstClear: true);
        App.Step();
        Assert.Equal(["begin", "start", "START_GAME", "ENTERED_LOBBY", "first clear", "CLEARED_GAME_FIRST"], _heard);
        AppControllers.Instance.Clear();
        Assert.Equal("end", _heard[^1]);
    }

    /// <summary>
    /// From 30 January one day leads to the 31st, "day"; two lead to 1 February, where "month"
    /// comes in place of "day", not beside it.
    /// </summary>
    [Theory]
    [InlineData(1, "day")]
    [InlineData(2, "month")]
    public void A_new_day_or_month_is_told_with_the_next_second(int days, string told)
    {
        Time.Clock.Simulate(Time.Clock.GetUtcNow().AddDays(days));
        Pass(1.1);
        Assert.Equal(["begin", "second", told], _heard);
    }
}
