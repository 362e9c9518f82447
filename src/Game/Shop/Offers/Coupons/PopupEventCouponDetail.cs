namespace Zemvora2;

/// <summary>Shows the number and the bar code of a coupon. Nothing opens it yet.</summary>
public sealed partial class PopupEventCouponDetail : KzmPopup;
