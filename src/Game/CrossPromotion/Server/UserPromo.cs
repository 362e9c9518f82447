namespace CrossPromotion.Server;

/// <summary>How far a player has come with one promotion. Only the service changes its status.</summary>
public sealed class UserPromo
{
    public string id = "";
    public string platform_id = "";
    public int promo_id;
    public string val = "";
    public int type;
    public int status;
    public string dest_app_result = "";
    public string expired = "";
    public string created = "";
    public string modified = "";
    public int added;

    public string Id => id;
    public string PlatformId => platform_id;
    public int PromoId => promo_id;
    public string DestAppResult => dest_app_result;
    public string Expired => expired;
    public string Created => created;
    public string Modified => modified;
    public int Added => added;
    public RequestType RequestType { get; private set; }
    public Status Status { get; private set; }

    /// <summary>The client has changed the value since the service sent the record.</summary>
    public bool ValueChanged { get; private set; }
    public int Value => Util.IntValue(val);
    public bool ShowedWasRewarded => val == $"{Manager.SHOWED_WAS_REWARDED_VALUE}";

    /// <summary>It counts for no recommendation.</summary>
    public bool IsPreventDuplicationPromo => added == 1;
    public string Description => Manager.GetXpromo(promo_id)?.desc ?? "";

    public void PostDecode()
    {
        RequestType = Enum.IsDefined((RequestType)type) ? (RequestType)type : RequestType.None;
        Status = Enum.IsDefined((Status)status) ? (Status)status : Status.none;
    }

    public bool EqualsStatus(Status other) => status == (int)other;

    public void SetValue(int value) => (val, ValueChanged) = ($"{value}", true);

    /// <summary>now: the service's local time. An unreadable end counts as passed.</summary>
    public bool IsExpired(DateTime now)
    {
        if (Manager.IsIPhone || Util.IsNullOrEmpty(expired))
            return false;
        return now < Util.DateValue(created) || now > (Util.DateValue(expired) ?? DateTime.MinValue);
    }
}
