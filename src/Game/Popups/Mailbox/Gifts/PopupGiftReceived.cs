/*
 * Opens the parcel named by a mailbox message and takes it on request. SetInfo must supply the
 * message before opening, because PrevOpen reads the parcel from it. The popup closes after the
 * message reports success; a refusal raises an alert whose button leaves the popup.
 */
using Zemvora2.ClientDatas;
using Message = Zemvora2.ClientDatas.Message;

namespace Zemvora2;

/// <summary>Shows what a parcel in the mailbox holds, and takes it.</summary>
public sealed partial class PopupGiftReceived : KzmPopup
{
    Message? _message;

    public void SetInfo(Message message) => _message = message;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // Without a message or a known parcel, the texts stay as they are.
        if (GiftPackage.Of(_message) is not { } package)
            return;
        TXT_subTitle.Text = package.Name;
        TXT_content.Text = package.Desc;
        TXT_ruby.Text = $"x{package.Rubies}";
        // Rubies come from the package itself, so only coins and hearts are picked here; other
        // item types have no text to fill.
        foreach (var item in package.Items)
        {
            if (item.item_type == (int)EItemType.COIN)
                TXT_coin.Text = $"x{item.item_count}";
            else if (item.item_type == (int)EItemType.HEART)
                TXT_heart.Text = $"x{item.item_count}";
        }
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
        else if (button == BTN_btnOK)
            _message?.TryAccept(OnAnswer);
    }

    void OnAnswer(bool isAccepted)
    {
        if (isAccepted)
            Close();
        else
            SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", "E_YELKO_ERROR", inCenterButtonClick: Exit);
    }

    [GallerySample]
    internal static void ShowSample()
    {
        var record = new ServerDatas.Message
        {
            id = "sample",
            m_type = (int)EMessageType.GIFT_RECEIVE,
            sub_info = "1:0",
        };
        // Create gets only the id, so the record is put into the model first.
        ServerModel.Instance.message_set[record.id] = record;
        var message = new Message();
        message.Create(record.id);
        PopupManager.Instance.Show<PopupGiftReceived>(popup => popup.SetInfo(message));
    }
}
