namespace Zemvora2;

/// <summary>Tells of the bonus for the first payment. Nothing opens it yet.</summary>
public sealed partial class PopupFirstPurchaseNotice : KzmPopup
{
    public void SetInfo() { }
}
