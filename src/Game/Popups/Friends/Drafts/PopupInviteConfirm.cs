namespace Zemvora2;

/// <summary>Asks before an invitation, and tells what it has opened. Only the gallery opens it, and its buttons do nothing.</summary>
public sealed partial class PopupInviteConfirm : KzmPopup;
