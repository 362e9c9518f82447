namespace ServerDatas;

/// <summary>The player's account.</summary>
public sealed class UserInfo : KzmServerModelDataBase
{
    public string platform_id { get; set => Set(ref field, value); } = ""; // a guest's is made by the server
    public string id { get; set => Set(ref field, value); } = "";
    public string device_id { get; set => Set(ref field, value); } = "";
    public string status { get; set => Set(ref field, value); } = "";
    public string created { get; set => Set(ref field, value); } = ""; // "yyyy-MM-dd HH:mm:ss"
    public string updated { get; set => Set(ref field, value); } = ""; // "yyyy-MM-dd HH:mm:ss"
    public string player_id { get; set => Set(ref field, value); } = "";

    /// <summary>A state of the account. A deletion that was asked for can still be taken back.</summary>
    public const string STATUS_NORMAL = "1",
        STATUS_DELETION = "6",
        STATUS_BANNED = "9";
}

/// <summary>A value that the game keeps on the server under a name of its own.</summary>
public sealed class UserFlag : KzmServerModelDataBase
{
    public string key { get; set => Set(ref field, value); } = "";
    public string value { get; set => Set(ref field, value); } = "";
    public string updated { get; set => Set(ref field, value); } = ""; // unix seconds
}

/// <summary>How the server ranks the player for adverts; 0 is no tier.</summary>
public sealed class TierInfo : KzmServerModelDataBase
{
    public string last_updated { get; set => Set(ref field, value); } = "";
    public int tier { get; set => Set(ref field, value); }
}

/// <summary>What was agreed to on a device.</summary>
public sealed class AgreePerDevice : KzmServerModelDataBase
{
    public string device_id { get; set => Set(ref field, value); } = "";
    public string access_right_tm { get; set => Set(ref field, value); } = "";
    public string created { get; set => Set(ref field, value); } = "";
}

/// <summary>What a player agreed to.</summary>
public sealed class AgreePerUser : KzmServerModelDataBase
{
    public string id { get; set => Set(ref field, value); } = "";
    public string personal_info_tm { get; set => Set(ref field, value); } = "";
    public string terms_of_use_tm { get; set => Set(ref field, value); } = "";
    public string updated { get; set => Set(ref field, value); } = "";
}

/// <summary>An account on another platform that belongs to the player.</summary>
public sealed class UserPlatform : KzmServerModelDataBase
{
    public string user_id { get; set => Set(ref field, value); } = "";
    public string platform { get; set => Set(ref field, value); } = "";
    public string platform_id { get; set => Set(ref field, value); } = "";
}

/// <summary>Where the account comes from.</summary>
public sealed class PlatformType : KzmServerModelDataBase
{
    public string code { get; set => Set(ref field, value); } = "";
}

/// <summary>The account as the platform service knows it.</summary>
public sealed class ServerPlatformInfo : KzmServerModelDataBase
{
    public string server_pid { get; set => Set(ref field, value); } = "";
    public bool new_user { get; set => Set(ref field, value); }
    public string country { get; set => Set(ref field, value); } = "";
    public string status { get; set => Set(ref field, value); } = "";
}

/// <summary>An account of the platform service.</summary>
public sealed class VyqPlatform : KzmServerModelDataBase
{
    public string id { get; set => Set(ref field, value); } = "";
    public string platform { get; set => Set(ref field, value); } = "";
    public string status { get; set => Set(ref field, value); } = "";
    public string platform_id { get; set => Set(ref field, value); } = "";
    public string server_pid { get; set => Set(ref field, value); } = "";
    public string old_server_pid { get; set => Set(ref field, value); } = "";
    public string country { get; set => Set(ref field, value); } = "";
    public string created { get; set => Set(ref field, value); } = "";
    public string updated { get; set => Set(ref field, value); } = "";
}

/// <summary>An account that was found for the player.</summary>
public sealed class ExistUser : KzmServerModelDataBase
{
    public string platform_id { get; set => Set(ref field, value); } = "";
    public string id { get; set => Set(ref field, value); } = "";
    public string device_id { get; set => Set(ref field, value); } = "";
    public string status { get; set => Set(ref field, value); } = "";
    public string created { get; set => Set(ref field, value); } = "";
}

/// <summary>What a found account holds.</summary>
public sealed class ExistAttr : KzmServerModelDataBase
{
    public string coin { get; set => Set(ref field, value); } = "";
    public string heart { get; set => Set(ref field, value); } = "";
    public string heart_last_changed { get; set => Set(ref field, value); } = "";
    public string level { get; set => Set(ref field, value); } = "";
    public string exp { get; set => Set(ref field, value); } = "";
    public string win { get; set => Set(ref field, value); } = "";
    public string lose { get; set => Set(ref field, value); } = "";
    public string tie { get; set => Set(ref field, value); } = "";
    public string play_count { get; set => Set(ref field, value); } = "";
    public string pay_total { get; set => Set(ref field, value); } = "";
    public string last_paid { get; set => Set(ref field, value); } = "";
    public string updated { get; set => Set(ref field, value); } = "";
    public string cash { get; set => Set(ref field, value); } = "";
}

/// <summary>How far a found account has come.</summary>
public sealed class ExistStage : KzmServerModelDataBase
{
    public string current_stage { get; set => Set(ref field, value); } = "";
    public string current_episode { get; set => Set(ref field, value); } = "";
}

/// <summary>An item of a found account.</summary>
public sealed class ExistItem : KzmServerModelDataBase
{
    public string count { get; set => Set(ref field, value); } = "";
    public string item_id { get; set => Set(ref field, value); } = "";
}

/// <summary>The answer to a deletion.</summary>
public sealed class PlayerRemoveResp : KzmServerModelDataBase
{
    public string success { get; set => Set(ref field, value); } = "";
    public string http_code { get; set => Set(ref field, value); } = "";
}
