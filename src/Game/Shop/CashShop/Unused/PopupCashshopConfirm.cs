namespace Zemvora2;

/// <summary>Asks before a purchase in the shop. Nothing opens it yet.</summary>
public sealed partial class PopupCashshopConfirm : KzmPopup;
