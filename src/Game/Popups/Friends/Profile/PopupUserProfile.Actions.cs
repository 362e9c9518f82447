/*
 * Decides what a friend's card offers and paints it. ChooseAction turns the friend's state into a
 * style and an enabled flag, and ShowButton turns these into a picture, a button and texts. A
 * press goes through Act to the friend, whose answer leads to Refresh; that runs SetInfo again, so
 * the choice is made anew. While hearts are on cooldown, a coroutine held in _remainTimeCo updates
 * the text and refreshes the card at the end.
 */
using Zemvora2.ClientDatas;
using static ServerDatas.Friend;

namespace Zemvora2;

// The lower half of a friend's card: the one thing that fits the friend right now.
public sealed partial class PopupUserProfile
{
    public enum ButtonStyle
    {
        None = -1,
        DeepWakeUp,
        WakeUp,
        SendHeart,
        RequestHeart,
    }

    const double TickSeconds = 0.5;

    /// <summary>Disabled, then enabled.</summary>
    static readonly Color[] _buttonTextOutlineColors = [Color.Parse("#4D5663"), Color.Parse("#1C6430")];
    static readonly Color[] _buttonTextShadowColors = [Color.Parse("#353C47"), Color.Parse("#2E1A0A")];

    /// <summary>
    /// The countdown now running, be it the heart cooldown or the player's ruby mine. One field is
    /// enough because SetInfo stops the old one before either card starts its own.
    /// </summary>
    Step? _remainTimeCo;

    /// <summary>In the order of the layout's backs, icons and captions.</summary>
    Button[] ActionButtons => [BTN_Awake, BTN_Send, BTN_Request];

    /// <summary>
    /// The first match wins: refusal, sleep, sending a heart, requesting one, then cooldown. If
    /// sending is on cooldown but requesting is free, the result is RequestHeart, enabled.
    /// </summary>
    static (ButtonStyle Style, bool IsEnabled) ChooseAction(Friend friend)
    {
        // Refusal is checked before the status, so the button is disabled whatever the cooldowns
        // say; sleep only decides which button it is.
        if (friend.IsDeny)
            return (friend.IsSleep || friend.IsDeepSleep ? ButtonStyle.WakeUp : ButtonStyle.SendHeart, false);
        switch (friend.Status)
        {
            case EFriendStatus.SLEEP or EFriendStatus.DEEP_SLEEP:
                return (ButtonStyle.WakeUp, friend.CheckAvailableTime(ELastRequestTimeStyle.SendWakeUp));
            case EFriendStatus.NORMAL when friend.CheckAvailableTime(ELastRequestTimeStyle.SendHeart):
                return (ButtonStyle.SendHeart, true);
            case EFriendStatus.NORMAL when friend.CheckAvailableTime(ELastRequestTimeStyle.RequestHeart):
                return (ButtonStyle.RequestHeart, true);
            // Neither heart action is free. ShowButton takes a disabled SendHeart as the sign to
            // show the cooldown picture.
            case EFriendStatus.NORMAL:
                return (ButtonStyle.SendHeart, false);
            default:
                Log.Warning(
                    $"[PopupUserProfile.SetInfoFriend] Invalied friend status. status:{friend.Status}, platformId:{friend.PlatformId}"
                );
                return (ButtonStyle.None, false);
        }
    }

    void ShowButton(Friend friend, ButtonStyle style, bool isEnabled, bool isBlocked)
    {
        // The card is repainted in place, so what the previous style showed has to go first.
        HideAllButtons();
        HideAllAnis();
        var isWakeUp = style is ButtonStyle.WakeUp or ButtonStyle.DeepWakeUp;
        TXT_WakeupReward.SetActive(isWakeUp);
        TXT_WakeupReward.Text = "POPUP_USERPROFILE_WAKEUP_REWARD".Locale();
        if (style == ButtonStyle.None)
            return;

        // The enabled SendHeart must come before the plain one, which would otherwise catch both.
        // The last arm serves both wake-up styles.
        var (picture, button, topic) = style switch
        {
            ButtonStyle.SendHeart when isEnabled => (IMG_Ani_Send, BTN_Send, "HEART_SEND"),
            ButtonStyle.SendHeart => (IMG_Ani_Cooltime, BTN_Send, "COOLTIME"),
            ButtonStyle.RequestHeart => (IMG_Ani_Request, BTN_Request, "HEART_REQUEST"),
            _ => (IMG_Ani_Sleep, BTN_Awake, "WAKEUP"),
        };
        picture.SetActive(true);
        // A block disables the button even when the friend's state would allow the action.
        Offer(button, isEnabled && !isBlocked);
        TXT_MainMessage.Text = $"POPUP_USERPROFILE_TITLE_{topic}".Locale();
        if (picture == IMG_Ani_Cooltime)
            ShowRemainTime(friend);
        else
            TXT_SubMessage.Text = $"POPUP_USERPROFILE_MSG_{topic}".Locale(friend.Nickname);
        if (!isBlocked)
            return;
        TXT_MainMessage.Text = "POPUP_USERPROFILE_TITLE_BLOCKED".Locale();
        TXT_SubMessage.Text = "POPUP_USERPROFILE_MSG_BLOCKED".Locale(friend.Nickname);
    }

    void HideAllButtons()
    {
        foreach (var button in ActionButtons)
            button.SetActive(false);
    }

    void HideAllAnis()
    {
        foreach (var picture in (Image[])[IMG_Ani_Sleep, IMG_Ani_Send, IMG_Ani_Request, IMG_Ani_Cooltime])
            picture.SetActive(false);
    }

    void Offer(Button button, bool isEnabled)
    {
        // This place also indexes the backs, icons and captions, so all four must keep the same
        // order. A button outside ActionButtons gives -1 and fails at the first lookup.
        var place = Array.IndexOf(ActionButtons, button);
        // One number picks both the animation frame and the colour: 0 for disabled, 1 for enabled.
        var frame = isEnabled ? 1 : 0;
        button.SetActive(true);
        button.IsInteractable = isEnabled;
        ABC_backs[place].GotoAndStop(frame);
        ABC_icons[place].GotoAndStop(frame);
        TXT_captions[place].OutlineColor = _buttonTextOutlineColors[frame];
        TXT_captions[place].ShadowColor = _buttonTextShadowColors[frame];
    }

    /// <summary>A friend who refuses messages has nothing to count down: the card would refresh itself without end.</summary>
    void ShowRemainTime(Friend friend)
    {
        TXT_SubMessage.Text = "";
        var end = friend.GetEndAtLastRequestCooltime(ELastRequestTimeStyle.SendHeart);
        if (end >= TimeManager.localServerTime)
            _remainTimeCo = Run(Co_UpdateRemainTime(friend, end));
    }

    IEnumerator Co_UpdateRemainTime(Friend friend, DateTime end)
    {
        while (end >= TimeManager.localServerTime)
        {
            var left = TimeManager.GetRemainTimeString(end - TimeManager.localServerTime);
            TXT_SubMessage.Text = "POPUP_USERPROFILE_MSG_COOLTIME".Locale(friend.Nickname, left);
            yield return Wait.Seconds(TickSeconds);
        }
        // Cleared before Refresh, because SetInfo would otherwise stop the coroutine it is being
        // called from. Clearing it afterwards could drop the handle of a new countdown.
        _remainTimeCo = null;
        Refresh();
    }

    void StopRemainTimeCoroutine() => _remainTimeCo?.Stop();

    /// <summary>
    /// The callbacks ignore the answer: the card is repainted after a failure as well as a success.
    /// </summary>
    void Act(Button button, Friend friend)
    {
        Zemvora2Analytics.UpdateFrom("/popup/user_profile");
        if (button == BTN_Send)
            friend.TrySendHeart(_ => Refresh());
        else if (button == BTN_Request)
            friend.TryRequestHeart(_ => Refresh());
        else if (button == BTN_Awake)
            friend.TryWakeUp(_ => Refresh());
    }

    void Refresh()
    {
        // An answer can arrive after the popup has gone.
        if (IsAlive)
            SetInfo(_platformId, _worldType);
    }
}
