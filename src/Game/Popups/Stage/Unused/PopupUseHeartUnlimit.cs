namespace Zemvora2;

/// <summary>A question about endless hearts. Only the gallery opens it, and only the back key closes it.</summary>
public sealed partial class PopupUseHeartUnlimit : KzmPopup;
