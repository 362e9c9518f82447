/*
 * Runs a request to a friend from the first check to the final notice. A table describes each
 * kind: whom it suits, its waiting time, its texts and how it is sent. The Try methods pick a row
 * and hand it to TryRequestAction, which refuses at once or starts Co_Request. That sends the
 * platform message, records the time and friendship point, tells the server and shows the outcome.
 * A refusal reports false to done only when the player closes the alert.
 */
using static ServerDatas.Friend;
using static Zemvora2.KzmVYQAnalytics;

namespace Zemvora2.ClientDatas;

// What friends are asked and sent: first a message on the platform, then a word to the server.
public sealed partial class Friend
{
    /// <summary>
    /// Decides which states a request suits, which server call follows it and whether it may be
    /// logged.
    /// </summary>
    public enum ERequestProcessType
    {
        Default,
        Wakeup,
    }

    /// <summary>A kind of request. The keys of its five texts begin alike.</summary>
    public sealed record RequestHelpData(
        EFriendStatus AvailableStatus,
        ELastRequestTimeStyle CheckRequestStyle,
        EMessageType MessageType,
        ERequestProcessType RequestProcessType,
        string TextPrefix,
        Action<SnsMsgSender.Callback, string> SnsFunctor,
        EventName AnalyticsEventName
    )
    {
        /// <summary>
        /// The prefix "FRIEND_INVITE" gives the key "FRIEND_INVITE_TITLE"; a new kind needs texts
        /// for all five endings.
        /// </summary>
        public string AlertTitle => $"{TextPrefix}_TITLE".Locale();
        public string FailMsg_Status => $"{TextPrefix}_FAIL_STATUS".Locale();
        public string FailMsg_Time => $"{TextPrefix}_FAIL_TIME".Locale();
        public string FailMsg_Receive => $"{TextPrefix}_FAIL_RECEIVE".Locale();
        public string SuccessMsg => $"{TextPrefix}_SUCCESS".Locale();

        /// <summary>Either wake-up call reaches either kind of sleeper.</summary>
        public bool IsFor(EFriendStatus status) =>
            RequestProcessType == ERequestProcessType.Wakeup
                ? status is EFriendStatus.SLEEP or EFriendStatus.DEEP_SLEEP
                : status == AvailableStatus;
    }

    const float ToastSeconds = 2;

    /// <summary>In the order of <see cref="ELastRequestTimeStyle"/>.</summary>
    public static IReadOnlyList<RequestHelpData> RequestHelpDatas { get; } =
    [
        new(
            EFriendStatus.INVITE,
            ELastRequestTimeStyle.SendInvite,
            EMessageType.None,
            ERequestProcessType.Default,
            "FRIEND_INVITE",
            SnsMsgSender.InviteFriend,
            EventName.UNKNWON
        ),
        new(
            EFriendStatus.NORMAL,
            ELastRequestTimeStyle.SendHeart,
            EMessageType.HEART_SEND,
            ERequestProcessType.Default,
            "FRIEND_SEND_HEART",
            SnsMsgSender.SendHeart,
            EventName.SCMSGGHT
        ),
        new(
            EFriendStatus.SLEEP,
            ELastRequestTimeStyle.SendWakeUp,
            EMessageType.None,
            ERequestProcessType.Wakeup,
            "FRIEND_WAKE_UP",
            SnsMsgSender.SendSleepUserAwake,
            EventName.SCMSGWKU
        ),
        new(
            EFriendStatus.DEEP_SLEEP,
            ELastRequestTimeStyle.SendDeepWakeUp,
            EMessageType.None,
            ERequestProcessType.Wakeup,
            "FRIEND_DEEP_WAKE_UP",
            SnsMsgSender.SendDeepSleepUserAwake,
            EventName.SCMSGWKU
        ),
        new(
            EFriendStatus.NORMAL,
            ELastRequestTimeStyle.RequestHeart,
            EMessageType.HEART_REQUEST,
            ERequestProcessType.Default,
            "FRIEND_REQUEST_HEART",
            SnsMsgSender.RequestHeart,
            EventName.SCMSGRHT
        ),
    ];

    public void TrySendHeart(Action<bool>? done) => Try(ELastRequestTimeStyle.SendHeart, done);

    public void TryWakeUp(Action<bool>? done) => Try(ELastRequestTimeStyle.SendWakeUp, done);

    public void TryDeepWakeUp(Action<bool>? done) => Try(ELastRequestTimeStyle.SendDeepWakeUp, done);

    public void TryRequestHeart(Action<bool>? done) => Try(ELastRequestTimeStyle.RequestHeart, done);

    /// <summary>
    /// The enum value is the index into the table, so a row out of order would send another kind of
    /// request.
    /// </summary>
    void Try(ELastRequestTimeStyle kind, Action<bool>? done) => TryRequestAction(RequestHelpDatas[(int)kind], done);

    /// <summary>done learns whether the request went out; a refusal is shown to the player first.</summary>
    public void TryRequestAction(RequestHelpData? request, Action<bool>? done)
    {
        // The state is checked before the time, so a friend who fails both gets the status text. A
        // friend without a server record is refused in the same way.
        if (request is null)
            done?.Invoke(false);
        else if (_appFriend is not { } friend || !request.IsFor(friend.Status))
            Refuse(request, request.FailMsg_Status, done);
        else if (!friend.CheckAvailableRequestTime(request.CheckRequestStyle))
            Refuse(request, request.FailMsg_Time, done);
        else
            StepRunner.Start(Co_Request(request, friend, done));
    }

    static void Refuse(RequestHelpData request, string why, Action<bool>? done) =>
        SimplePopup.Alert<PopupManager>(request.AlertTitle, why, inCenterButtonClick: () => done?.Invoke(false));

    IEnumerator Co_Request(RequestHelpData request, ServerDatas.Friend friend, Action<bool>? done)
    {
        // If the platform message fails, told is never answered and stays unsuccessful, so the
        // single test of it below covers both failures.
        var (sent, told) = (new Reply(), new Reply());
        // The block ends before any alert or notice appears, so the loading display is gone by
        // then.
        using (SimpleLoading.Wait())
        {
            request.SnsFunctor((isSuccess, _) => sent.Take(isSuccess), PlatformId);
            yield return sent;
            if (sent.IsSuccess)
            {
                // Must come before TellServer, which encodes this record for the server. The time
                // and the point stay even if the server call fails, as the message has gone out by
                // then.
                friend.SetLastRequestTimeToNow(request.CheckRequestStyle);
                IncreaseFriendshipPoint(1);
                TellServer(request, friend, told.Take);
                yield return told;
            }
        }
        if (!told.IsSuccess)
        {
            Refuse(request, request.FailMsg_Receive, done);
            yield break;
        }
        // Only the two heart requests pass: the wake-ups fail on their process type although they
        // name an event, and the invitation on its event name.
        if (request is { RequestProcessType: ERequestProcessType.Default, AnalyticsEventName: not EventName.UNKNWON })
            Zemvora2Analytics.CreateSocialLog(request.AnalyticsEventName).SendLog();
        TopIndicatorManager.Instance.Show(request.SuccessMsg, ToastSeconds);
        done?.Invoke(true);
    }

    /// <summary>
    /// A wake-up has a server call of its own. Other kinds send the changed friend record, and
    /// those with a message type add a message to the same batch.
    /// </summary>
    void TellServer(RequestHelpData request, ServerDatas.Friend friend, Callback told)
    {
        var server = Server.Instance;
        if (request.RequestProcessType == ERequestProcessType.Wakeup)
        {
            server.friend_wakeup(told, PlatformId);
            return;
        }
        var changed = JsonNode.Object();
        changed[PlatformId] = friend.EncodeAsJson();
        // The parts get no callback of their own; told hears once, from the batch. An invitation
        // makes a batch of one, a heart request a batch of two.
        List<JsonNode> batch = [server.friend_attr_update(null, changed, "changed", isBatch: true)];
        if (request.MessageType != EMessageType.None)
            batch.Add(server.message_send(null, [friend.user_id], (int)request.MessageType, null, isBatch: true));
        server.batch(told, batch);
    }
}
