namespace Zemvora2;

/// <summary>The measure for popups, built as a layout: a window with goals, boosters and a main button.</summary>
public sealed partial class MockStageReady : KzmPopup
{
    public override void OnButtonEvent(Button button) => Exit();
}
