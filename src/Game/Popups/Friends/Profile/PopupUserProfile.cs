/*
 * Shows one card in two forms, chosen by the platform id given to SetInfo: empty for the player,
 * otherwise a friend. SetInfo is both the way in and the way to refresh, so it stops the running
 * countdown and resets shared controls before filling either form. The player's form allows
 * editing the word and counts down the ruby mine; the friend's form leaves its lower half to
 * ChooseAction and ShowButton. Bad input is logged and closes the card through Fail.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using Zemvora2.WorldMap.WorldMapScroll;

namespace Zemvora2;

/// <summary>The card of the player, who can write a word on it, or of a friend, with what can be sent to them now.</summary>
public sealed partial class PopupUserProfile : KzmPopup
{
    const float _widthWithChangeMsgBtn = 200;
    const float _widthWithoutChangeMsgBtn = 270;
    const string _starCountHtmlColor = "#FF9B00";
    const string Nothing = "...";

    /// <summary>Empty for the player's own card.</summary>
    string _platformId = "";
    EWorldType _worldType = EWorldType.SPACE;

    /// <summary>
    /// Both forms refuse any other world.
    /// </summary>
    bool HasSeason => _worldType is EWorldType.ISLAND or EWorldType.SPACE;

    protected override void OnCreate()
    {
        base.OnCreate();
        // Subscribed at creation and not in SetInfo, which runs again on each refresh and would
        // add the handlers twice.
        INP_Message.EditStarted += BeginWord;
        INP_Message.EditEnded += EndWord;
    }

    public void SetInfo(string platformId, EWorldType world)
    {
        // Must come first: either form may start a countdown and overwrite the only handle to the
        // old one.
        StopRemainTimeCoroutine();
        (_platformId, _worldType) = (platformId, world);
        var isOwn = platformId.IsNullOrEmpty();
        RT_Mps.Width = isOwn ? _widthWithChangeMsgBtn : _widthWithoutChangeMsgBtn;
        OBJ_MyWordBtn.SetActive(isOwn);
        INP_Message.IsInteractable = isOwn;
        OBJ_SendHeartBox.SetActive(!isOwn);
        // Hidden here for both forms; only the player's coroutine shows it again, once it finds a
        // running offer.
        CLS_GameEvent_RUBY_MINE.OBJ_self.SetActive(false);
        if (isOwn)
            SetInfoSelf();
        else
            SetInfoFriend();
    }

    void SetInfoSelf()
    {
        if (!HasSeason)
        {
            Fail($"[PopupUserProfile.SetInfoSelf] Invalid WorldType. {_worldType}");
            return;
        }
        var me = Me.Instance;
        ShowHeader(me.ProfileImageUrl, OrDots(Nickname.InLists(me.NicknameShort)), me.StarLevel, me.StarCount);
        INP_Message.Text = OrDots(me.MyWord);
        ShowEditButtons(isEditing: false);
        SetInfo_GameEvent_RUBY_MINE();
    }

    void SetInfo_GameEvent_RUBY_MINE() => _remainTimeCo = Run(Co_UpdateRubyMine());

    /// <summary>The box counts down, and goes when the mine closes.</summary>
    IEnumerator Co_UpdateRubyMine()
    {
        var box = CLS_GameEvent_RUBY_MINE;
        // The offer is read anew on each pass, so a changed step or end time shows within about
        // half a second, and a missing offer ends the loop.
        while (GameEventMachine_RUBY_MINE.RunningOffer is { } offer)
        {
            var left = TimeManager.GetRemainTimeString(offer.ExpireAt - TimeManager.localServerTime);
            box.OBJ_self.SetActive(true);
            box.TXT_OfferCount.Text = $"{offer.CurrentRewardStep}/{offer.MaxRewardStep}";
            box.TXT_RemainingTime.Text = "POPUP_USERPROFILE_REMAINING_TIME".Locale(left);
            yield return Wait.Seconds(TickSeconds);
        }
        box.OBJ_self.SetActive(false);
    }

    void SetInfoFriend()
    {
        // Fail only schedules the closing, so each check has to return by itself.
        if (AppFriendManager.Instance.GetFriend(_platformId) is not { } friend)
        {
            Fail($"[PopupUserProfile.SetInfoFriend] Do not found Friend. {_platformId}");
            return;
        }
        if (!HasSeason)
        {
            Fail($"[PopupUserProfile.SetInfoFriend] Invalid WorldType. {_worldType}");
            return;
        }
        ShowHeader(friend.ProfileImageUrl, friend.Nickname, friend.StarLevel, friend.GetCollectStarCountAllSeasons());
        // The card doesn't wait for the profile. It is filled with what is known now, and the
        // callback later replaces only the word.
        if (!friend.HasProfile)
            friend.UpdateProfile(() => UpdateFriendMyWord(friend));
        INP_Message.Text = OrDots(friend.MyWorld);
        var (style, isEnabled) = ChooseAction(friend);
        ShowButton(friend, style, isEnabled, friend.BlocksAnyMessages);
    }

    void UpdateFriendMyWord(Friend friend)
    {
        if (IsAlive)
            INP_Message.Text = friend.MyWorld;
    }

    void ShowHeader(string picture, string name, int starLevel, int stars)
    {
        UMG_Thumbnail.SetImage(picture);
        PlayerBoxView.ShowBadge(AIMG_badge, starLevel);
        TXT_Nickname.Text = name;
        TXT_TotalStarAmount.Text = MakeStarAmountText(stars, StageManager.Instance.TotalStarCount);
    }

    /// <summary>
    /// Only the collected number is coloured; the total keeps the text's own colour.
    /// </summary>
    static string MakeStarAmountText(int collected, int total) =>
        $"<color={_starCountHtmlColor}>{collected}</color> / {total}";

    static string OrDots(string text) => text.IsNullOrEmpty() ? Nothing : text;

    /// <summary>The card may still be in the making; it closes as soon as it is there.</summary>
    void Fail(string error)
    {
        Log.Error(error);
        Run(Co_Exit());

        IEnumerator Co_Exit()
        {
            // SetInfo can run before the popup has opened, as when it is passed to Show, so Exit
            // waits for that.
            yield return Wait.For(() => isOpend);
            Exit();
        }
    }

    /// <summary>The dots only stand for a missing word, and must not become one.</summary>
    void BeginWord()
    {
        // The stored word is checked, not the visible text, so a player who really wrote three
        // dots keeps them for editing.
        if (Me.Instance.MyWord.IsNullOrEmpty())
            INP_Message.Text = "";
        ShowEditButtons(isEditing: true);
    }

    void EndWord(string word)
    {
        ShowEditButtons(isEditing: false);
        INP_Message.Text = OrDots(word);
        // The raw word is stored, so an emptied field saves an empty word while the card shows
        // dots.
        Me.Instance.SetMyWord(word);
    }

    void ShowEditButtons(bool isEditing)
    {
        BTN_MyWordInputBtn.SetActive(!isEditing);
        BTN_MyWordSubmit.SetActive(isEditing);
    }

    /// <summary>
    /// Submitting only ends the edit; the field's EditEnded event then leads to EndWord, which
    /// saves. Buttons not named here belong to the friend's form, and the friend is looked up again
    /// at each press.
    /// </summary>
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Exit();
        else if (button == BTN_MyWordInputBtn)
            INP_Message.Activate();
        else if (button == BTN_MyWordSubmit)
            INP_Message.EndEdit();
        else if (AppFriendManager.Instance.GetFriend(_platformId) is { } friend)
            Act(button, friend);
    }

    /// <summary>
    /// The empty id asks for the player's own card, and ISLAND passes the world check.
    /// </summary>
    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupUserProfile>(static popup => popup.SetInfo("", EWorldType.ISLAND));
}
