using KZMFramework;
using ServerStatics;
using Zemvora2.Managers;

namespace Zemvora2.ClientDatas;

/// <summary>
/// A row of the mailbox: the server's record, with the texts and the reward of its kind where it brings none.
/// The record is never copied, so a message that has left the model answers with neutral values.
/// </summary>
public partial class Message
{
    public enum ETabType
    {
        None,
        Message,
        Gift,
    }

    const float ToastSeconds = 2;

    static readonly EMessageType[] WithoutToast =
    [
        EMessageType.ADS,
        EMessageType.ITEM_CARD,
        EMessageType.REAL_GIFT_TYPE,
        EMessageType.GIFT_RECEIVE,
        EMessageType.PRIVACY_INFO_EXPIRATION,
        EMessageType.PRIVACY_INFO_USAGE,
    ];

    ServerStatics.Message? _static;
    Friend? _sender;
    string _title = "",
        _desc = "";
    ItemIdsData? _item;

    public string Id { get; private set; } = "";
    public ETabType TabType { get; private set; }

    /// <summary>Its place in the list that shows it.</summary>
    public int Index { get; set; }

    public ServerDatas.Message? ServerData => ServerModel.Instance.message_set.GetValueOrDefault(Id);
    public virtual EMessageType MessageType => (EMessageType?)ServerData?.m_type ?? EMessageType.None;

    public string Title => Resolve(ref _title, ServerData?.title, _static?.title);
    public string Desc => Resolve(ref _desc, ServerData?.msg_text, _static?.msg);
    public string ButtonCaption => _static?.btn_text.Locale() ?? "";
    public string? SenderProfileUrl => _sender?.ProfileImageUrl;

    public string SenderNickname =>
        _sender?.Nickname ?? (SenderName is { Length: > 0 } name ? name : "MESSAGE_SENDER_DEFAULT".Locale());

    public string SubInfo => ServerData?.sub_info ?? "";
    public string Tm => ServerData?.tm ?? "";
    public int Day => ServerData?.day ?? 0;
    public int EventId => ServerData?.event_id ?? 0;
    public int OfferId => ServerData?.offer_id ?? 0;

    public ItemIdsData Item => _item ??= new(ServerData?.item_ids is { Length: > 0 } own ? own : _static?.item_ids);

    /// <summary>In local server time, as all dates of messages.</summary>
    public DateTime ReceivedDate => ServerData?.ReceivedDate ?? KZMCommon.Time1970;
    public bool HasExpiryDate => _static?.expiry_date > 0;
    public DateTime ExpireAt =>
        _static is null || ServerData is null ? KZMCommon.Time1970 : ReceivedDate.AddDays(_static.expiry_date);
    public bool IsExpired => HasExpiryDate && ExpireAt < TimeManager.localServerTime;

    public bool IsItemCard =>
        MessageType
            is EMessageType.ITEM_CARD
                or (>= EMessageType.ITEM_CARD_CLICK_BLIV and <= EMessageType.ITEM_CARD_LIGHTNING_BLIV);

    string? SenderName => ServerData?.jsonNode.TryGet("sender_name", out var name) == true ? name.Value : null;

    /// <summary>A number that only messages of its kind have; 0 without it.</summary>
    public int GetDetail(string key) => ServerData?.jsonNode.TryGet(key, out var value) == true ? value.AsInt : 0;

    /// <summary>Binds it to a message of the model. False for a kind that this program doesn't know.</summary>
    public bool Create(string? id)
    {
        Id = id ?? "";
        if (ServerData is not { } record)
            return false;
        if (!Statics.Instance.message.TryGetValue(record.m_type, out _static))
        {
            Log.Warning($"[ClientDatas.Message.Create] Do not found static. m_type:{record.m_type}");
            return false;
        }
        _sender = AppFriendManager.Instance.GetFriendWithUserId(record.sender.ToInt());
        if (!Enum.IsDefined((ETabType)_static.tab))
            return false;
        TabType = (ETabType)_static.tab;
        return true;
    }

    public void Dispose() => (Id, _static, _sender) = ("", null, null);

    string Resolve(ref string kept, string? own, string? template)
    {
        if (kept.Length == 0 && own is not null)
            kept = own.Length > 0 ? own : MessageStringParse.Fill(template.Locale(), this);
        return kept;
    }

    /// <summary>Takes what it holds; the callback learns whether that worked. The data goes to the server as it is.</summary>
    public void TryAccept(Callback done, JsonNode? data = null)
    {
        if (ServerData is not { } record)
        {
            done(false);
            return;
        }
        // The record will be gone when the answer comes.
        var type = Enum.IsDefined(MessageType) ? MessageType : EMessageType.None;
        var eventId = BaseGameEventMachine.ConvertTo(EventId);
        var wait = SimpleLoading.Wait();
        MessageManager.Instance.Accept(record.id, data ?? JsonNode.Object(), OnAnswer);

        void OnAnswer(bool isSuccess)
        {
            wait.Dispose();
            var isWorthTelling = type != EMessageType.CONNECTION_REWARD_CONTEST_EVENT || IsInContest(eventId);
            if (isSuccess && isWorthTelling)
                ShowTopIndicatorMessage(type);
            done(isSuccess);
        }
    }

    static bool IsInContest(EGameEventId kind) =>
        GameEventScheduler.Instance.GetEventMachine(kind)
            is ContestGameEventMachineBase { IsContestPeriod: true, JoinComponent.IsJoined: true };

    public void ShowTopIndicatorMessage(EMessageType type)
    {
        if (_item is not { } item || type == EMessageType.None || !Enum.IsDefined(type))
        {
            Log.Warning($"[ClientDatas.Message.ShowTopIndicatorMessage] No reward to tell of. m_type:{type}");
            return;
        }
        if (WithoutToast.Contains(type))
            return;
        var heart = "COMMON_HEART".Locale();
        var particle = KZMCommon.GetJosa(heart, KZMCommon.JosaType.UL_RL);
        var text =
            type == EMessageType.HEART_REQUEST
                ? "MESSAGE_TOAST_SEND".Locale(heart, particle)
                : GoodsText.About("POPUP_REWARD_GET_ITEM", item);
        TopIndicatorManager.Instance.Show(text, ToastSeconds);
    }
}
