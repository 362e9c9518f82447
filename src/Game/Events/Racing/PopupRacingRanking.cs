namespace Zemvora2;

/// <summary>Who leads the race. Nothing opens it yet.</summary>
public sealed partial class PopupRacingRanking : KzmPopup
{
    public void SetInfo() { }
}
