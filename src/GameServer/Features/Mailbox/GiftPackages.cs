namespace GameServer;

/// <summary>Parcels of several goods, from the table "present_old".</summary>
static class GiftPackages
{
    const string KindWithMoreRubies = "4";

    /// <summary>A letter names its parcel as "present id:kind". Of two rows with one id the later counts.</summary>
    public static string GoodsOf(Tables tables, string subInfo)
    {
        var parts = subInfo.Split(':');
        var rows = tables["present_old"].Where(row => row.Text("present_id") == parts[0]).ToList();
        if (parts.Length < 2 || rows is not [.., var parcel])
            throw new Refusal(ErrorCode.NothingToClaim, $"\"{subInfo}\" names no parcel");
        var rubies = parcel.Number("cash");
        if (parts[1] == KindWithMoreRubies)
            rubies += parcel.Number("additional_count");
        return $"1:0:{rubies},{parcel.Text("item_ids")}";
    }
}
