namespace Zemvora2;

/// <summary>The donations have reached their goal. Only the gallery opens it.</summary>
public sealed partial class PopupDonationAchivement : KzmPopup
{
    public void SetInfo() { }
}
