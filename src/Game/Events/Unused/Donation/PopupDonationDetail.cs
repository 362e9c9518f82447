namespace Zemvora2;

/// <summary>What a donation is for. Only the gallery opens it.</summary>
public sealed partial class PopupDonationDetail : KzmPopup
{
    public void SetInfo() { }
}
