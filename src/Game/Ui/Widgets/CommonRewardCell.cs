namespace Zemvora2;

/// <summary>Goods as a picture with their amount.</summary>
public sealed partial class CommonRewardCell : KzmUI
{
    [Word("spritePrefix")] public string _spritePrefix { get; set; } = "item";
    [Word("countPrefix")] public string _countPrefix { get; set; } = "x";
    /// <summary>Writes the counting word behind the number.</summary>
    [Word("suffix")] public bool _suffixUsable { get; set; }

    public void SetItem(ItemIdsData item, bool withItemName = false)
    {
        var iconId = item.item_subId;
        var suffix = _suffixUsable ? "ITEM_COUNT_POSTFIX".Locale() : "";
        string amount;
        if (item.IsUnlimited)
        {
            var row = Statics.Instance.item[item.item_subId];
            if (row.infinite_target_id != 0) iconId = row.infinite_target_id;
            amount = $"\n{row.value} ";
            if (_suffixUsable) suffix = $"{"TIME_SUFFIX_MINUTE".Locale()} {item.item_count} {suffix}";
        }
        else amount = $"{(withItemName ? "" : _countPrefix)}{item.item_count} ";
        var name = withItemName ? $"{(item with { item_subId = iconId }).name} " : "";
        TXT_Amount.Text = name + amount + suffix;
        AIMG_Icon.SetSprite($"{_spritePrefix}_{item.item_type}_{iconId}", _spritePrefix + "_default", maintainSize: true);
    }

    /// <summary>One large cell, or rows of smaller ones, around the middle of an object. Says how much height they take.</summary>
    public static float Lay(ItemIdsData[] items, SceneObject pivot)
    {
        var columns = items.Length > 4 ? 3 : 2;
        var (size, scale) = items.Length switch { 1 => (110, 1), 2 => (100, 0.7f), _ => (90, 0.6f) };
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

    public void SetTextColor(Color color) => TXT_Amount.Color = color;
    public void SetOutlineColor(Color color) => TXT_Amount.OutlineColor = color;
}
