namespace Zemvora2;

/// <summary>Tells that a discount coupon has come, and leads to the mailbox.</summary>
public sealed partial class PopupDiscountCouponGet : KzmPopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button != BTN_btnOk)
        {
            Close();
            return;
        }

        // Whoever waits for this popup waits for the mailbox instead.
        var (closed, param) = (_callback, _param);
        MessageManager.Instance.TryUpdate(() =>
            PopupManager.Instance.Reserve<PopupMessageBox>(closedCallback: _ => closed?.Invoke(param))
        );
        Close(isCallbackEnabled: false);
    }
}
