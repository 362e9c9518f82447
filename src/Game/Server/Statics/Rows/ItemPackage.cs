using Zemvora2;

namespace ServerStatics;

/// <summary>Goods that are sold together for rubies or coins.</summary>
public sealed class ItemPackage : Row
{
    string _itemIds = "";
    PaymentCategory? _priceType;

    public string name { get; init; } = "";
    public string image_resource { get; init; } = "";
    public int type { get; init; }
    public int category { get; init; }
    public string item_ids
    {
        get => _itemIds;
        init => UpdateItemIds(value);
    }
    public int cash { get; init; } // price in rubies; it counts before coins
    public int coin { get; init; } // price in coins
    public int ori_cash { get; init; }
    public int dc_percent { get; init; }
    public int bonus_percent { get; init; }
    public int available_time { get; init; }
    public int available_count { get; init; }
    public string started { get; init; } = "";
    public string ended { get; init; } = "";

    public enum ECategory
    {
        NONE = 0,
        HEART = 1,
        COIN = 2,
        PASSIVE_ITEMS = 10,
        ACTIVE_ITEMS = 11,
        PREMIUM_PACKAGE = 20,
        DISCOUNT_COUPON = 21,
        FRUGAL_PACKAGE = 22,
        GAME_CONTINUE = 23,
        GAME_CONTINUE_SPECIAL = 24,
    }

    /// <summary>What it is paid with: rubies or coins.</summary>
    public PaymentCategory PriceType
    {
        get => _priceType ?? (cash >= 1 ? PaymentCategory.cash : PaymentCategory.coin);
        set => _priceType = value;
    }
    public int PriceValue => PriceType == PaymentCategory.cash ? cash : coin;

    /// <summary>Others come only with something else.</summary>
    public bool IsForSale => PriceValue > 0 && !IsContinue;

    /// <summary>It is sold to go on in a stage, and its goods go to the board.</summary>
    public bool IsContinue => (ECategory)category is ECategory.GAME_CONTINUE or ECategory.GAME_CONTINUE_SPECIAL;
    public ItemIdsData[] Items { get; set; } = [];

    /// <summary>Gives it other goods at the same price.</summary>
    public void UpdateItemIds(string itemIds)
    {
        _itemIds = itemIds;
        Items = itemIds.IsNullOrEmpty() ? [] : ItemIdsData.ParseItemIDs(itemIds);
    }

    /// <summary>Every package that holds the item.</summary>
    public static List<ItemPackage> GetItemPackages(int type, int subId) =>
        [
            .. Statics.Instance.item_package.Values.Where(package =>
                package.Items.Any(item => item.item_type == type && item.item_subId == subId)
            ),
        ];
}
