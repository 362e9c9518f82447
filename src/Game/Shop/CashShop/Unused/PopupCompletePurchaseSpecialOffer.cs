namespace Zemvora2;

/// <summary>Shows a bought offer. Only the gallery opens it.</summary>
public sealed partial class PopupCompletePurchaseSpecialOffer : KzmPopup
{
    public void SetInfo() { }
}
