/*
 * Checks the two kinds of passing notice: a popup indicator, which waits, shows and fades by
 * itself, and the toast at the top. Both are followed by passing time up to just before and just
 * after a change is due.
 */
using KZMGameEventMachine;
using Zemvora2.ClientDatas;

namespace Zemvora2.Tests;

public sealed class IndicatorTests : GameTest
{
    sealed class Times(float standby) : IndicatorComponent
    {
        public float ExposureTime => 2;
        public float HideTime => 0.5f;
        /// <summary>
        /// Settable because the indicator sets it to 0 once it has taken the value over, which the
        /// test checks.
        /// </summary>
        public float StanbyTime { get; set; } = standby;

        public bool CheckNeedIndicator(Stage? stage) => true;

        public void ShowIndicator() { }
    }

    sealed class TestIndicator : PopupIndicator
    {
        public static Times Times = null!;

        protected override void SetExposureTime() => SetExposureTIme(Times);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void An_indicator_waits_unseen_then_shows_and_leaves_by_itself(float standby)
    {
        var source = Layout.Source;
        // The test's own class has no layout, so it gets a small one here and other names go to
        // the real source. That source is put back once the indicator is built.
        Layout.Source = name => name == nameof(TestIndicator) ? """<Popup style="window indicator"/>""" : source(name);
        TestIndicator.Times = new(standby);
        Popups.ShowIndicator<TestIndicator>();
        var body = Opened<TestIndicator>().Object.Find("Background")!.Get<CanvasGroup>()!;
        Layout.Source = source;
        Assert.Equal(standby > 0, body is { Alpha: 0, BlocksTouches: false });
        Assert.Equal(0, TestIndicator.Times.StanbyTime);
        // After the standby, 1.9 of the 2 seconds of exposure are over. The next pause covers the
        // fading and the last one the removal.
        Pass(standby + 1.9);
        Assert.Equal(1, body.Alpha);
        Pass(0.5);
        Assert.Equal((0, 1), (body.Alpha, Popups.displayedPopupCount));
        Pass(0.2);
        Assert.True(Popups.HasNoPopup);
    }

    [Fact]
    public void A_toast_comes_down_for_two_seconds_and_gives_way_to_the_next_at_once()
    {
        GalleryScene.OpenContent();
        var toast = TopIndicatorManager.Instance;
        // Negated, as the anchored Y falls while the toast comes down.
        float Drop() => -toast.RT_bg.Anchored.Y;

        toast.Show("first");
        Pass(2.2);
        Assert.Equal(96, Drop());
        toast.Show("second");
        Assert.Equal((0, "second"), (Drop(), toast.TXT_txtContent.Text));
        Pass(2.2);
        Assert.Equal(96, Drop());
        Pass(0.5);
        Assert.Equal(0, Drop());
    }
}
