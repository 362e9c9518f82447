/*
 * Keeps the server's settings for a player as texts and offers the session time as a date and two
 * switches as booleans. Gamefriend holds one for each friend.
 */
using Zemvora2;

namespace ServerDatas;

/// <summary>Settings and counters that the server keeps for a player.</summary>
public sealed class UserData : KzmServerModelDataBase
{
    public string sess_tm { get; set => Set(ref field, value); } = ""; // unix seconds
    public string msg_blocked { get; set => Set(ref field, value); } = "";
    public string gift_bogo_cv { get; set => Set(ref field, value); } = "";
    public string bogo_cv { get; set => Set(ref field, value); } = "";
    public string attend_type { get; set => Set(ref field, value); } = "";
    public string invite_count { get; set => Set(ref field, value); } = "";
    public string push_disabled { get; set => Set(ref field, value); } = "";

    /// <summary>The last visit to the game.</summary>
    public DateTime SessionTimeUTC
    {
        // Seconds here, while the times in UserAttr and Message are in milliseconds.
        get => TimeManager.GetTimeFromUnixTimeStamp(sess_tm, isMilliSeconds: false);
        set => Quietly(() => sess_tm = ToSecondsText(value));
    }

    /// <summary>
    /// Just "1" turns a switch on; an empty text, "0" or "true" reads as off.
    /// </summary>
    public bool IsPushDisabled => push_disabled == "1";
    public bool IsMessageBlocked => msg_blocked == "1";
}
