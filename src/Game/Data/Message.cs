using KZMFramework;
using ServerStatics;
using Zemvora2.Managers;

namespace Zemvora2.ClientDatas;

/// <summary>What a mailbox message is about, as the table of messages numbers it.</summary>
public enum EMessageType
{
    None = -1,
    HEART_SEND = 1,
    HEART_REQUEST = 2,
    RUBY_SEND = 3,
}

/// <summary>A message in the mailbox: what the server sent, with the texts and the reward of its kind where it brings none.</summary>
public sealed class Message
{
    public enum ETabType
    {
        None,
        Message,
        Gift,
    }

    readonly ServerDatas.Message _data;
    readonly ServerStatics.Message _kind;
    readonly Friend? _sender;

    Message(ServerDatas.Message data, ServerStatics.Message kind)
    {
        (_data, _kind, _sender) = (data, kind, AppFriendManager.Instance.GetFriendWithUserId(data.sender.ToInt()));
        Item = new(data.item_ids.Length > 0 ? data.item_ids : kind.item_ids);
        Title = Fill(data.title, kind.title);
        Desc = Fill(data.msg_text, kind.msg);
    }

    public string Id => _data.id;
    public EMessageType MessageType => (EMessageType)_data.m_type;
    public ETabType TabType => (ETabType)_kind.tab;
    public string Title { get; }
    public string Desc { get; }
    public string ButtonCaption => _kind.btn_text.Locale();
    public ItemIdsData Item { get; }

    public DateTime ReceivedDate => _data.ReceivedDate;

    /// <summary>In local server time, as all dates of messages; none when it never expires.</summary>
    public DateTime? ExpireAt => _kind.expiry_date > 0 ? ReceivedDate.AddDays(_kind.expiry_date) : null;
    public bool IsExpired => ExpireAt < TimeManager.localServerTime;

    /// <summary>None for a kind that this program doesn't know.</summary>
    public static Message? Create(ServerDatas.Message data)
    {
        if (Statics.Instance.message.TryGetValue(data.m_type, out var kind) && Enum.IsDefined((ETabType)kind.tab))
            return new(data, kind);
        Log.Warning($"[ClientDatas.Message.Create] Do not found static. m_type:{data.m_type}");
        return null;
    }

    string Fill(string own, string template)
    {
        if (!own.IsNullOrEmpty())
            return own;
        (string Tag, Func<string> Value)[] tags =
        [
            ("[sender]", () => _sender?.Nickname ?? "MESSAGE_SENDER_DEFAULT".Locale()),
            ("[reward_name]", () => Item.name),
            ("[reward_value]", () => Item.item_count.ToCommaString()),
            ("[day]", () => _data.day.ToCommaString()),
            ("[event_name]", () => $"{(EGameEventId)_data.event_id}_NAME".Locale()),
        ];
        return tags.Aggregate(
            template.Locale(),
            static (text, tag) => text.Contains(tag.Tag) ? text.Replace(tag.Tag, tag.Value()) : text
        );
    }

    /// <summary>Takes what it holds; the callback learns whether that worked.</summary>
    public void TryAccept(Action<bool> done)
    {
        var wait = SimpleLoading.Wait();
        MessageManager.Instance.Accept(
            Id,
            isSuccess =>
            {
                wait.Dispose();
                if (isSuccess)
                    TopIndicatorManager.Instance.Show(
                        MessageType == EMessageType.HEART_REQUEST
                            ? "MESSAGE_TOAST_SEND".Locale()
                            : "POPUP_REWARD_GET_ITEMS".Locale(PopupReward.Sentence([Item]))
                    );
                done(isSuccess);
            }
        );
    }
}
