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

    public void SetTextColor(Color color) => TXT_Amount.Color = color;
    public void SetOutlineColor(Color color) => TXT_Amount.OutlineColor = color;
}
