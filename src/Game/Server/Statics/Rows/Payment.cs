using KZMFramework;
using Zemvora2;

namespace ServerStatics;

/// <summary>A product for real money in one store. Rows of one product share its standard id.</summary>
public sealed class Payment : Row
{
    public string market { get; init; } = ""; // in lower case
    public string market_item_id { get; init; } = "";
    public int standard_id { get; init; }
    public int type { get; init; }
    public string event_id { get; init; } = ""; // "ge_" and the event's number, or "null"
    public int shop_category { get; init; } // an EShopCategory
    public int tag { get; init; }
    public int item_package_id { get; init; }
    public int count { get; init; } // rubies
    public int count_bonus { get; init; }
    public int price { get; init; } // the price reported
    public int won { get; init; } // the price shown
    public float price_KR { get; init; }
    public float price_US { get; init; }
    public string image { get; init; } = "";

    /// <summary>The price as the shop shows it.</summary>
    public string PriceText => "₩" + won.ToCommaString();

    /// <summary>All that comes with it, the rubies first.</summary>
    public ItemIdsData[] Items =>
        [
            new() { item_type = (int)EItemType.RUBY, item_count = count },
            .. Statics.Instance.item_package.GetValueOrDefault(item_package_id)?.Items ?? [],
        ];
    public bool IsOfThisMarket => market.Equals(KZMCommon.market, StringComparison.OrdinalIgnoreCase);

    /// <summary>The products of a store as it knows them, each once.</summary>
    public static string[] GetProductIdListByMarket(string market) =>
        [
            .. Statics
                .Instance.payment.Values.Where(row => row.market.Equals(market, StringComparison.OrdinalIgnoreCase))
                .Select(row => ConvertToDeployMaretItemId(row.market_item_id))
                .Distinct(),
        ];

    /// <summary>All stores but one keep products of their own for builds that are being tried.</summary>
    public static string ConvertToDeployMaretItemId(string productId)
    {
        var isTried = KzmBuildSettings.IsDev || KzmBuildSettings.IsStage;
        return isTried && KzmPaymentSettings.Market != KzmPaymentSettings.MARKET.GOOGLE
            ? productId + ".dev"
            : productId;
    }
}
