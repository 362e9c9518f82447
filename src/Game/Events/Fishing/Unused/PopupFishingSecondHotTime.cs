namespace Zemvora2;

/// <summary>A plain notice of the hot time with more lures. Only the gallery opens it.</summary>
public sealed partial class PopupFishingSecondHotTime : KzmPopup
{
    public override void OnButtonEvent(Button button) => Exit();
}
