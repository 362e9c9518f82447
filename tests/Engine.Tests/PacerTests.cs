namespace Engine.Tests;

public sealed class PacerTests
{
    [Theory]
    [InlineData(60, 600, 600)] // one frame of play for each picture
    [InlineData(59.94, 600, 600)] // and no double one when the monitor is a little off
    [InlineData(144, 1440, 600)]
    [InlineData(30, 300, 600)]
    public void Play_keeps_its_pace_on_any_monitor(double rate, int pictures, int frames)
    {
        var (pacer, random, steps) = (new Pacer(), new Random(1), 0);
        for (var i = 0; i < pictures; i++)
            steps += pacer.Steps((1 + (random.NextDouble() - 0.5) * 0.05) / rate);
        Assert.InRange(steps, frames - 2, frames + 2);
    }

    [Fact]
    public void Play_keeps_its_pace_while_nothing_is_drawn()
    {
        const double Work = 0.0003;
        var (pacer, steps, played, elapsed) = (new Pacer(), 0, 0.0, Work);
        while (played < 10)
        {
            played += elapsed;
            var due = pacer.Steps(elapsed);
            steps += due;
            elapsed = due == 0 ? pacer.SpareMilliseconds / 1000.0 + Work : Work;
        }
        Assert.InRange(steps, 598, 602);
    }

    [Fact]
    public void A_stall_is_not_caught_up_in_a_rush()
    {
        var pacer = new Pacer();
        Assert.InRange(pacer.Steps(3), 1, 5);
        Assert.Equal(1, pacer.Steps(1 / 60.0));
    }
}
