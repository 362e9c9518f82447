namespace Zemvora2;

/// <summary>Shows a bought offer. Nothing opens it yet.</summary>
public sealed partial class PopupCompletePurchaseSpecialOffer : KzmPopup
{
    public void SetInfo() { }
}
