namespace Zemvora2;

/// <summary>Thanks for the first payment. Only the gallery opens it.</summary>
public sealed partial class PopupFirstPayment : KzmPopup;
