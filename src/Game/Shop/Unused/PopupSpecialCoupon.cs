namespace Zemvora2;

/// <summary>Shows a special coupon. Only the gallery opens it.</summary>
public sealed partial class PopupSpecialCoupon : KzmPopup
{
    public void SetInfo() { }
}
