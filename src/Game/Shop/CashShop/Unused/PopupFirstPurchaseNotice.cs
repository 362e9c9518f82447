namespace Zemvora2;

/// <summary>Tells of the bonus for the first payment. Only the gallery opens it.</summary>
public sealed partial class PopupFirstPurchaseNotice : KzmPopup
{
    public void SetInfo() { }
}
