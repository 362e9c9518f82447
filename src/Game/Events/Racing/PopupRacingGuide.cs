namespace Zemvora2;

/// <summary>The rules of the race. Nothing opens it yet.</summary>
public sealed partial class PopupRacingGuide : KzmPopup
{
    public void SetInfo() { }
}
