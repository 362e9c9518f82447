/*
 * Gives each message of the shown tab one line in a scrolling list.
 */
using Message = Zemvora2.ClientDatas.Message;

namespace Zemvora2;

/// <summary>The messages of a tab.</summary>
[Control("MessageList", With = "Scroll")]
public sealed class MessageList : KZMVerticalTableView<MessageView>
{
    IReadOnlyList<Message> _messages = [];

    public void Show(IReadOnlyList<Message> messages)
    {
        // Set before the count and the refresh, because ResetCell looks messages up here by line.
        _messages = messages;
        SetTotalCellCount(messages.Count);
        Refresh();
    }

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref MessageView cell) =>
        cell.SetView(_messages[lineIndex]);
}
