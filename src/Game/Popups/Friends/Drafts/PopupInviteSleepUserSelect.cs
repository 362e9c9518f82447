namespace Zemvora2;

/// <summary>Chooses the sleeper to call back in an event. Only the gallery opens it, and its buttons do nothing.</summary>
public sealed partial class PopupInviteSleepUserSelect : KzmPopup;
