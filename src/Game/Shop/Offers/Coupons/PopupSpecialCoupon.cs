namespace Zemvora2;

/// <summary>Shows a special coupon. Nothing opens it yet.</summary>
public sealed partial class PopupSpecialCoupon : KzmPopup
{
    public void SetInfo() { }
}
