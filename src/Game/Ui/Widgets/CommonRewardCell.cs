using KZMFramework;

namespace Zemvora2;

/// <summary>Goods as a picture with their amount.</summary>
public sealed partial class CommonRewardCell : KzmUI
{
    [Word("spritePrefix")]
    public string _spritePrefix { get; set; } = "item";

    [Word("countPrefix")]
    public string _countPrefix { get; set; } = "x";

    /// <summary>The amount is followed by its unit, without which a timed item's minutes are a bare number.</summary>
    [Word("suffixUsable")]
    public bool _suffixUsable { get; set; }

    public void SetItem(ItemIdsData item, bool withItemName = false)
    {
        var shown = item.IsUnlimited ? item with { item_subId = TargetOf(item) } : item;
        var name = withItemName ? shown.name + " " : "";
        var minutesOfOne = (item with { item_count = 1 }).Minutes;
        var amount = item.IsUnlimited
            ? $"\n{minutesOfOne} "
            : $"{(withItemName ? "" : _countPrefix)}{item.item_count} ";
        TXT_Amount.Text = name + amount + (_suffixUsable ? SuffixOf(item) : "");
        AIMG_Icon.SetSprite($"{_spritePrefix}_{item.item_type}_{shown.item_subId}", $"{_spritePrefix}_default");
    }

    public void SetTextColor(Color color) => TXT_Amount.Color = color;

    public void SetOutlineColor(Color color) => TXT_Amount.OutlineColor = color;

    static string SuffixOf(ItemIdsData item) =>
        item.IsUnlimited
            ? "ITEM_TIMED_COUNT".Locale(
                "TIME_SUFFIX_MINUTE".Locale().TrimStart(),
                item.item_count,
                "ITEM_COUNT_POSTFIX".Locale()
            )
            : "ITEM_COUNT_POSTFIX".Locale();

    /// <summary>A timed item looks like the booster that it makes free; endless hearts have a picture of their own.</summary>
    static int TargetOf(ItemIdsData timed)
    {
        if (Statics.Instance.item[timed.item_subId].infinite_target_id is not 0 and var target)
            return target;
        if (timed.item_subId != (int)EItemSubType.INFINITE_HEART)
            Log.Error("[CommonRewardCell.SetItem] Invalid EItemSubType.");
        return timed.item_subId;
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
            cell._suffixUsable = items[i].IsUnlimited;
            cell.SetItem(items[i]);
        }
        return items.Length == 0 ? 0 : (lastRow + 1) * size;
    }
}
