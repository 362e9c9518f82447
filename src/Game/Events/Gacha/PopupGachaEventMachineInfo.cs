/*
 * Lists the machine's Prizes when the popup opens, one GachaEventMachineInfoItem for each, and
 * closes without animation if there is no GachaEvent.
 */
namespace Zemvora2;

/// <summary>The prizes in the capsule machine, the rare ones first.</summary>
public sealed partial class PopupGachaEventMachineInfo : KzmPopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Exit();
    }

    protected override void PrevOpen()
    {
        if (GameEventMachine_GACHA.Current is not { GachaEvent: not null } machine)
        {
            Close(isAnimationEnabled: false);
            return;
        }
        // Cells are created in display order: higher rareness first, and sorting_order decides
        // among equals.
        foreach (var prize in machine.Prizes.OrderByDescending(row => row.rareness).ThenBy(row => row.sorting_order))
        {
            var cell = Layout.Create<GachaEventMachineInfoItem>(RT_ItemArea.Owner);
            cell.SetData(prize.rareness, new ItemIdsData(prize.item_id));
        }
    }
}
