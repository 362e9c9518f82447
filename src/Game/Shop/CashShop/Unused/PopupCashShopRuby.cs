namespace Zemvora2;

/// <summary>Shows bought rubies. Only the gallery opens it.</summary>
public sealed partial class PopupCashShopRuby : KzmPopup;
