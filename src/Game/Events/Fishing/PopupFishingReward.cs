/*
 * Shows the reward popup for the rank that RewardedRank of the current FISHING_KING machine gives.
 * PrevOpen does the work: it settles the rank, lights the icon for it, looks up the reward row and
 * hands the parsed items to ShowGoods, which fills and places the slots. Without a machine or a
 * rank the popup closes itself.
 */
namespace Zemvora2;

/// <summary>The angler's final rank, and what it has sent to the mailbox.</summary>
public sealed partial class PopupFishingReward : KzmPopup
{
    const int ManyRubies = 50,
        PairOffset = 115;

    /// <summary>
    /// Null unless ShowSample set it; when set it wins over the machine's RewardedRank. A sample
    /// still needs a current machine.
    /// </summary>
    int? _sampleRank;

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupFishingReward>(static popup => popup._sampleRank = 1);

    public override void OnButtonEvent(Button button) => Exit();

    protected override void PrevOpen()
    {
        if (
            GameEventMachine_FISHING_KING.Current is not { } machine
            || (_sampleRank ?? machine.RewardedRank) is not { } rank
        )
        {
            Close();
            return;
        }
        TXT_RankMessage.Text = "POPUP_FISHING_REWARD_RANK_MESSAGE".Locale(rank);
        foreach (var (place, icon) in IMG_RankIcon_LIST.Index())
            icon.SetActive(place == rank - 1);

        // Ranks count from 1 and the rows are sorted by grade, so rank 2 takes the second row. A
        // missing row or empty item_ids leaves the slots untouched.
        var grades = Statics.Instance.GetGameEventRewardList(machine.ResultRewardGroupId).OrderBy(row => row.grade);
        if (grades.ElementAtOrDefault(rank - 1)?.item_ids is { Length: > 0 } goods)
            ShowGoods(ItemIdsData.ParseItemIDs(goods));
    }

    void ShowGoods(ItemIdsData[] items)
    {
        foreach (var (place, slot) in CLS_RewardItem_LIST.Index())
            slot.OBJ_self.SetActive(place < items.Length);
        foreach (var (slot, item) in CLS_RewardItem_LIST.Zip(items))
        {
            slot.SDB_Light.PlayAnimation("play", forced: true);
            slot.TXT_Item.Text = $"{item.name} {"ITEM_COUNT".Locale(item.item_count)}";
            slot.AIMG_Icon.SetSprite(IconOf(item), "item_default");
        }

        // One item sits at 0 and two at -115 and 115; for any other count the empty array ends the
        // Zip at once and the slots keep their own X.
        float[] places = items.Length switch
        {
            1 => [0],
            2 => [-PairOffset, PairOffset],
            _ => [],
        };
        foreach (var (rect, x) in CLS_RewardItem_LIST.Select(slot => slot.OBJ_self.Rect!).Zip(places))
            rect.Anchored = rect.Anchored with { X = x };
    }

    /// <summary>
    /// Rubies have two pictures, chosen by amount: 49 gives item_1_1 and 50 gives item_1_2.
    /// </summary>
    static string IconOf(ItemIdsData item) =>
        item.item_type != (int)EItemType.RUBY ? $"item_{item.item_type}_{item.item_subId}"
        : item.item_count < ManyRubies ? "item_1_1"
        : "item_1_2";
}
