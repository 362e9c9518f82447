using KZMFramework;

namespace Zemvora2;

/// <summary>Goods as a picture with their amount.</summary>
public sealed partial class CommonRewardCell : KzmUI
{
    public void SetItem(ItemIdsData item)
    {
        TXT_Amount.Text = item.IsUnlimited
            ? item.Minutes.ToCommaString() + "TIME_SUFFIX_MINUTE".Locale()
            : "x" + item.item_count.ToCommaString();
        AIMG_Icon.SetSprite($"item_{item.item_type}_{item.item_subId}", "item_default", maintainSize: true);
    }

    /// <summary>One large cell, or rows of smaller ones from the bottom up, around the middle of an object. Says how much height they take.</summary>
    public static float Lay(ItemIdsData[] items, SceneObject pivot)
    {
        var columns = items.Length > 4 ? 3 : 2;
        var (size, scale) = items.Length switch
        {
            1 => (110, 1),
            2 => (100, 0.7f),
            _ => (90, 0.6f),
        };
        var lastRow = (items.Length - 1) / columns;
        for (var i = 0; i < items.Length; i++)
        {
            var (row, column) = (i / columns, i % columns);
            var others = row < lastRow ? columns - 1 : (items.Length - 1) % columns;
            var cell = Layout.Create<CommonRewardCell>(pivot);
            cell.Object.SetScale(scale);
            cell.Object.Position2 = new(size * (column - others / 2f), size * (row - lastRow / 2f));
            cell.SetItem(items[i]);
        }
        return items.Length == 0 ? 0 : (lastRow + 1) * size;
    }
}
