/*
 * Shows one friend with either a request button or a countdown in its place. Reset fills in the
 * row and leaves the choice to ReqeustHeartState, which runs again after a successful request;
 * when the countdown ends, the button returns by itself. _canRequestHeart follows the button and
 * guards every press.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static ServerDatas.Friend;

namespace Zemvora2;

/// <summary>A friend who can be asked for a heart now, later, or not at all.</summary>
public sealed partial class RequestHeartCell : KZMVerticalTableViewCell
{
    /// <summary>
    /// Seconds, used when the static table has no heart_request_interval.
    /// </summary>
    const int DEFAULT_REQUEST_HEART_INTERVAL = 26000;

    Friend? _friend;
    bool _canRequestHeart;
    Step? _countdown;

    public void Reset(string platformId, string profileUrl, string nickName, bool isDeny)
    {
        UMG_userProfile.SetImage(profileUrl);
        TXT_txtName.Text = nickName;
        ReqeustHeartState(platformId, isDeny);
    }

    public void ReqeustHeartState(string platformId, bool isDeny)
    {
        // A cell can be given another row: a countdown left over from the former one would write
        // its time here and switch the button on.
        _countdown?.Stop();
        _friend = AppFriendManager.Instance.GetFriend(platformId);
        IMG_disableCover.SetActive(isDeny);
        foreach (var frames in (AbcSprites[])[ABC_background, ABC_portraitFrame, ABC_abcRequest])
            frames.GotoAndStop(isDeny ? 1 : 0);
        // A blocked or unknown friend gets a visible but dead button; one who was asked lately
        // gets the clock instead.
        if (isDeny || _friend is null)
            ShowButton(canRequest: false);
        else if (_friend.CheckAvailableTime(ELastRequestTimeStyle.RequestHeart))
            ShowButton(canRequest: true);
        else
            _countdown = Run(Co_UpdateRequestHeartTime(_friend));
    }

    void ShowButton(bool canRequest)
    {
        _canRequestHeart = canRequest;
        IMG_bgTime.SetActive(false);
        BTN_btnRequest.SetActive(true);
        BTN_btnRequest.IsInteractable = canRequest;
    }

    IEnumerator Co_UpdateRequestHeartTime(Friend friend)
    {
        _canRequestHeart = false;
        IMG_bgTime.SetActive(true);
        BTN_btnRequest.SetActive(false);
        var interval = Statics.Instance.systems.Get("heart_request_interval", DEFAULT_REQUEST_HEART_INTERVAL);
        // Counted from the last request, not from now, so showing the row again doesn't restart
        // the clock.
        var end = friend.GetLastRequestUpdateTime(ELastRequestTimeStyle.RequestHeart).AddSeconds(interval);
        yield return FriendCountdown.Co_Show(TXT_txtTime, end);
        ShowButton(canRequest: true);
    }

    public override void OnButtonEvent(Button button)
    {
        if (!_canRequestHeart || _friend is not { } asked)
            return;
        Zemvora2Analytics.UpdateFrom("/popup/request_heart");
        asked.TryRequestHeart(isSuccess =>
        {
            if (!isSuccess)
                Log.Error("하트요청 실패!");
            else if (IsActiveAndEnabled && _friend == asked) // the cell may show another row by now
                ReqeustHeartState(asked.PlatformId, isDeny: false);
        });
    }
}
