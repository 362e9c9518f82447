namespace Zemvora2;

/// <summary>What a donation is for. Nothing opens it yet.</summary>
public sealed partial class PopupDonationDetail : KzmPopup
{
    public void SetInfo() { }
}
