namespace Zemvora2.Tests;

public sealed class RestTests : GameTest
{
    [Fact]
    public void An_open_popup_at_rest_allocates_nothing()
    {
        var before = BytesOfFrames();
        Popups.Show<MockStageReady>();
        Opened<MockStageReady>();
        Pass(1);
        Assert.InRange(BytesOfFrames(), 0, before);
    }

    /// <summary>Whatever runs beside the test may allocate once, and clocks do once a second; a frame that does so does it every time.</summary>
    internal static long BytesOfFrames()
    {
        var least = long.MaxValue;
        for (var attempt = 0; attempt < 10; attempt++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 20; i++)
                App.Step();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
