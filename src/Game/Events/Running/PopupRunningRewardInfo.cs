/*
 * Builds the reward table once, as the popup opens, from the reward group of the current contest.
 * Without a machine, an event row or a data id it closes at once.
 */
namespace Zemvora2;

/// <summary>What each rank wins: a line for each grade, a column for each of its goods.</summary>
public sealed partial class PopupRunningRewardInfo : KzmPopup
{
    static readonly Vector2 _rewardCellSpace = new(200, 200);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Exit();
    }

    protected override void PrevOpen()
    {
        var machine = GameEventMachine_RUNNING_END.Current;
        if (machine?.gameEvent?.GetConnDataId() is null or 0)
        {
            Close(isAnimationEnabled: false);
            return;
        }

        var grades = Statics.Instance.GetGameEventRewardList(machine.RewardComponent.RewardGroupId);
        // The line is the place after sorting, not the grade itself, so a gap in the grades leaves
        // no empty line.
        foreach (var (line, grade) in grades.OrderBy(row => row.grade).Index())
        {
            foreach (var (column, item) in ItemIdsData.ParseItemIDs(grade.item_ids).Index())
            {
                var cell = Layout.Create<CommonRewardCell>(OBJ_RewardBG);
                cell.SetItem(item);
                cell.Object.Rect!.Anchored =
                    RT_RewardCellPivot.Anchored + _rewardCellSpace * new Vector2(column, -line);
            }
        }
    }
}
