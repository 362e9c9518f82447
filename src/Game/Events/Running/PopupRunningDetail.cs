namespace Zemvora2;

/// <summary>The rules of the running contest.</summary>
public sealed partial class PopupRunningDetail : KzmPopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Exit();
    }
}
