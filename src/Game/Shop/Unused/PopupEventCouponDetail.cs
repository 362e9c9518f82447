namespace Zemvora2;

/// <summary>Shows the number and the bar code of a coupon. Only the gallery opens it.</summary>
public sealed partial class PopupEventCouponDetail : KzmPopup;
