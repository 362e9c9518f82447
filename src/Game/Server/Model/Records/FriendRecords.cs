using Zemvora2;

namespace ServerDatas;

/// <summary>A friend on the platform, as the game server knows them.</summary>
public sealed class Friend : Record
{
    public string user_id { get; set; } = ""; // empty: does not play yet
    public string inv_cv { get; set; } = "";
    public string invite_cnt { get; set; } = "";
    public UserData? user_data { get; set; }
    public string player_id { get; set; } = "";
    public double invite_send_tm { get; set; } // unix milliseconds, as the others
    public double heart_send_tm { get; set; }
    public double sleep_user_send_tm { get; set; }
    public double deep_sleep_user_send_tm { get; set; }
    public double heart_request_tm { get; set; }

    public enum EFriendStatus
    {
        NONE,
        NORMAL,
        SLEEP,
        DEEP_SLEEP,
        INVITE,
        INVITE_SENDED,
    }

    /// <summary>What a friend is asked or sent, each with a wait of its own before the next.</summary>
    public enum ELastRequestTimeStyle
    {
        SendInvite,
        SendHeart,
        SendWakeUp,
        SendDeepWakeUp,
        RequestHeart,
    }

    const double UsualCooldown = 30 * 24 * 60 * 60,
        UsualSleepMinutes = 15 * 24 * 60;

    static readonly (string Cooldown, Func<Friend, double> Get, Action<Friend, double> Set)[] Requests =
    [
        ("invite_request_interval", friend => friend.invite_send_tm, (friend, stamp) => friend.invite_send_tm = stamp),
        ("heart_send_interval", friend => friend.heart_send_tm, (friend, stamp) => friend.heart_send_tm = stamp),
        (
            "sleep_user_send_interval",
            friend => friend.sleep_user_send_tm,
            (friend, stamp) => friend.sleep_user_send_tm = stamp
        ),
        (
            "deep_sleep_user_interval",
            friend => friend.deep_sleep_user_send_tm,
            (friend, stamp) => friend.deep_sleep_user_send_tm = stamp
        ),
        (
            "heart_request_interval",
            friend => friend.heart_request_tm,
            (friend, stamp) => friend.heart_request_tm = stamp
        ),
    ];

    public bool IsSleepUser => IsAwayFor("sleep_user_interval");
    public bool IsDeepSleepUser => IsAwayFor("deep_sleep_user_interval");

    /// <summary>A friend without a user id doesn't play yet.</summary>
    public EFriendStatus Status =>
        user_id.IsNullOrEmpty()
            ? CheckAvailableRequestTime(ELastRequestTimeStyle.SendInvite)
                ? EFriendStatus.INVITE
                : EFriendStatus.INVITE_SENDED
            : IsDeepSleepUser
                ? EFriendStatus.DEEP_SLEEP
                : IsSleepUser
                    ? EFriendStatus.SLEEP
                    : EFriendStatus.NORMAL;

    /// <summary>They want no messages from the platform.</summary>
    public bool IsDeny => !player_id.IsNullOrEmpty() && Sns.Instance?.GetFriend(player_id) is { messageBlocked: true };

    /// <summary>In local server time.</summary>
    public DateTime GetLastRequestTime(ELastRequestTimeStyle style) =>
        TimeManager
            .GetTimeFromUnixTimeStamp(Requests[(int)style].Get(this), isMilliSeconds: true)
            .AddHours(KZMCommon.timeZone);

    public DateTime GetEndAtLastRequestCooltime(ELastRequestTimeStyle style) =>
        GetLastRequestTime(style)
            .AddSeconds(Statics.Instance.systems.Get(Requests[(int)style].Cooldown, UsualCooldown));

    public bool CheckAvailableRequestTime(ELastRequestTimeStyle style) =>
        GetEndAtLastRequestCooltime(style) < TimeManager.localServerTime;

    public void SetLastRequestTimeToNow(ELastRequestTimeStyle style) =>
        Requests[(int)style].Set(this, TimeManager.GetUnixTimeStamp(TimeManager.serverTime));

    bool IsAwayFor(string minutes) =>
        user_data is { } data
        && (TimeManager.GetUtcNow() - data.SessionTimeUTC).TotalMinutes
            > Statics.Instance.systems.Get(minutes, UsualSleepMinutes);
}

/// <summary>A friend within the game.</summary>
public sealed class Gamefriend : Record
{
    public string friend_id { get; set; } = "";
    public UserData? user_data { get; set; }
    public UserProfile? user_profile { get; set; }
}

/// <summary>How far a friend has come in a world.</summary>
public sealed class FriendStage : Record
{
    public string user_id { get; set; } = "";
    public int season { get; set; }

    /// <summary>Within the stages that this program has: friends may play a newer one.</summary>
    public int current_stage
    {
        get => Math.Min(field, StageManager.Instance.GetSeason(season).MaxStageId);
        set;
    }
    public int current_episode { get; set; }
    public int star1_cnt { get; set; }
    public int star2_cnt { get; set; }
    public int star3_cnt { get; set; }
    public int star4_cnt { get; set; }
    public int star5_cnt { get; set; }

    public int StarCount => star1_cnt + 2 * star2_cnt + 3 * star3_cnt + 4 * star4_cnt + 5 * star5_cnt;
}

/// <summary>A player's score on a stage.</summary>
public sealed class FriendScore : Record
{
    public string user_id { get; set; } = "";
    public string score { get; set; } = "";
    public int season { get; set; }
}

/// <summary>The gifts for a player who comes back; without a start there are none.</summary>
public sealed class SleepInfo : Record
{
    public string start { get; set; } = "";
    public string type { get; set; } = "";
    public string updated { get; set; } = ""; // unix seconds
}

/// <summary>The gift for an invitation.</summary>
public sealed class InviteReward : Record
{
    public string id { get; set; } = "";
    public string invite_count { get; set; } = "";
    public string item_ids { get; set; } = "";
}

/// <summary>A gift for invitations that was taken.</summary>
public sealed class InviteRewardId : Record
{
    public int id { get; set; }
}
