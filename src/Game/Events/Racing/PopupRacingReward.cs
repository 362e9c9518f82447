namespace Zemvora2;

/// <summary>The reward of the race. Nothing opens it yet.</summary>
public sealed partial class PopupRacingReward : KzmPopup
{
    public void SetInfo() { }
}
