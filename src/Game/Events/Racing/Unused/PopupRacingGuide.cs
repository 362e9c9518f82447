namespace Zemvora2;

/// <summary>The rules of the race. Only the gallery opens it.</summary>
public sealed partial class PopupRacingGuide : KzmPopup
{
    public void SetInfo() { }
}
