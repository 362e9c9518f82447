namespace Engine.Tests;

public sealed class FrameClockTests
{
    /// <summary>Its running time stands still while it sleeps, the date doesn't.</summary>
    sealed class Machine : TimeProvider
    {
        DateTimeOffset _date = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);
        TimeSpan _running;

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override long GetTimestamp() => _running.Ticks;

        public override DateTimeOffset GetUtcNow() => _date;

        public void Run(int minutes)
        {
            _running += TimeSpan.FromMinutes(minutes);
            SetDate(minutes);
        }

        public void SetDate(int minutesAhead) => _date += TimeSpan.FromMinutes(minutesAhead);
    }

    [Fact]
    public void The_time_that_the_machine_slept_through_has_passed()
    {
        var machine = new Machine();
        var clock = new FrameClock(machine);
        var start = clock.GetTimestamp();
        machine.Run(minutes: 5);
        Assert.False(clock.NoticeSleep());

        machine.SetDate(minutesAhead: -90);
        Assert.False(clock.NoticeSleep());
        machine.SetDate(minutesAhead: 60);
        Assert.True(clock.NoticeSleep());
        Assert.Equal(5, clock.GetElapsedTime(start).TotalMinutes);

        clock.WakeUp();
        Assert.False(clock.NoticeSleep());
        Assert.Equal(65, clock.GetElapsedTime(start).TotalMinutes);
    }
}
