using System.Text.Json.Serialization;
using Zemvora2;

namespace ServerStatics;

/// <summary>A booster, an item for use in play, or a timed form of one. The id is its sub id.</summary>
public sealed class Item : Row
{
    public int category { get; init; }
    public int type { get; init; }
    public int sub_id { get; init; }
    public int infinite_target_id { get; init; } // the booster whose timed form this is
    public int value { get; init; } // minutes; above 0 it is a timed item
    public int grade { get; init; }

    [JsonPropertyName("name")]
    public string BaseName { get; init; } = "";

    public string name => ItemIdsData.NameKey((int)EItemType.ITEM, id).Locale();
    public string desc => ItemIdsData.DescKey((int)EItemType.ITEM, id).Locale();
    public bool IsUnlimited => value > 0;

    /// <summary>0 for an unknown item.</summary>
    public static int GetGrade(int id) => Statics.Instance.item.TryGetValue(id, out var item) ? item.grade : 0;

    /// <summary>The timed form of a booster; 0 when it has none.</summary>
    public static int ToInfiniteSubType(int subId) =>
        (int)(
            (EItemSubType)subId switch
            {
                EItemSubType.ADD_3TURNS => EItemSubType.INFINITE_ADD_3TURNS,
                EItemSubType.RANDOM_BLIV => EItemSubType.INFINITE_RANDOM_BLIV,
                EItemSubType.CALLING_STRAIGHT_BLIV => EItemSubType.INFINITE_CALLING_STRAIGHT_BLIV,
                EItemSubType.FIRECRACKER_BLIV => EItemSubType.INFINITE_FIRECRACKER_BLIV,
                _ => EItemSubType.UNKNOWN,
            }
        );
}

/// <summary>Goods that are sold together for rubies or coins.</summary>
public sealed class ItemPackage : Row
{
    public string name { get; init; } = "";
    public string image_resource { get; init; } = "";
    public int type { get; init; }
    public int category { get; init; }
    public string item_ids { get; init; } = "";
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
    public EItemType MoneyType => cash >= 1 ? EItemType.RUBY : EItemType.COIN;
    public int PriceValue => cash >= 1 ? cash : coin;

    /// <summary>Others come only with something else.</summary>
    public bool IsForSale => PriceValue > 0 && !IsContinue;

    /// <summary>It is sold to go on in a stage, and its goods go to the board.</summary>
    public bool IsContinue => (ECategory)category is ECategory.GAME_CONTINUE or ECategory.GAME_CONTINUE_SPECIAL;
    public ItemIdsData[] Items
    {
        get => field ??= item_ids.Length == 0 ? [] : ItemIdsData.ParseItemIDs(item_ids);
        private set;
    }

    /// <summary>The same package with the goods that chance has put into it.</summary>
    public ItemPackage With(ItemIdsData[] items)
    {
        var drawn = (ItemPackage)MemberwiseClone();
        drawn.Items = items;
        return drawn;
    }

    /// <summary>Every package that holds the item.</summary>
    public static List<ItemPackage> GetItemPackages(int type, int subId) =>
        [
            .. Statics.Instance.item_package.Values.Where(package =>
                package.Items.Any(item => item.item_type == type && item.item_subId == subId)
            ),
        ];
}

/// <summary>A package in which an item is sold.</summary>
public sealed class ItemShop : Row
{
    public int item_id { get; init; }
    public int item_package_id { get; init; }
}

/// <summary>The boosters that an event strengthens.</summary>
public sealed class ItemPowerUpEvent : Row
{
    public string item_ids { get; init; } = "";

    // How many blocks a strengthened booster makes.
    public const int COUNT_RANDOM_BLIV = 3,
        COUNT_SUMMON_STRIPE_BLIV = 3,
        COUNT_SUPPORT_FRIEND_SPECIAL_BLIV = 4,
        COUNT_FIRECRACKER_BLIV = 2;

    public List<int> ItemIds => field ??= [.. item_ids.Split(',').Select(part => part.ToInt()).Where(id => id > 0)];
}

/// <summary>A good that exists in an event only.</summary>
public sealed class EventItem : Row
{
    public int contest_id { get; init; }
    public string name { get; init; } = "";
}

/// <summary>A prize of the random box.</summary>
public sealed class Randombox : Row
{
    public int item_id { get; init; }
    public int value { get; init; }
}
