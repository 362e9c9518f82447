namespace Zemvora2;

/// <summary>What a donation is for, with a link to more. Nothing opens it yet.</summary>
public sealed partial class PopupDonationDetailWithLink : KzmPopup
{
    public void SetInfo() { }
}
