using KZMFramework;
using ServerDatas;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static ServerDatas.Friend;

namespace Zemvora2;

/// <summary>Someone's rank on a stage. A friend can be sent a heart.</summary>
public sealed partial class BotRankingBox : KzmUI
{
    enum HeartFrame
    {
        CanSend,
        Sent,
        Unwanted,
    }

    const int Medals = 3;
    const int FriendBadge = 3;
    const int MyBadge = 4;

    ClientDatas.Friend? _friend;

    public void SetInfo(FriendScore? score, int rank)
    {
        if (score is null)
            return;
        var isMe = score.user_id == Me.Instance.UserId;
        _friend = isMe ? null : AppFriendManager.Instance.GetFriendWithUserId(score.user_id.ToInt());
        TXT_userScore.Text = score.score.ToInt().ToCommaString();
        SetRank(rank, isMe);
        if (isMe)
            SetInfoWithMe();
        else
            SetInfoWithFriend();
    }

    void SetRank(int rank, bool isMe)
    {
        var plainBadge = isMe ? MyBadge : FriendBadge;
        ABC_ranking.GotoAndStop(rank <= Medals ? rank - 1 : plainBadge);
        TXT_ranking.Text = rank <= Medals ? "" : $"{rank}";
    }

    void SetInfoWithMe()
    {
        UMG_userProfile.SetImage(Me.Instance.ProfileImageUrl);
        TXT_userName.Text = Nickname.InLists(Me.Instance.NicknameShort);
        BTN_heart.SetActive(false);
    }

    void SetInfoWithFriend()
    {
        UMG_userProfile.SetImage(_friend?.ProfileImageUrl);
        TXT_userName.Text = _friend?.Nickname ?? "";
        BTN_heart.SetActive(true);
        if (_friend is null or { BlocksAnyMessages: true })
            SetSendHeartBtn(HeartFrame.Unwanted);
        else if (_friend.CheckAvailableTime(ELastRequestTimeStyle.SendHeart))
            SetSendHeartBtn(HeartFrame.CanSend);
        else
            SetSendHeartBtn(HeartFrame.Sent);
    }

    void SetSendHeartBtn(HeartFrame frame)
    {
        ABC_heartIcon.GotoAndStop((int)frame);
        BTN_heart.IsInteractable = frame == HeartFrame.CanSend;
    }

    public override void OnButtonEvent(Button button)
    {
        Zemvora2Analytics.UpdateFrom("/popup/bot_ranking_box");
        _friend?.TrySendHeart(isSuccess =>
        {
            if (isSuccess && IsAlive)
                SetSendHeartBtn(HeartFrame.Sent);
        });
    }
}
