namespace Zemvora2;

/// <summary>The rules of the bakery.</summary>
public sealed partial class PopupBakeryEventInfo : KzmPopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Exit();
    }
}
