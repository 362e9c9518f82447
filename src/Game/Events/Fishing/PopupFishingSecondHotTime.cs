namespace Zemvora2;

/// <summary>A plain notice of the hot time with more lures. Nothing opens it yet.</summary>
public sealed partial class PopupFishingSecondHotTime : KzmPopup
{
    public override void OnButtonEvent(Button button) => Exit();
}
