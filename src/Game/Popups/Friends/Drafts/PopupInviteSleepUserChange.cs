namespace Zemvora2;

/// <summary>Asks whether to call another sleeper instead. Only the gallery opens it, and its buttons do nothing.</summary>
public sealed partial class PopupInviteSleepUserChange : KzmPopup;
