namespace Zemvora2;

/// <summary>A window around a picture of any size. Only the back key closes it.</summary>
public sealed partial class PopupScalableImage : KzmPopup;
