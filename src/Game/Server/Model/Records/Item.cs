using Zemvora2;

namespace ServerDatas;

/// <summary>An item that the player owns.</summary>
public sealed class Item : KzmServerModelDataBase
{
    public long count { get; set => Set(ref field, value); }
    public int item_id { get; set => Set(ref field, value); }
    public double expire_at { get; set => Set(ref field, value); } // unix milliseconds; 0: it is used up one by one

    public string Name => ItemIdsData.NameKey((int)EItemType.ITEM, item_id).Locale();
    public string Desc => ItemIdsData.DescKey((int)EItemType.ITEM, item_id).Locale();

    /// <summary>It lasts until a time instead of being used up.</summary>
    public bool IsUnlimited => expire_at != 0;
    public DateTime ExpiredAt => TimeManager.GetTimeFromUnixTimeStamp(expire_at, isMilliSeconds: true);
}
