namespace Zemvora2;

/// <summary>Asks whether to send a sleeper a message. Only the gallery opens it, and its buttons do nothing.</summary>
public sealed partial class PopupInviteSleepUserMessage : KzmPopup;
