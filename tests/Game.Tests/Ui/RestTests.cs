namespace Zemvora2.Tests;

public sealed class RestTests : UiTest
{
    [Fact]
    public void An_open_popup_at_rest_allocates_nothing()
    {
        Popups.Show<MockStageReady>();
        Opened<MockStageReady>();
        Pass(1);
        var least = long.MaxValue;
        // Whatever runs beside the test may allocate once; a frame that does so does it every time.
        for (var attempt = 0; attempt < 3; attempt++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 100; i++) App.Step();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
    }
}
