namespace Zemvora2;

/// <summary>What a donation is for, with a link to more. Only the gallery opens it.</summary>
public sealed partial class PopupDonationDetailWithLink : KzmPopup
{
    public void SetInfo() { }
}
