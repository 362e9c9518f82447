
namespace Zemvora2.Tests;

public sealed class PopupTests : IDisposable
{
    readonly PopupManager _popups;

    public PopupTests()
    {
        App.Start();
        _popups = PopupManager.Instance;
    }

    public void Dispose()
    {
        _popups.Clear();
        SimpleLoading.Hide(true);
        App.Step();
    }

    [Fact]
    public void An_alert_runs_its_action_when_it_has_closed()
    {
        var ran = 0;
        SimplePopup.Alert<PopupManager>("Title", "Text", inCenterButtonClick: () => ran++);
        Assert.True(SimpleLoading.IsActive());
        Assert.True(App.RunUntil(() => _popups.topPopup is { isOpend: true }, 1));
        Assert.False(SimpleLoading.IsActive());
        App.RunUntil(() => false, 1);
        var popup = (SimplePopup)_popups.topPopup!;
        popup.BTN_center.Click();
        popup.BTN_center.Click();
        Assert.Equal(0, ran);
        App.RunUntil(() => _popups.HasNoPopup, 1);
        Assert.Equal(1, ran);
    }
}
