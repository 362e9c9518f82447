namespace Zemvora2;

/// <summary>Tells that there is no room for another heart.</summary>
public sealed partial class PopupHeartFull : KzmPopup
{
    public override void OnButtonEvent(Button button) => Exit();
}
