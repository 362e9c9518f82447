namespace Zemvora2;

/// <summary>The mailbox, with a list of messages and one of gifts.</summary>
public sealed class PopupMessageBox : KzmPopup;
