namespace Zemvora2;

/// <summary>How much the players have donated. Nothing opens it yet.</summary>
public sealed partial class PopupDonationEvent : KzmPopup
{
    public void SetInfo() { }
}
