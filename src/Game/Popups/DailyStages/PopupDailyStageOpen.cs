namespace Zemvora2;

/// <summary>Tells a player who has cleared all of space that the daily challenge has opened.</summary>
public sealed partial class PopupDailyStageOpen : KzmPopup
{
    public override void OnButtonEvent(Button button) => Exit();
}
