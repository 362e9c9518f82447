using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static ServerDatas.Friend;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>A friend's marker beside the stage that the friend plays next.</summary>
public sealed partial class StageFriend : KzmUI
{
    public enum HeartState
    {
        CanSend,
        Sended,
        Disabled,
    }

    Friend? _friend;

    public void SetView(Friend friend, bool showWord, float x)
    {
        _friend = friend;
        Object.SetActive(true);
        UMG_thumbnail.SetImage(friend.ProfileImageUrl);
        PlayerBoxView.ShowBadge(AIMG_badge, friend.StarLevel);
        _word.Show(showWord ? friend.MyWorld : "", x);

        // Only those who sleep can be sent something from here: a call to wake up.
        ABC_HeartState.SetActive(
            friend.MessageBlocked || friend.Status is EFriendStatus.SLEEP or EFriendStatus.DEEP_SLEEP
        );
        ABC_HeartState.GotoAndStop(
            (int)(
                friend.MessageBlocked ? HeartState.Disabled
                : friend.CheckAvailableTime(ELastRequestTimeStyle.SendWakeUp) ? HeartState.CanSend
                : HeartState.Sended
            )
        );
    }

    public override void OnButtonEvent(Button button) => TopIndicatorManager.Instance.Show(_friend?.Nickname);
}
