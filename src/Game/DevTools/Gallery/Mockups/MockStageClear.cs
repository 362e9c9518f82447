namespace Zemvora2;

/// <summary>The measure for results: stars above the window, a score and what was won.</summary>
public sealed partial class MockStageClear : KzmPopup
{
    public override void OnButtonEvent(Button button) => Exit();
}
