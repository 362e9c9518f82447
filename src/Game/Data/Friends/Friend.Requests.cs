using static ServerDatas.Friend;

namespace Zemvora2.ClientDatas;

// What friends are asked and sent: first a message on the platform, then a word to the server.
public sealed partial class Friend
{
    const int MESSAGE_HEART_SEND = 1,
        MESSAGE_HEART_REQUEST = 2;

    /// <summary>A kind of request, and what the player reads of it. Without a message the server is told to wake the friend.</summary>
    sealed record Request(
        ELastRequestTimeStyle Kind,
        EYelkoMsgType Template,
        int? Message,
        string Title,
        string WrongStatus,
        string TooEarly,
        string Failed,
        string Done
    )
    {
        public bool IsFor(EFriendStatus status) =>
            Kind switch
            {
                ELastRequestTimeStyle.SendInvite => status == EFriendStatus.INVITE,
                ELastRequestTimeStyle.SendWakeUp or ELastRequestTimeStyle.SendDeepWakeUp => status
                    is EFriendStatus.SLEEP
                        or EFriendStatus.DEEP_SLEEP,
                _ => status == EFriendStatus.NORMAL,
            };
    }

    static readonly Request Invite =
            new(
                ELastRequestTimeStyle.SendInvite,
                EYelkoMsgType.INVITE_FRIEND,
                null,
                "친구 초대",
                "이미 초대한 친구 입니다.",
                "친구를 초대하려면 조금 더 기다려야 합니다.",
                "친구 초대하기에 실패했습니다.",
                "친구를 초대했습니다."
            ),
        SendHeart =
            new(
                ELastRequestTimeStyle.SendHeart,
                EYelkoMsgType.HEART_SEND_MESSAGE,
                MESSAGE_HEART_SEND,
                "하트 보내기",
                "하트를 보낼 수 없는 친구 입니다.",
                "하트를 보내려면 조금 더 기다려야 합니다.",
                "하트 보내기에 실패했습니다.",
                "하트를 보냈습니다."
            ),
        WakeUp =
            new(
                ELastRequestTimeStyle.SendWakeUp,
                EYelkoMsgType.SEND_SLEEP_USER_AWAKE,
                null,
                "잠 깨우기",
                "이미 깨어난 친구 입니다.",
                "친구를 깨우려면 조금 더 기다려야 합니다.",
                "친구 깨우기에 실패했습니다.",
                "친구에게 일어나라는 메시지를 보냈습니다."
            ),
        DeepWakeUp =
            new(
                ELastRequestTimeStyle.SendDeepWakeUp,
                EYelkoMsgType.SEND_DEEP_SLEEP_USER_AWAKE,
                null,
                "숙면 깨우기",
                "이미 깨어난 친구 입니다.",
                "친구를 깨우려면 조금 더 기다려야 합니다.",
                "친구 깨우기에 실패했습니다.",
                "친구에게 일어나라는 메시지를 보냈습니다."
            ),
        RequestHeart =
            new(
                ELastRequestTimeStyle.RequestHeart,
                EYelkoMsgType.HEART_REQUEST_MESSAGE,
                MESSAGE_HEART_REQUEST,
                "하트 요청하기",
                "하트를 요청할 수 없는 친구 입니다.",
                "하트를 요청하려면 조금 더 기다려야 합니다.",
                "하트 요청하기에 실패했습니다.",
                "하트를 요청했습니다."
            );

    // done learns whether the request went out; a refusal is shown to the player first.
    public void TryInvite(Action<bool>? done) => StepRunner.Start(TryRequestAction(Invite, done));

    public void TrySendHeart(Action<bool>? done) => StepRunner.Start(TryRequestAction(SendHeart, done));

    public void TryWakeUp(Action<bool>? done) => StepRunner.Start(TryRequestAction(WakeUp, done));

    public void TryDeepWakeUp(Action<bool>? done) => StepRunner.Start(TryRequestAction(DeepWakeUp, done));

    public void TryRequestHeart(Action<bool>? done) => StepRunner.Start(TryRequestAction(RequestHeart, done));

    IEnumerator TryRequestAction(Request request, Action<bool>? done)
    {
        void Refuse(string why) =>
            SimplePopup.Alert<PopupManager>(request.Title, why, inCenterButtonClick: () => done?.Invoke(false));

        if (_appFriend is not { } friend || !request.IsFor(friend.Status))
        {
            Refuse(request.WrongStatus);
            yield break;
        }
        if (!friend.CheckAvailableRequestTime(request.Kind))
        {
            Refuse(request.TooEarly);
            yield break;
        }

        using (SimpleLoading.Wait())
        {
            var sent = new Reply();
            SnsMsgSender.SendLinkMessage(sent.Take, request.Template, platformId);
            yield return sent;
            if (sent.IsSuccess)
            {
                friend.SetLastRequestTimeToNow(request.Kind);
                FriendshipPoint++;
                var told = new Reply();
                TellServer(request, friend, told.Take);
                yield return told;
                if (told.IsSuccess)
                {
                    TopIndicatorManager.Instance.Show(request.Done);
                    done?.Invoke(true);
                    yield break;
                }
            }
        }
        Refuse(request.Failed);
    }

    void TellServer(Request request, ServerDatas.Friend friend, Action<bool> told)
    {
        if (request.Kind is ELastRequestTimeStyle.SendWakeUp or ELastRequestTimeStyle.SendDeepWakeUp)
        {
            Server.Instance.friend_wakeup(told, platformId);
            return;
        }
        var changed = JsonNode.Object();
        changed[platformId] = friend.EncodeAsJson();
        List<JsonNode> batch = [Server.Instance.friend_attr_update(null, changed, "changed", isBatch: true)];
        if (request.Message is { } type)
            batch.Add(Server.Instance.message_send(null, [friend.user_id], type, null, isBatch: true));
        Server.Instance.batch(told, batch);
    }
}
