namespace Zemvora2;

/// <summary>How much the players have donated. Only the gallery opens it.</summary>
public sealed partial class PopupDonationEvent : KzmPopup
{
    public void SetInfo() { }
}
