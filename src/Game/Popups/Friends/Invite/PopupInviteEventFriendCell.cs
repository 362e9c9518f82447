/*
 * Paints one row of the invitation list and reports a press on it by platform id, which the table
 * view passes on.
 */
using static ServerDatas.Friend;

namespace Zemvora2;

/// <summary>A friend who can be invited, has been, or takes no messages.</summary>
public sealed partial class PopupInviteEventFriendCell : KZMVerticalTableViewCell
{
    string _platformId = "";

    public void Reset(string platformId, string profileUrl, string nickName, bool isDeny, EFriendStatus status)
    {
        _platformId = platformId;
        UMG_portrait.SetImage(profileUrl);
        TXT_txtName.Text = nickName;
        ChangeFriendStatus(isDeny, status);
    }

    public void ChangeFriendStatus(bool isDeny, EFriendStatus status)
    {
        // Refusal outranks the status, so at most one of the three shows. A friend with another
        // status who doesn't refuse gets none.
        BTN_btnSend.SetActive(!isDeny && status == EFriendStatus.INVITE);
        IMG_sended.SetActive(!isDeny && status == EFriendStatus.INVITE_SENDED);
        IMG_btnDisabledSend.SetActive(isDeny);
    }

    public override void OnButtonEvent(Button button) => DoClickEvent(new() { ["platform_id"] = _platformId });
}
