/*
 * Shows one friend and offers the request that suits them: a heart for a friend who is awake, a
 * call for a sleeper. Reset checks the friend and fills the row; SetBtnInfo then chooses between
 * button and countdown, and runs again after a request, after a countdown and after the profile
 * popup closes. When a request succeeds or a countdown ends, the row's callback rebuilds the list,
 * because the sorting depends on cooldowns.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using Zemvora2.WorldMap;
using static ServerDatas.Friend;

namespace Zemvora2;

/// <summary>A friend who plays. The button sends a heart or wakes a sleeper; a countdown takes its place in between.</summary>
public sealed partial class SendHeartCell : KZMVerticalTableViewCell
{
    public enum EUpdateTimeType
    {
        NONE,
        DEEP_AWAKE,
        AWAKE,
        SENDHEART,
    }

    /// <summary>
    /// The values serve as frame numbers of the button and as indexes into CaptionOutlines, so
    /// their order must match both.
    /// </summary>
    enum ButtonFrame
    {
        Send,
        Blocked,
        Wake,
    }

    enum IconFrame
    {
        CanWake,
        Cooling,
        Blocked,
    }

    const int StateMessages = 3;

    /// <summary>By <see cref="ButtonFrame"/>.</summary>
    static readonly Color[] CaptionOutlines = [Color.Parse("#1C6430"), Color.Parse("#4D5663"), Color.Parse("#1C6430")];

    SendHeartTableView.CellData _row = null!;
    Friend _friend = null!;
    Step? _countdown;

    bool IsAsleep => _friend.Status is EFriendStatus.SLEEP or EFriendStatus.DEEP_SLEEP;

    public void Reset(SendHeartTableView.CellData row)
    {
        // Stopped before the checks, so that a cell which ends up hidden has no old countdown
        // running on.
        _countdown?.Stop();
        if (AppFriendManager.Instance.GetFriend(row.PlatformId) is not { Status: not EFriendStatus.NONE } friend)
        {
            Hide("[SendHeartCell.Reset] Not found friend or invalid status.");
            return;
        }
        // A friend must be in the Sns list as well as in the friend manager's.
        if (!Sns.Instance!.appFriends.ContainsKey(row.PlatformId))
        {
            Hide("[SendHeartCell.Reset] platformId can't find!");
            return;
        }
        (_row, _friend) = (row, friend);
        IMG_disableCover.SetActive(row.messageBlocked);
        UMG_userProfile.SetImage(row.ProfileUrl);
        TXT_txtName.Text = row.NickName;
        TXT_cloudStageNum.Text = $"{row.CurrStage_S1}";
        TXT_spaceStageNum.Text = $"{row.CurrStage_S2}";
        TXT_txtTweet.Text = friend.MyWorld.IsNullOrEmpty() ? "..." : friend.MyWorld;
        // Runs last: for a sleeper without a word of their own it replaces the "..." just set with
        // a random message.
        SetBtnInfo();
    }

    void Hide(string error)
    {
        Log.Error(error);
        Object.SetActive(false);
    }

    public void SetBtnInfo()
    {
        if (_friend.Status == EFriendStatus.NONE)
        {
            Log.Error("EFriendStatus is NONE!");
            return;
        }
        _countdown?.Stop();
        SDB_heartWake.SetActive(false);
        if (IsAsleep)
            SetButton_SleepUser();
        else
            SetButton_NormalUser();
        // Laid over the look chosen above, so that a block wins in either state: the button is
        // dead, the clock hidden and the heart animation off.
        if (!_row.messageBlocked)
            return;
        ShowButton(ButtonFrame.Blocked);
        ShowIcon(IconFrame.Blocked);
        SDB_heartWake.SetActive(false);
    }

    void SetButton_NormalUser()
    {
        TXT_btnOnClick.Text = "BTN_SEND".Locale();
        ABC_iconHeart.SetActive(false);
        if (_friend.CheckAvailableTime(ELastRequestTimeStyle.SendHeart))
            ShowButton(ButtonFrame.Send);
        else
            ShowCountdown(EUpdateTimeType.SENDHEART);
    }

    void SetButton_SleepUser()
    {
        TXT_btnOnClick.Text = "BTN_AWAKE".Locale();
        if (_friend.MyWorld.IsNullOrEmpty())
            TXT_txtTweet.Text = $"SENDHEART_STATE_MESSAGE_{Rand.Looks.Range(1, StateMessages + 1)}".Locale();
        if (!_friend.CheckAvailableTime(ELastRequestTimeStyle.SendWakeUp))
        {
            ShowIcon(IconFrame.Cooling);
            ShowCountdown(EUpdateTimeType.AWAKE);
            return;
        }
        ShowButton(ButtonFrame.Wake);
        ShowIcon(IconFrame.CanWake);
        SDB_heartWake.SetActive(true);
        SDB_heartWake.PlayAnimation("heart_ani", forced: true);
    }

    void ShowButton(ButtonFrame frame)
    {
        IMG_bgTime.SetActive(false);
        BTN_btnOnClick.SetActive(true);
        BTN_btnOnClick.IsInteractable = frame != ButtonFrame.Blocked;
        ABC_btnOnClick.GotoAndStop((int)frame);
        IMG_heart.SetActive(frame == ButtonFrame.Send);
        TXT_btnOnClick.OutlineColor = CaptionOutlines[(int)frame];
    }

    void ShowIcon(IconFrame frame)
    {
        ABC_iconHeart.SetActive(true);
        ABC_iconHeart.GotoAndStop((int)frame);
    }

    void ShowCountdown(EUpdateTimeType kind)
    {
        IMG_bgTime.SetActive(true);
        BTN_btnOnClick.SetActive(false);
        _countdown = Run(Co_UpdateTime(kind));
    }

    IEnumerator Co_UpdateTime(EUpdateTimeType kind)
    {
        var request =
            kind == EUpdateTimeType.SENDHEART ? ELastRequestTimeStyle.SendHeart : ELastRequestTimeStyle.SendWakeUp;
        yield return FriendCountdown.Co_Show(TXT_txtTime, _friend.GetEndAtLastRequestCooltime(request));
        // Cleared first because SetBtnInfo stops _countdown, which here would be the very
        // coroutine that is running, before it reached the callback.
        _countdown = null;
        SetBtnInfo();
        _row.callback();
    }

    public override void OnButtonEvent(Button button)
    {
        // The profile opens in any state; other buttons act by the friend's present status, not by
        // the look last drawn.
        if (button == BTN_userProfile)
            ShowProfile();
        else if (IsAsleep)
            OnAwakeFriend();
        else if (_friend.Status == EFriendStatus.NORMAL)
            OnSendHeartMsg();
    }

    void ShowProfile()
    {
        // Kept apart from _row, which changes if the cell is given another friend.
        var platformId = _row.PlatformId;
        PopupManager.Instance.Show<PopupUserProfile>(
            popup => popup.SetInfo(platformId, WorldMapSceneMain.WorldType),
            _ =>
            {
                if (IsActiveAndEnabled)
                    SetBtnInfo();
            }
        );
    }

    void OnSendHeartMsg()
    {
        // The cooldown is checked anew at the press, as the button may have been drawn some time
        // ago.
        if (_friend.CheckAvailableTime(ELastRequestTimeStyle.SendHeart))
            Request("/popup/send_heart", _friend.TrySendHeart, "보내기 메시지보내기 실패!");
    }

    void OnAwakeFriend()
    {
        if (_friend.CheckAvailableTime(ELastRequestTimeStyle.SendWakeUp))
            Request("/popup/send_awake", WakeUp, "깨우기 메시지보내기 실패!");
    }

    void WakeUp(Action<bool> done) =>
        _friend.TryWakeUp(isSuccess =>
        {
            // The cell is updated first; the spin event hears of the success even if the cell has
            // gone from view and done returned early.
            done(isSuccess);
            if (isSuccess)
                GameEventMachine_SPIN.Current?.CallServerMethodOfSpinEvent(GameEventMachine_SPIN.EMissionType.AWAKE, 1);
        });

    void Request(string source, Action<Action<bool>> request, string failure)
    {
        // Disabled until the answer, so that a second press can't send the same request meanwhile;
        // SetBtnInfo then sets it by the friend's state.
        BTN_btnOnClick.IsInteractable = false;
        Zemvora2Analytics.UpdateFrom(source);
        request(isSuccess =>
        {
            if (!isSuccess)
                Log.Error(failure);
            if (!IsActiveAndEnabled)
                return;
            SetBtnInfo();
            if (isSuccess)
                _row.callback();
        });
    }
}
