using ServerStatics;
using Message = Zemvora2.ClientDatas.Message;

namespace Zemvora2;

/// <summary>The parcel that a message names as "present id:kind", with the message's text about it.</summary>
public sealed record GiftPackage(string Name, string Desc, int Rubies, ItemIdsData[] Items)
{
    const string KindWithMoreRubies = "4";

    /// <summary>None when the message names no known parcel.</summary>
    public static GiftPackage? Of(Message? message)
    {
        if (message?.SubInfo.Split(':') is not [var presentId, var kind, ..])
            return null;
        if (
            Statics.Instance.present_old.Values.LastOrDefault(row => row.present_id == presentId.ToInt())
            is not { } found
        )
            return null;
        var name = found.name.Locale();
        var rubies = found.cash + (kind == KindWithMoreRubies ? found.additional_count : 0);
        return new(name, message.Desc.Replace("[pack_name]", name), rubies, ItemIdsData.ParseItemIDs(found.item_ids));
    }
}
