namespace Zemvora2;

/// <summary>Asks before a purchase in the shop. Only the gallery opens it.</summary>
public sealed partial class PopupCashshopConfirm : KzmPopup;
