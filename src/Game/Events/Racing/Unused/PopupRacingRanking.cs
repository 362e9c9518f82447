namespace Zemvora2;

/// <summary>Who leads the race. Only the gallery opens it.</summary>
public sealed partial class PopupRacingRanking : KzmPopup
{
    public void SetInfo() { }
}
