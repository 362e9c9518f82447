/*
 * Draws one cell for each item with a positive count, and hides the row when there is none.
 */
namespace Zemvora2;

/// <summary>A row of the goods that an offer holds.</summary>
public sealed partial class OfferGoods : KzmUI
{
    const float CellWidth = 170,
        RowWidth = 430,
        LargestScale = 0.68f;

    public void Show(IEnumerable<ItemIdsData> goods)
    {
        var items = goods.Where(static item => item.item_count > 0).ToList();
        this.SetActive(items.Count > 0);
        if (items.Count == 0)
            return;
        // Up to three cells keep the scale of 0.68; four would be 680 wide, so they shrink to 430
        // / 680, about 0.63.
        OBJ_cells.SetScale(Math.Min(LargestScale, RowWidth / (CellWidth * items.Count)));
        foreach (var item in items)
        {
            var cell = Layout.Create<CommonRewardCell>(OBJ_cells);
            cell._suffixUsable = item.IsUnlimited;
            cell.SetItem(item);
        }
    }
}
