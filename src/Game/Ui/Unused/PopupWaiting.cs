namespace Zemvora2;

/// <summary>A spinner as a popup. Only the back key closes it.</summary>
public sealed partial class PopupWaiting : KzmPopup;
