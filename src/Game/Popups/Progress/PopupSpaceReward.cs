namespace Zemvora2;

/// <summary>The player has found the way into space.</summary>
public sealed partial class PopupSpaceReward : KzmPopup
{
    public override void OnButtonEvent(Button button) => Exit();
}
