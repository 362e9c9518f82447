namespace Zemvora2;

/// <summary>A window for a farewell with a banner. Only the back key closes it.</summary>
public sealed partial class PopupDefaultClosing : KzmPopup;
