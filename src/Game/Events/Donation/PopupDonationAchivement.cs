namespace Zemvora2;

/// <summary>The donations have reached their goal. Nothing opens it yet.</summary>
public sealed partial class PopupDonationAchivement : KzmPopup
{
    public void SetInfo() { }
}
