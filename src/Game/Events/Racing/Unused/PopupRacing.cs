namespace Zemvora2;

/// <summary>Invites to the race. Only the gallery opens it.</summary>
public sealed partial class PopupRacing : KzmPopup
{
    public void SetInfo() { }
}
