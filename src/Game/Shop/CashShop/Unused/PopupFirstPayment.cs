namespace Zemvora2;

/// <summary>Thanks for the first payment. Nothing opens it yet.</summary>
public sealed partial class PopupFirstPayment : KzmPopup;
