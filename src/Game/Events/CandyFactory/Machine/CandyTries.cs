using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>The changes of a batch, or the repacks of a box: how many were made, and what the next one costs.</summary>
/// <param name="Stored">The server's count, to which a try by advert adds <see cref="ADS_VALUE"/>.</param>
public readonly record struct CandyTries(int Stored, string PriceList)
{
    public const int ADS_VALUE = 10;

    public bool IsAdsWatched => Stored >= ADS_VALUE;

    /// <summary>Without the try by advert.</summary>
    public int Count => IsAdsWatched ? Stored - ADS_VALUE : Stored;

    /// <summary>In rubies; none when the list is used up.</summary>
    public int? NextPrice
    {
        get
        {
            var prices = PriceList.IsNullOrEmpty() ? [] : ItemIdsData.ParseItemIDs(PriceList);
            return (uint)Count < prices.Length ? prices[Count].item_count : null;
        }
    }
}
