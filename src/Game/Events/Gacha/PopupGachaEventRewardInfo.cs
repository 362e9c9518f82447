/*
 * Lays out the first-come rewards when the popup opens and marks those already taken, judging by
 * the gacharace_firstcome_list in ServerModel as it stands then; it sends no request of its own.
 * Without a GachaEvent it closes without animation.
 */
namespace Zemvora2;

/// <summary>The first-come rewards; those that are gone bear a stamp.</summary>
public sealed partial class PopupGachaEventRewardInfo : KzmPopup
{
    const int CELLS_PER_LINE = 5;
    static readonly Vector2 _cellSpace = new(232, 98);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnOK)
            Exit();
    }

    protected override void PrevOpen()
    {
        if (GameEventMachine_GACHA.Current is not { GachaEvent: not null } machine)
        {
            Close(isAnimationEnabled: false);
            return;
        }
        var firstComers = ServerModel.Instance.gacharace_firstcome_list;
        foreach (var (index, reward) in machine.FirstComeRewards.Index())
        {
            var cell = Layout.Create<GachaEventRewardInfoItem>(RT_itemCellPivot.Owner);
            var (column, line) = Math.DivRem(index, CELLS_PER_LINE);
            cell.Object.Rect!.Anchored = _cellSpace * new Vector2(column, -line);
            cell.ResetData(reward.grade, ItemIdsData.ParseItemIDs(reward.item_ids)[0]);

            // Taken only if the grade fits the cell's position and a first comer holds that rank;
            // the third cell needs grade 3 and an entry of rank 3.
            var isTaken = reward.grade == index + 1 && firstComers.Exists(entry => entry.rank.ToInt() == reward.grade);
            cell.SetDimmed(isTaken);
            cell.GotReward(isTaken);
        }
    }
}
