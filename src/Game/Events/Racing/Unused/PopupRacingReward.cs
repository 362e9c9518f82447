namespace Zemvora2;

/// <summary>The reward of the race. Only the gallery opens it.</summary>
public sealed partial class PopupRacingReward : KzmPopup
{
    public void SetInfo() { }
}
