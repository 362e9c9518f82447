namespace Zemvora2;

/// <summary>
/// Goods as the tables and the server write them: "kind:sub id:count". A kind below 0 comes through the mailbox; the count may be
/// a range, as in "2:0:100-500". Anything else counts as nothing.
/// </summary>
public readonly record struct ItemIdsData
{
    const string Unnamed = "ITEM_NAME_DEFAULT";

    /// <summary>An <see cref="EItemType"/>.</summary>
    public int item_type { get; init; }
    public int item_subId { get; init; }

    /// <summary>0 for a range.</summary>
    public int item_count { get; init; }
    public int item_countMin { get; init; }
    public int item_countMax { get; init; }
    public EItemSendingType item_sendingType { get; init; }

    public ItemIdsData(string? text)
    {
        var parts = (text ?? "").Split(':');
        if (parts.Length < 3)
            return;
        var type = parts[0].ToInt();
        if (type == int.MinValue)
            return; // no kind is its opposite
        item_sendingType =
            type > 0 ? EItemSendingType.DIRECT
            : type < 0 ? EItemSendingType.MESSAGE
            : EItemSendingType.UNKNOWN;
        item_type = Math.Abs(type);
        item_subId = parts[1].ToInt();
        if (parts[2].Split('-') is [var least, var most, ..])
            (item_countMin, item_countMax) = (least.ToInt(), most.ToInt());
        else
            item_count = parts[2].ToInt();
    }

    /// <summary>A list separated by commas.</summary>
    public static ItemIdsData[] ParseItemIDs(string text) => [.. text.Split(',').Select(part => new ItemIdsData(part))];

    public string GetItemIds() => $"{item_type}:{item_subId}:{item_count}";

    public string name => NameKey(item_type, item_subId).Locale();
    public string desc => DescKey(item_type, item_subId).Locale();

    /// <summary>An item that lasts for a time instead of being used up.</summary>
    public bool IsUnlimited => ItemRow is { IsUnlimited: true };

    /// <summary>How long such an item lasts; 0 for others.</summary>
    public int Minutes => (ItemRow?.value ?? 0) * item_count;

    /// <summary>The booster or item; none for other goods.</summary>
    public ServerStatics.Item? ItemRow =>
        item_type == (int)EItemType.ITEM ? Statics.Instance.item.GetValueOrDefault(item_subId) : null;

    /// <summary>Whether the two are equally long and match as often as that, in whatever order.</summary>
    public static bool CheckSubItemId(ItemIdsData[]? items, EItemSubType[]? subTypes)
    {
        if (items is null || subTypes is null || items.Length != subTypes.Length)
            return false;
        var matches = items.Sum(item => subTypes.Count(subType => (int)subType == item.item_subId));
        return matches == subTypes.Length;
    }

    public static string NameKey(int type, int subId) =>
        (EItemType)type switch
        {
            EItemType.RUBY or EItemType.COIN or EItemType.HEART => ((EItemType)type).ToString(),
            EItemType.ITEM => GetSubType(subId),
            EItemType.EVENT_GOOD => Enum.GetName((EEventGoodType)subId) ?? Unnamed,
            _ => Unnamed,
        };

    public static string DescKey(int type, int subId) => NameKey(type, subId) + "_DESC";

    /// <summary>Timed items without a name of their own bring it along in their table.</summary>
    public static string GetSubType(int subId)
    {
        if (Enum.GetName((EItemSubType)subId) is { } name)
            return name;
        if (!Statics.Instance.item.TryGetValue(subId, out var item))
            return Unnamed;
        var booster = (EItemSubType)item.infinite_target_id;
        return booster != EItemSubType.UNKNOWN && Enum.IsDefined(booster) ? item.BaseName : Unnamed;
    }

    /// <summary>The block that the item makes on the board.</summary>
    public EBlockType GetBlockTypeFromSubItemId() =>
        (EItemSubType)item_subId switch
        {
            EItemSubType.RANDOM_BLIV => EBlockType.SPECIAL_BLIV_RANDOM,
            EItemSubType.LIGHTNING_BLIV => EBlockType.PASSIVE_LIGHTNING,
            EItemSubType.FIRECRACKER_BLIV => EBlockType.PASSIVE_FIRE_CRACKER,
            EItemSubType.ACTIVE_CIRCLE_BLIV => EBlockType.SPECIAL_BLIV_CIRCLE,
            EItemSubType.ACTIVE_STRIPE_BLIV => RandomHelper.Half()
                ? EBlockType.SPECIAL_BLIV_STRIPE_V
                : EBlockType.SPECIAL_BLIV_STRIPE_H,
            EItemSubType.ACTIVE_STRIPE_BLIV_VERTICAL => EBlockType.SPECIAL_BLIV_STRIPE_V,
            EItemSubType.ACTIVE_STRIPE_BLIV_HORIZONTAL => EBlockType.SPECIAL_BLIV_STRIPE_H,
            _ => EBlockType.NORMAL,
        };
}

public static class ItemIdsDataExtension
{
    /// <summary>An amount of these goods as it is shown: all kinds count in ones.</summary>
    public static int FromInt(this EItemType type, int value) => value;
}
