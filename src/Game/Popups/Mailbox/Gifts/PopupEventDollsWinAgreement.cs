/*
 * Keeps the confirm button disabled until the box is ticked, then hands the message id on to the
 * address form and closes.
 */
namespace Zemvora2;

/// <summary>The winner of a prize agrees to give an address.</summary>
public sealed partial class PopupEventDollsWinAgreement : KzmPopup
{
    string _messageId = "";

    public void SetInfo(string messageId) => _messageId = messageId;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // The tick is cleared at each opening, and the button is disabled by hand to match it.
        TOG_Checker.SetSilently(false);
        BTN_btnConfirm.IsInteractable = false;
    }

    public override void OnToggleEvent(Toggle toggle) => BTN_btnConfirm.IsInteractable = TOG_Checker.IsOn;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
        else if (button == BTN_btnConfirm && TOG_Checker.IsOn)
        {
            PopupManager.Instance.Reserve<PopupInputDelivery>(popup => popup.SetInfo(_messageId));
            Close();
        }
    }
}
