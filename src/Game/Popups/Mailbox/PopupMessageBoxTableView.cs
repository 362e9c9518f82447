/*
 * Holds the messages of one tab in display order and feeds them to the rows as they scroll into
 * view. Reset takes a new list and callback, sets the cell count and refreshes; Refresh sorts
 * first, then draws only if the list is active. ResetCell hands each row its message together with
 * the callback that leads back to the mailbox.
 */
using Zemvora2.ClientDatas;
using Message = Zemvora2.ClientDatas.Message;

namespace Zemvora2;

/// <summary>The messages of one tab, the most pressing first.</summary>
[Control("MessageTable", With = "Scroll")]
public sealed class PopupMessageBoxTableView : KZMVerticalTableView<PopupMessageBoxScrollItemView>
{
    List<Message> _messages = [];
    Action<Message.ETabType, int>? _resetCallback;

    [Word("tab")]
    public Message.ETabType TabStyle { get; set; }

    public int MessageCount => _messages.Count;
    public IReadOnlyList<Message> Messages => _messages;

    public void Reset(List<Message> messages, Action<Message.ETabType, int>? resetCallback)
    {
        _messages = messages;
        _resetCallback = resetCallback;
        SetTotalCellCount(messages.Count);
        Refresh();
    }

    /// <summary>A hidden list fills its rows when it is shown.</summary>
    public override void Refresh()
    {
        // Sorts even while hidden, so the order and each message's Index are current before the
        // list is shown.
        SortMessages();
        if (IsActiveAndEnabled)
            base.Refresh();
    }

    protected override void OnEnable() => Refresh();

    public void SortMessages()
    {
        // Builds a new list, so the one handed to Reset keeps its order. Equal ranks are ordered
        // by expiry, then by type number. An advert, a notice and a coupon then get the indexes 0,
        // 0 and 1.
        _messages =
        [
            .. _messages
                .OrderBy(RankOf)
                .ThenBy(static message => message.ExpireAt)
                .ThenBy(static message => (int)message.MessageType),
        ];
        // The adverts row belongs to no tab, so it is not counted among the messages below it.
        foreach (var group in _messages.GroupBy(static message => message.TabType == Message.ETabType.Message))
        foreach (var (index, message) in group.Index())
            message.Index = index;
    }

    /// <summary>
    /// Lower ranks come first.
    /// </summary>
    static int RankOf(Message message) =>
        message.MessageType switch
        {
            EMessageType.ADS => 0,
            EMessageType.NOTICE => 1,
            EMessageType.PRIVACY_INFO_EXPIRATION or EMessageType.PRIVACY_INFO_USAGE => 2,
            EMessageType.REAL_GIFT_TYPE => 3,
            _ when message.IsItemCard => 4,
            EMessageType.DISCOUNT_COUPON or EMessageType.SPECIAL_OFFER_DISCOUNT_COUPON => 5,
            _ => 6,
        };

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref PopupMessageBoxScrollItemView cell)
    {
        // A cell past the end is hidden. A message that SetView turns down is removed, and in both
        // cases the Reset below brings the cell count back in line with the list.
        if (lineIndex >= _messages.Count)
            cell.SetActive(false);
        else if (cell.SetView(_messages[lineIndex], _resetCallback))
            return;
        else
            _messages.RemoveAt(lineIndex);
        Reset(_messages, _resetCallback);
    }
}
