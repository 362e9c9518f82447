namespace Zemvora2;

/// <summary>A plain notice of the hot time with free bait. Only the gallery opens it.</summary>
public sealed partial class PopupFishingHotTimeStart : KzmPopup
{
    public override void OnButtonEvent(Button button) => Exit();
}
