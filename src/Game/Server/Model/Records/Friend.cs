using System.Text.Json.Serialization;
using Zemvora2;

namespace ServerDatas;

/// <summary>A friend on the platform, as the game server knows them.</summary>
public sealed class Friend : KzmServerModelDataBase
{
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
        Dirty = -1,
        SendInvite,
        SendHeart,
        SendWakeUp,
        SendDeepWakeUp,
        RequestHeart,
    }

    const double UsualCooldown = 30 * 24 * 60 * 60,
        UsualSleepMinutes = 15 * 24 * 60;

    /// <summary>By style: the member with the time of the last request, and the system value with the wait in seconds.</summary>
    static readonly (string TimeKey, string CooldownKey)[] Requests =
    [
        ("invite_send_tm", "invite_request_interval"),
        ("heart_send_tm", "heart_send_interval"),
        ("sleep_user_send_tm", "sleep_user_send_interval"),
        ("deep_sleep_user_send_tm", "deep_sleep_user_interval"),
        ("heart_request_tm", "heart_request_interval"),
    ];

    readonly DateTime[] _lastRequestTimes = [.. Requests.Select(_ => KZMCommon.Time1970)];

    public string user_id { get; set => Set(ref field, value); } = ""; // empty: does not play yet
    public string inv_cv { get; set => Set(ref field, value); } = "";
    public string invite_cnt { get; set => Set(ref field, value); } = "";
    public string user_data { get; set => Set(ref field, value); } = ""; // an object, which UserData holds
    public string player_id { get; set => Set(ref field, value); } = "";

    public UserData? UserData { get; set; }

    [JsonIgnore]
    public int friendship_point { get; set; }

    public DateTime invite_send_tm => GetLastRequestTime(ELastRequestTimeStyle.SendInvite);
    public DateTime heart_send_tm => GetLastRequestTime(ELastRequestTimeStyle.SendHeart);
    public DateTime sleep_user_send_tm => GetLastRequestTime(ELastRequestTimeStyle.SendWakeUp);
    public DateTime deep_sleep_user_send_tm => GetLastRequestTime(ELastRequestTimeStyle.SendDeepWakeUp);
    public DateTime heart_request_tm => GetLastRequestTime(ELastRequestTimeStyle.RequestHeart);

    public bool IsSleepUser => IsAwayFor("sleep_user_interval");
    public bool IsDeepSleepUser => IsAwayFor("deep_sleep_user_interval");

    public EFriendStatus Status
    {
        get
        {
            if (user_id.IsNullOrEmpty())
                return CheckAvailableRequestTime(ELastRequestTimeStyle.SendInvite)
                    ? EFriendStatus.INVITE
                    : EFriendStatus.INVITE_SENDED;
            if (IsDeepSleepUser)
                return EFriendStatus.DEEP_SLEEP;
            return IsSleepUser ? EFriendStatus.SLEEP : EFriendStatus.NORMAL;
        }
    }

    /// <summary>They want no messages from the platform.</summary>
    public bool IsDeny => !player_id.IsNullOrEmpty() && Sns.Instance?.GetFriend(player_id) is { messageBlocked: true };

    /// <summary>In local server time; now for what is no style.</summary>
    public DateTime GetLastRequestTime(ELastRequestTimeStyle style) =>
        IsStyle(style) ? _lastRequestTimes[(int)style] : TimeManager.localServerTime;

    public DateTime GetEndAtLastRequestCooltime(ELastRequestTimeStyle style)
    {
        if (!IsStyle(style))
            return TimeManager.localServerTime;
        return GetLastRequestTime(style) + CooldownOf(style);
    }

    public static TimeSpan CooldownOf(ELastRequestTimeStyle style) =>
        TimeSpan.FromSeconds(Statics.Instance.systems.Get(Requests[(int)style].CooldownKey, UsualCooldown));

    public bool CheckAvailableRequestTime(ELastRequestTimeStyle style) =>
        IsStyle(style) && GetEndAtLastRequestCooltime(style) < TimeManager.localServerTime;

    public void SetLastRequestTimeToNow(ELastRequestTimeStyle style)
    {
        if (IsStyle(style))
            _lastRequestTimes[(int)style] = TimeManager.localServerTime;
    }

    /// <summary>Holds a time only for what was ever asked.</summary>
    public override JsonNode EncodeAsJson()
    {
        var node = base.EncodeAsJson();
        foreach (var (request, time) in Requests.Zip(_lastRequestTimes))
            if (time != KZMCommon.Time1970)
                node[request.TimeKey] = ToStamp(time);
        if (UserData is not null)
            node[nameof(user_data)] = UserData.EncodeAsJson();
        return node;
    }

    protected override void ReadExtras(JsonNode node)
    {
        // A friend without data is written with a null here, and must not come back as one who has slept since 1970.
        if (node[nameof(user_data)] is { IsObject: true } data)
        {
            UserData = new();
            UserData.DecodeFromJson(data);
        }
        foreach (var (style, request) in Requests.Index())
            if (node.TryGet(request.TimeKey, out var stamp))
                _lastRequestTimes[style] = ToLocalDate(stamp.AsDouble);
    }

    static bool IsStyle(ELastRequestTimeStyle style) => (uint)style < Requests.Length;

    bool IsAwayFor(string minutesKey) =>
        UserData is { } data
        && (TimeManager.GetUtcNow() - data.SessionTimeUTC).TotalMinutes
            > Statics.Instance.systems.Get(minutesKey, UsualSleepMinutes);
}
