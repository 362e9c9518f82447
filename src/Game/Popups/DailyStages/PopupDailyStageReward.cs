/*
 * Takes the rewards waiting under the daily stage reason, removes them from the reward manager and
 * lays them out in up to two rows of three cells, with a background sized to fit. With nothing
 * waiting it closes at once.
 */
namespace Zemvora2;

/// <summary>What the daily stages have just paid.</summary>
public sealed partial class PopupDailyStageReward : KzmPopup
{
    const int CellsInRow = 3;
    const float CellSize = 100;
    const float BackgroundOfOne = 120;

    /// <summary>How many items each row shows, for one item, two, and so on; more are not shown.</summary>
    static readonly int[][] _itemAligns =
    [
        [1, 0],
        [2, 0],
        [3, 0],
        [2, 2],
        [2, 3],
    ];

    [GallerySample]
    internal static void ShowSample()
    {
        // Five items go through the usual answer parser, so that PrevOpen finds them as after a
        // real reply.
        const string Answer = $$$"""
            {"data": {"reward_list": [{"reason": "{{{RewardReason.DAILY_STAGE_REWARD}}}", "item_ids": "2:0:800,3:1:1,1:0:5,5:0:2,3:12:1"}]}}
            """;
        ServerModel.Instance.ParseServerResponse(0, Answer);
        PopupManager.Instance.Show<PopupDailyStageReward>();
    }

    protected override void PrevOpen()
    {
        if (!RewardManager.Instance.GetRewards(RewardReason.DAILY_STAGE_REWARD, out var items))
        {
            Exit();
            return;
        }
        // Taken out so that a later opening doesn't show them again; items beyond the fifth go
        // too, unseen.
        RewardManager.Instance.RemoveRewards(RewardReason.DAILY_STAGE_REWARD);

        // Five items or more pick [2, 3]: the upper row gets items 0 and 1, the lower 2 to 4, and
        // the rest are cut.
        var counts = _itemAligns[Math.Min(items.Length, _itemAligns.Length) - 1];
        FillRow(0, items[..counts[0]]);
        FillRow(1, items[counts[0]..counts.Sum()]);
        // For [2, 3] that is two steps of cell and gap plus 120 across, and one step plus 120
        // down.
        RT_ItemAlignBg.Width = (HLG_Items_LIST[0].Gap.X + CellSize) * (counts.Max() - 1) + BackgroundOfOne;
        RT_ItemAlignBg.Height =
            (VLG_ItemAlign.Gap.Y + CellSize) * (counts.Count(count => count > 0) - 1) + BackgroundOfOne;
    }

    void FillRow(int row, ItemIdsData[] items)
    {
        HLG_Items_LIST[row].SetActive(items.Length > 0);
        var cells = CLS_Item_LIST.GetRange(row * CellsInRow, CellsInRow);
        foreach (var (i, cell) in cells.Index())
            cell.OBJ_self.SetActive(i < items.Length);
        foreach (var (cell, item) in cells.Zip(items))
        {
            cell.AIMG_Icon.SetSprite($"item_{item.item_type}_{item.item_subId}");
            cell.TXT_Amount.Text = $"x{item.item_count}";
        }
    }

    public override void OnButtonEvent(Button button) => Exit();
}
