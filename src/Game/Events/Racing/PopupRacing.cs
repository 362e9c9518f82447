namespace Zemvora2;

/// <summary>Invites to the race. Nothing opens it yet.</summary>
public sealed partial class PopupRacing : KzmPopup
{
    public void SetInfo() { }
}
