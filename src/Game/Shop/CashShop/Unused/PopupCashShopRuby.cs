namespace Zemvora2;

/// <summary>Shows bought rubies. Nothing opens it yet.</summary>
public sealed partial class PopupCashShopRuby : KzmPopup;
