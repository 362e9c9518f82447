namespace Zemvora2;

/// <summary>A window for a message with any of the usual buttons. Only the back key closes it.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupCommon))]
public sealed partial class PopupCommon : KzmPopup;
