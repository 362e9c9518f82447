/*
 * Checks that event values are clamped when written and that triggers hear of the writes.
 */
using KZMGameEventMachine;

namespace Zemvora2.Tests;

public sealed class GameEventDataTests
{
    sealed class CountChanges : GameEventDataTrigger
    {
        /// <summary>
        /// Ignores its own key, or DoAction would set itself off without end.
        /// </summary>
        public override bool CheckTrigger(GameEventData data, string key) => key != "changes";

        public override void DoAction(GameEventData data) => data.Add("changes", 1);

        public override void Refresh() { }
    }

    [Fact]
    public void Values_stay_within_their_bounds_and_triggers_hear_of_them()
    {
        var data = new GameEventData().AddTrigger(new CountChanges()).SetClampData("bound", -10, 10);
        Assert.Equal(0, data.Set("free", -5).Get("free"));
        Assert.Equal(-5, data.Set("bound", -5).Get("bound"));
        // -5 + 99 is 94, cut to 10.
        Assert.Equal(10, data.Add("bound", 99).Get("bound"));
        // Two Sets and one Add.
        Assert.Equal(3, data.Get("changes"));
        Assert.Equal("""{"bound":"0"}""", data.Remove("bound").ToJson().ToString());
    }
}
