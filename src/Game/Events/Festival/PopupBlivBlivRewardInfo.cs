/*
 * Lists the goods for each rank, read from the reward rows of the festival's group. PrevOpen
 * closes the popup if there are no rows, which covers a missing festival too; otherwise it clears
 * all slots and lets ShowGrade fill one line for each row.
 */
namespace Zemvora2;

/// <summary>What each rank of the festival wins.</summary>
public sealed partial class PopupBlivBlivRewardInfo : KzmPopup
{
    const int SlotsOfGrade = 6;

    /// <summary>A line with more goods is drawn smaller.</summary>
    const float SlotsAtFullSize = 3.6f;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Close)
            Exit();
    }

    protected override void PrevOpen()
    {
        var groupId = GameEventMachine_BLIVBLIV_FESTIVAL.Current?.RewardComponent.RewardGroupId ?? -1;
        var rows = Statics.Instance.GetGameEventRewardList(groupId);
        if (rows.Count == 0)
        {
            Close(isAnimationEnabled: false);
            return;
        }

        // Cleared first, so a grade without a row shows no slots.
        foreach (var slot in CLS_Reward_LIST)
            slot.OBJ_self.SetActive(false);
        foreach (var row in rows.Where(row => row.grade >= 1 && row.grade <= HLG_Grade_LIST.Count))
            ShowGrade(row.grade - 1, ItemIdsData.ParseItemIDs(row.item_ids));
    }

    void ShowGrade(int line, ItemIdsData[] items)
    {
        var slots = CLS_Reward_LIST.GetRange(line * SlotsOfGrade, SlotsOfGrade);
        foreach (var (index, slot) in slots.Index())
            slot.OBJ_self.SetActive(index < items.Length);
        // Zip ends with the shorter side, so goods beyond the sixth are not shown.
        foreach (var (slot, item) in slots.Zip(items))
        {
            slot.TXT_Amount.Text = $"x{item.item_count}";
            slot.AIMG_Icon.SetSprite($"item_{item.item_type}_{item.item_subId}", "item_default");
        }
        // Three goods keep full size, four give 3.6 / 4 = 0.9, and six or more give 0.6.
        HLG_Grade_LIST[line].Object.SetScale(Math.Min(1, SlotsAtFullSize / Math.Min(items.Length, SlotsOfGrade)));
    }
}
