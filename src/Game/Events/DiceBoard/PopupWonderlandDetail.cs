namespace Zemvora2;

/// <summary>The rules of the dice board.</summary>
public sealed partial class PopupWonderlandDetail : KzmPopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
    }
}
