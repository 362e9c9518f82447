/*
 * Lays out the final-rank rewards in a grid when the popup opens, one GachaEventPopupInfoItem for
 * each row of ResultRewards, and closes without animation if there is no GachaEvent.
 */
namespace Zemvora2;

/// <summary>The coins that each rank pays.</summary>
public sealed partial class PopupGachaEventInfo : KzmPopup
{
    const int CELLS_PER_LINE = 5;
    static readonly Vector2 _itemSpace = new(92, 168);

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
        foreach (var (index, reward) in machine.ResultRewards.Index())
        {
            var cell = Layout.Create<GachaEventPopupInfoItem>(RT_ItemPivot.Owner);
            var (line, column) = Math.DivRem(index, CELLS_PER_LINE);
            cell.Object.Rect!.Anchored = _itemSpace * new Vector2(column, -line);
            cell.SetData(reward.grade, ItemIdsData.ParseItemIDs(reward.item_ids)[0]);
        }
    }
}
