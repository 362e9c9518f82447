/*
 * Shows one message and decides what a press on its button leads to. SetView fills the cell and
 * may be called again with another message, so it sets each text anew. OnButtonEvent either
 * accepts at once, asks first, or explains why the item can't be taken now; acceptance itself goes
 * through Accept.
 */
using Zemvora2.ClientDatas;
using Message = Zemvora2.ClientDatas.Message;

namespace Zemvora2;

/// <summary>A message in the mailbox: what it says, what it holds, and a button that takes it.</summary>
public sealed partial class MessageView : KZMVerticalTableViewCell
{
    Message _message = null!;

    public void SetView(Message message)
    {
        _message = message;
        var isRequest = message.MessageType == EMessageType.HEART_REQUEST;
        // The sprite name is built from the item: type 1 with sub id 0 gives "item_1_0". A heart
        // request has its own icon.
        AIMG_item.SetSprite(
            isRequest ? "icon_heart_send" : $"item_{message.Item.item_type}_{message.Item.item_subId}",
            "item_default",
            maintainSize: true
        );
        TXT_title.Text = message.Title;
        TXT_message.Text = message.Desc;
        TXT_apply.Text = message.ButtonCaption;
        // A message without an end gets an empty text, which also clears the date of the cell's
        // previous message.
        TXT_date.Text = message.ExpireAt is { } end
            ? TimeManager.ToSimpleTimeString(end - TimeManager.localServerTime, "TIME_LEFT".Locale())
            : "";
    }

    public override void OnButtonEvent(Button button)
    {
        var item = _message.Item;
        // The order matters: a heart request is accepted before the item checks, so full hearts
        // don't hold it up.
        if (_message is { MessageType: EMessageType.HEART_REQUEST })
            Accept();
        else if (
            item.item_type == (int)EItemType.HEART
            && _message.TabType == Message.ETabType.Message
            && Me.Instance.HeartCount >= IslandStageAllClearAssistant.GetHeartMaxCount()
        )
            PopupManager.Instance.Show<PopupHeartFull>();
        else if (!item.IsUnlimited)
            Accept();
        else if (item.item_subId == (int)EItemSubType.INFINITE_HEART && FreeHearts.RemainingTime > TimeSpan.Zero)
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "ALREADY_USED_INFINITE_HEART");
        else
            PopupManager.Instance.Show<PopupInfiniteRewardConfirm>(
                popup => popup.SetInfo([item]),
                param =>
                {
                    if (param.CheckAsBoolean(PopupInfiniteRewardConfirm.EParam.B_IS_OK))
                        Accept();
                }
            );
    }

    // The mailbox shows what is left by itself.
    void Accept()
    {
        // Read before the request, because the cell may show another message by the time the
        // answer comes. Only accepted hearts are logged.
        var isHeart = _message.MessageType == EMessageType.HEART_SEND;
        _message.TryAccept(isAccepted =>
        {
            if (isAccepted && isHeart)
                Zemvora2Analytics
                    .CreateSocialLog(KzmVYQAnalytics.EventName.SCMSGTHT)
                    .SetFrom(Zemvora2Analytics.WorldName + "/popup/message_box")
                    .SendLog();
        });
    }
}
