using System.Globalization;
using ServerDatas;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>Someone's rank on a stage. A friend can be sent a heart.</summary>
public sealed partial class BotRankingBox : KzmUI
{
    const int FriendBadge = 3,
        MyBadge = 4;

    ClientDatas.Friend? _friend;

    public void SetInfo(FriendScore score, int rank)
    {
        var isMe = score.user_id == Me.Instance.UserId;
        _friend = isMe ? null : AppFriendManager.Instance.GetFriendWithUserId(score.user_id.ToInt());
        TXT_userName.Text = isMe ? Me.Instance.NicknameShort : _friend?.Nickname ?? "";
        TXT_userScore.Text = score.score.ToInt().ToString("#,##0", CultureInfo.InvariantCulture);
        ABC_ranking.GotoAndStop(
            rank <= FriendBadge ? rank - 1
            : isMe ? MyBadge
            : FriendBadge
        );
        TXT_ranking.Text = rank <= FriendBadge ? "" : rank.ToString(CultureInfo.InvariantCulture);
        BTN_heart.SetActive(!isMe);
        ShowHeart();
    }

    void ShowHeart()
    {
        var canSend =
            _friend is { MessageBlocked: false } friend
            && friend.CheckAvailableTime(ServerDatas.Friend.ELastRequestTimeStyle.SendHeart);
        ABC_heartIcon.GotoAndStop(
            canSend ? 0
            : _friend is null or { MessageBlocked: true } ? 2
            : 1
        );
        BTN_heart.IsInteractable = canSend;
    }

    public override void OnButtonEvent(Button button)
    {
        Zemvora2Analytics.UpdateFrom("/popup/bot_ranking_box");
        _friend?.TrySendHeart(_ => ShowHeart());
    }
}
