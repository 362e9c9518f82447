namespace Zemvora2;

/// <summary>A window for an error of the server. Only the back key closes it.</summary>
public sealed partial class PopupServerError : KzmPopup;
