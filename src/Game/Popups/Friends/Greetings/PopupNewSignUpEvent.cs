using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>Greets a new player, who has just been given the first goods.</summary>
public sealed partial class PopupNewSignUpEvent : KzmPopup
{
    protected override void PrevOpen()
    {
        base.PrevOpen();
        TXT_txtMain.Text = "POPUP_NEW_SIGN_UP_EVENT_DESC".Locale(Me.Instance.SpokenName);
    }

    public override void OnButtonEvent(Button button) => Exit();
}
