/*
 * Notes in the daily stage manager, as the popup opens, that it has been shown; a press then
 * closes it.
 */
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>Explains the daily challenge.</summary>
public sealed partial class PopupDailyStageDetail : KzmPopup
{
    protected override void PrevOpen() => DailyStageManager.Instance.ShowedDetailPopup = true;

    public override void OnButtonEvent(Button button) => Exit();
}
