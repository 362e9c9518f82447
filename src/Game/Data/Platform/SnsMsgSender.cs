/*
 * Takes requests for messages to friends, answers at once those that can't or needn't go out, and
 * queues the rest for the platform. SendNext looks at the head of the queue, checks its cool time,
 * notes the send and hands it to Sns.Instance, while isWaiting keeps a second send from starting.
 * The platform's answer or the time-out ends in OnSnsCallback, which removes the head, tells the
 * caller and calls SendNext again. The static queue, history and flag are shared by all senders
 * and emptied on App.Resetting.
 */
using KZMFramework;
using ServerDatas;
using static ServerDatas.Friend;

namespace Zemvora2;

/// <summary>The messages that the game sends over the platform; the numbers are those of the platform's templates.</summary>
public enum EYelkoMsgType
{
    HEART_SEND_MESSAGE = 722,
    HEART_REQUEST_MESSAGE = 728,
    INVITE_FRIEND = 729,
    SEND_SLEEP_USER_AWAKE = 1969,
    SEND_DEEP_SLEEP_USER_AWAKE = 1970,
    INVITE_FRIEND_AWAKE = 3611,
}

/// <summary>Sends messages to friends, one after the other. Nobody gets the same again before its cool time is over, and nobody is woken at night.</summary>
public static class SnsMsgSender
{
    public delegate void Callback(bool isSuccess, string platformId);

    sealed record MsgSendData(
        Callback? callback,
        EYelkoMsgType msgType,
        string platformId,
        Dictionary<string, string>? metaInfo
    );

    public const string META_INFO_SENDER_NAME = "sendername";
    public const string META_INFO_LEVEL = "level";

    const double TimeOutSeconds = 3;
    const int SmallestKey = 10_000_000;

    /// <summary>The head is the message that the platform has in hand.</summary>
    static readonly Queue<MsgSendData> s_sendQueue = [];

    /// <summary>Who has got which kind of message in this run, and when, in local server time. A refusal is forgotten.</summary>
    static readonly Dictionary<(EYelkoMsgType, string), DateTime> s_sendHistroy = [];
    static bool isWaiting;

    static SnsMsgSender() =>
        App.Resetting += static () =>
        {
            s_sendQueue.Clear();
            s_sendHistroy.Clear();
            isWaiting = false;
        };

    public static void SendHeart(Callback? callback, string platformId) =>
        SendToPlayer(callback, EYelkoMsgType.HEART_SEND_MESSAGE, platformId);

    public static void RequestHeart(Callback? callback, string platformId) =>
        SendToPlayer(callback, EYelkoMsgType.HEART_REQUEST_MESSAGE, platformId);

    public static void InviteFriend(Callback? callback, string platformId) =>
        SendLinkMessage(callback, EYelkoMsgType.INVITE_FRIEND, platformId);

    public static void InviteFriendAwake(Callback? callback, string platformId) =>
        SendLinkMessage(callback, EYelkoMsgType.INVITE_FRIEND_AWAKE, platformId);

    public static void SendSleepUserAwake(Callback? callback, string platformId) =>
        SendLinkMessage(callback, EYelkoMsgType.SEND_SLEEP_USER_AWAKE, platformId);

    public static void SendDeepSleepUserAwake(Callback? callback, string platformId) =>
        SendLinkMessage(callback, EYelkoMsgType.SEND_DEEP_SLEEP_USER_AWAKE, platformId);

    /// <summary>What the night holds back counts as sent.</summary>
    public static void SendLinkMessage(
        Callback? callback,
        EYelkoMsgType type,
        string platformId,
        Dictionary<string, string>? metaInfo = null
    )
    {
        // The order decides what the caller hears: offline gives false without an alert, a block
        // gives false with one, and the night gives true though nothing is queued. A friend whom
        // the platform doesn't know isn't held back here.
        if (!NetworkHelper.IsOnline)
            callback?.Invoke(false, platformId);
        else if (Sns.Instance?.GetFriend(platformId) is { messageBlocked: true })
            RefuseBlocked(callback, platformId);
        else if (IsNight())
            callback?.Invoke(true, platformId);
        else
        {
            s_sendQueue.Enqueue(new(callback, type, platformId, metaInfo));
            SendNext();
        }
    }

    public static void ShowAlert() => SimplePopup.Alert<SystemPopupManager>("", "E_YELKO_MSG_BLOCKED");

    public static bool IsBlockedMsg(UserData? userData) => userData?.IsMessageBlocked == true;

    public static int GetUniqueKey() => SmallestKey + Rand.Looks.Range(0, SmallestKey);

    /// <summary>The platform takes a picture as a file, which is made once. Empty when the game has no picture for the message.</summary>
    public static string GetMsgImagePathimagePath(EYelkoMsgType type)
    {
        var path = SnsFiles.PathOf($"yelko_message_{TemplateId(type)}.png");
        if (FileHelper.Exists(path))
            return path;
        if (Assets.FindSprite($"Yelko_message_{TemplateId(type)}") is not { } picture)
            return "";
        return FileHelper.WriteAllBytes(path, PixelTexture.Of(picture).EncodeToPng()) ? path : "";
    }

    /// <summary>Those who play can also block messages within the game.</summary>
    static void SendToPlayer(Callback? callback, EYelkoMsgType type, string platformId)
    {
        // A player missing from friend_set has no UserData and counts as not blocked; the
        // platform's own block is checked afterwards in SendLinkMessage.
        if (IsBlockedMsg(ServerModel.Instance.friend_set.GetValueOrDefault(platformId)?.UserData))
            RefuseBlocked(callback, platformId);
        else
            SendLinkMessage(callback, type, platformId);
    }

    static void RefuseBlocked(Callback? callback, string platformId)
    {
        ShowAlert();
        callback?.Invoke(false, platformId);
    }

    static void SendNext()
    {
        if (isWaiting || !s_sendQueue.TryPeek(out var message))
            return;
        var imagePath = GetMsgImagePathimagePath(message.msgType);
        if (HasJustGot(message))
        {
            OnSnsCallback(message, false);
            return;
        }
        // The send is noted before the answer is known; if it fails, OnSnsCallback takes the entry
        // out again, so that the friend can be tried anew without waiting.
        s_sendHistroy[(message.msgType, message.platformId)] = TimeManager.localServerTime;
        if (KzmBuildSettings.IsDev)
        {
            Log.Error("[SnsMsgSender] A development build sends no messages; this one counts as sent");
            OnSnsCallback(message, true);
            return;
        }

        isWaiting = true;
        // An answer doesn't cancel the time-out; OnSnsCallback ignores whichever comes second. The
        // time-out also ends the message when Sns.Instance is null or an alert of CheckError
        // doesn't call back, which frees the queue for the next one.
        DelayedCall.Do(TimeOutSeconds, () => OnSnsCallback(message, false));
        var templateId = TemplateId(message.msgType);
        Sns.Instance?.SendLinkMessage(
            isSuccess => OnSnsCallback(message, isSuccess),
            templateId,
            message.platformId,
            imagePath,
            $"senderId={ServerModel.Instance.user_id}&msgType={templateId}",
            message.metaInfo
        );
    }

    /// <summary>
    /// Type and friend form the key together, so a heart sent to A doesn't hold back a heart
    /// request to A. At exactly sentAt plus the cool time the message may go again.
    /// </summary>
    static bool HasJustGot(MsgSendData message) =>
        s_sendHistroy.TryGetValue((message.msgType, message.platformId), out var sentAt)
        && TimeManager.localServerTime < sentAt + CooldownOf(StyleOf(message.msgType));

    static ELastRequestTimeStyle StyleOf(EYelkoMsgType type) =>
        type switch
        {
            EYelkoMsgType.HEART_SEND_MESSAGE => ELastRequestTimeStyle.SendHeart,
            EYelkoMsgType.HEART_REQUEST_MESSAGE => ELastRequestTimeStyle.RequestHeart,
            EYelkoMsgType.SEND_SLEEP_USER_AWAKE => ELastRequestTimeStyle.SendWakeUp,
            EYelkoMsgType.SEND_DEEP_SLEEP_USER_AWAKE => ELastRequestTimeStyle.SendDeepWakeUp,
            _ => ELastRequestTimeStyle.SendInvite,
        };

    /// <summary>Of the platform's answer and the time-out only the first counts.</summary>
    static void OnSnsCallback(MsgSendData message, bool isSuccess)
    {
        // MsgSendData is a record, so == would also match an equal message queued later; only the
        // reference tells them apart. A late answer, or one after a reset, finds another head or
        // none and is dropped.
        if (!s_sendQueue.TryPeek(out var head) || !ReferenceEquals(head, message))
            return;
        // Flag and queue are settled before the callback runs, since it may send another message.
        // That one can then start at once, and the SendNext below finds isWaiting set and returns.
        isWaiting = false;
        s_sendQueue.Dequeue();
        if (!isSuccess)
            s_sendHistroy.Remove((message.msgType, message.platformId));
        message.callback?.Invoke(isSuccess, message.platformId);
        SendNext();
    }

    /// <summary>
    /// The format "D" writes the number and not the name: HEART_SEND_MESSAGE gives 722, and so the
    /// picture file yelko_message_722.png.
    /// </summary>
    static string TemplateId(EYelkoMsgType type) => type.ToString("D");

    static bool IsNight()
    {
        var settings = Statics.Instance.systems;
        if (settings.Get("yelko_msg_night_block_enable", 0) < 1)
            return false;
        var start = TimeOf("yelko_msg_night_block_start_time", "1970-01-01 00:00:00");
        var end = TimeOf("yelko_msg_night_block_end_time", "1970-01-01 08:00:00");
        var now = TimeManager.localServerTime.TimeOfDay;
        // Both ends are excluded: with 00:00 to 08:00, 03:00 is night and 08:00 is not. With 22:00
        // to 06:00 the start is the later one, so the span crosses midnight: 23:00 and 05:00
        // match, 12:00 doesn't. Equal times give no night.
        return start <= end ? start < now && now < end : start < now || now < end;

        TimeSpan TimeOf(string key, string usual) => TimeManager.GetParseDate(settings.Get(key, usual)).TimeOfDay;
    }
}
