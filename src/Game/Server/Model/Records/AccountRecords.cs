using Zemvora2;

namespace ServerDatas;

/// <summary>The player's account.</summary>
public sealed class UserInfo : Record
{
    public string platform_id { get; set; } = ""; // a guest's is made by the server
    public string id { get; set; } = "";
    public string device_id { get; set; } = "";
    public string status { get; set; } = "";
    public string created { get; set; } = ""; // "yyyy-MM-dd HH:mm:ss"
    public string updated { get; set; } = ""; // "yyyy-MM-dd HH:mm:ss"
    public string player_id { get; set; } = "";

    /// <summary>A state of the account. A deletion that was asked for can still be taken back.</summary>
    public const string STATUS_NORMAL = "1",
        STATUS_DELETION = "6",
        STATUS_BANNED = "9";
}

/// <summary>The player's money, hearts and counters.</summary>
public sealed class UserAttr : Record
{
    public long coin { get; set; }
    public long cash { get; set; } // rubies
    public long heart { get; set; }
    public double heart_last_changed { get; set; } // unix milliseconds; 0: they don't recharge
    public string level { get; set; } = "";
    public string exp { get; set; } = "";
    public string win { get; set; } = "";
    public string lose { get; set; } = "";
    public int tie { get; set; }
    public string pay_count { get; set; } = "";
    public string pay_total { get; set; } = "";
    public string last_paid { get; set; } = ""; // unix milliseconds
    public string updated { get; set; } = "";
    public long star { get; set; }
    public string tz { get; set; } = "";

    public DateTime HeartLastChangedDate =>
        TimeManager.GetTimeFromUnixTimeStamp(heart_last_changed, isMilliSeconds: true).AddHours(KZMCommon.timeZone);
    public bool IsHeartFull => heart >= IslandStageAllClearAssistant.GetHeartMaxCount();

    /// <summary>Rubies, coins or hearts.</summary>
    public long GetMoney(EItemType kind)
    {
        switch (kind)
        {
            case EItemType.RUBY:
                return cash;
            case EItemType.COIN:
                return coin;
            case EItemType.HEART:
                return heart;
            default:
                Log.Warning("[UserAttr.GetMoney] Invalid MoneyType. You can use to CASH or COIN or HEART only");
                return 0;
        }
    }
}

/// <summary>Settings and counters that the server keeps for a player.</summary>
public sealed class UserData : Record
{
    public string sess_tm { get; set; } = ""; // unix seconds
    public string msg_blocked { get; set; } = "";
    public string gift_bogo_cv { get; set; } = "";
    public string bogo_cv { get; set; } = "";
    public string attend_type { get; set; } = "";
    public string invite_count { get; set; } = "";
    public string push_disabled { get; set; } = "";

    public DateTime SessionTimeUTC => TimeManager.GetTimeFromUnixTimeStamp(sess_tm, isMilliSeconds: false);
    public bool IsPushDisabled => push_disabled == "1";
    public bool IsMessageBlocked => msg_blocked == "1";
}

/// <summary>What others see of a player.</summary>
public sealed class UserProfile : Record
{
    public string name { get; set; } = "";
    public string my_word { get; set; } = ""; // a greeting
    public string img_url { get; set; } = "";
    public string img_url_ex { get; set; } = "";
    public string img_visible { get; set; } = ""; // "1": friends see the picture
    public string changed_cnt { get; set; } = "";
    public int gender { get; set; }
    public string etc { get; set; } = "";
    public string flag { get; set; } = "";
    public string age { get; set; } = "";
    public string birthday { get; set; } = ""; // "yyyyMMdd"
    public string age_updated { get; set; } = ""; // "yyyy-MM-dd HH:mm:ss"
    public string id { get; set; } = "";
    public string updated { get; set; } = ""; // "yyyy-MM-dd HH:mm:ss"
}

/// <summary>A value that the game keeps on the server under a name of its own.</summary>
public sealed class UserFlag : Record
{
    public string key { get; set; } = "";
    public string value { get; set; } = "";
    public string updated { get; set; } = ""; // unix seconds
}

/// <summary>How the server ranks the player for adverts; 0 is no tier.</summary>
public sealed class TierInfo : Record
{
    public string last_updated { get; set; } = "";
    public int tier { get; set; }
}

/// <summary>What was agreed to on a device.</summary>
public sealed class AgreePerDevice : Record
{
    public string device_id { get; set; } = "";
    public string access_right_tm { get; set; } = "";
    public string created { get; set; } = "";
}

/// <summary>What a player agreed to.</summary>
public sealed class AgreePerUser : Record
{
    public string id { get; set; } = "";
    public string personal_info_tm { get; set; } = "";
    public string terms_of_use_tm { get; set; } = "";
    public string updated { get; set; } = "";
}

/// <summary>An account on another platform that belongs to the player.</summary>
public sealed class UserPlatform : Record
{
    public string user_id { get; set; } = "";
    public string platform { get; set; } = "";
    public string platform_id { get; set; } = "";
}

/// <summary>Where the account comes from.</summary>
public sealed class PlatformType : Record
{
    public string code { get; set; } = "";
}

/// <summary>The account as the platform service knows it.</summary>
public sealed class ServerPlatformInfo : Record
{
    public string server_pid { get; set; } = "";
    public bool new_user { get; set; }
    public string country { get; set; } = "";
    public string status { get; set; } = "";
}

/// <summary>An account of the platform service.</summary>
public sealed class VyqPlatform : Record
{
    public string id { get; set; } = "";
    public string platform { get; set; } = "";
    public string status { get; set; } = "";
    public string platform_id { get; set; } = "";
    public string server_pid { get; set; } = "";
    public string old_server_pid { get; set; } = "";
    public string country { get; set; } = "";
    public string created { get; set; } = "";
    public string updated { get; set; } = "";
}

/// <summary>An account that was found for the player.</summary>
public sealed class ExistUser : Record
{
    public string platform_id { get; set; } = "";
    public string id { get; set; } = "";
    public string device_id { get; set; } = "";
    public string status { get; set; } = "";
    public string created { get; set; } = "";
}

/// <summary>What a found account holds.</summary>
public sealed class ExistAttr : Record
{
    public string coin { get; set; } = "";
    public string heart { get; set; } = "";
    public string heart_last_changed { get; set; } = "";
    public string level { get; set; } = "";
    public string exp { get; set; } = "";
    public string win { get; set; } = "";
    public string lose { get; set; } = "";
    public string tie { get; set; } = "";
    public string play_count { get; set; } = "";
    public string pay_total { get; set; } = "";
    public string last_paid { get; set; } = "";
    public string updated { get; set; } = "";
    public string cash { get; set; } = "";
}

/// <summary>How far a found account has come.</summary>
public sealed class ExistStage : Record
{
    public string current_stage { get; set; } = "";
    public string current_episode { get; set; } = "";
}

/// <summary>An item of a found account.</summary>
public sealed class ExistItem : Record
{
    public string count { get; set; } = "";
    public string item_id { get; set; } = "";
}

/// <summary>The answer to a deletion.</summary>
public sealed class PlayerRemoveResp : Record
{
    public string success { get; set; } = "";
    public string http_code { get; set; } = "";
}
