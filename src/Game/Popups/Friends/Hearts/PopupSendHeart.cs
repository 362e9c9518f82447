/*
 * Shows the player's own card and a sorted list of friends. SetInfo fills the card, then either
 * reports a missing network or sees to the friends' stages in both worlds before it builds the
 * rows. Each row carries ResetTableView as its callback, so a cell can have the whole list sorted
 * again when its friend's cooldown changes. The toggle swaps the order, and the message switch
 * shows a new state before the server confirms it.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using static ServerDatas.Friend;

namespace Zemvora2;

/// <summary>The friends who play, each with a heart to send or a call to wake up, under the player's own card.</summary>
public sealed partial class PopupSendHeart : KzmPopup
{
    public enum ESendHeartSortingType
    {
        NONE,
        RANKING,
        INTIMACY,
    }

    ESendHeartSortingType _sendHeartSortingType;
    /// <summary>
    /// The last state known to be held by the server; the switch may briefly show another while an
    /// answer is awaited.
    /// </summary>
    bool _isBlockMsg;

    static ServerModel Model => ServerModel.Instance;

    public void SetInfo(EWorldType world)
    {
        // Must precede the list: under NONE, the field's starting value, ResetTableView shows no
        // friends.
        SetOrder(ESendHeartSortingType.RANKING);
        SetMyProfile();
        _tableView.SetActive(NetworkHelper.IsOnline);
        if (!NetworkHelper.IsOnline)
        {
            SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", "E_NETWORK_ERROR", inCenterButtonClick: Exit);
            return;
        }
        // Reached only online, and after SetMyProfile has filled the input, so putting in the
        // stored word doesn't meet this handler.
        INF_txtMyTween.EditEnded += SetUserProfileMyWord;
        UpdateFriendList(world);
    }

    public void SetMyProfile()
    {
        UMG_imgMyPortrait.SetImage(Me.Instance.ProfileImageUrl);
        TXT_txtMyName.Text = Nickname.InLists(Me.Instance.Nickname);
        INF_txtMyTween.Text = Me.Instance.MyWord;
        TXT_myCloudStageNum.Text = CurrentStage(EWorldType.ISLAND);
        TXT_mySpaceStageNum.Text = CurrentStage(EWorldType.SPACE);
        _isBlockMsg = Model.user_data.IsMessageBlocked;
        ShowSwitch(_isBlockMsg);

        static string CurrentStage(EWorldType world) =>
            StageManager.Instance.GetSeason(world).CurrentStageId.ToString();
    }

    public static void SetUserProfileMyWord(string word) => Me.Instance.SetMyWord(word);

    /// <summary>The map may have fetched only where the friends stand in its own world.</summary>
    public void UpdateFriendList(EWorldType world)
    {
        // True if the first friend's entry has both worlds or neither. With only one, or no
        // entries at all, the stages are fetched before the rows are built.
        if (HasFriendAllStage())
        {
            ResetTableView();
            return;
        }
        if (world is not (EWorldType.ISLAND or EWorldType.SPACE))
            return;
        var wait = SimpleLoading.Wait();
        // Asks for the world the map may not have covered: opened from ISLAND, it fetches SPACE.
        // If that fails, the list stays as it was.
        StageFriendManager.Instance.Update(
            world == EWorldType.SPACE ? EWorldType.ISLAND : EWorldType.SPACE,
            isSuccess =>
            {
                // Disposed whatever the outcome, or the wait would go on after a failure; the
                // popup itself may be gone by then.
                wait.Dispose();
                if (isSuccess && IsAlive)
                    ResetTableView();
            }
        );
    }

    /// <summary>The first friend stands for all.</summary>
    public static bool HasFriendAllStage() =>
        Model.friend_stage_set_set.Values.FirstOrDefault() is { } worlds
        && worlds.ContainsKey("1") == worlds.ContainsKey("2");

    public static int GetAppFriendStage(string platformId, EWorldType world)
    {
        StageFriendManager.Instance.GetStageIds(platformId, out var stages);
        // A friend with no stage recorded for the world counts as being at stage 1.
        return stages.GetValueOrDefault(world, 1);
    }

    public void ResetTableView()
    {
        var friends =
            _sendHeartSortingType == ESendHeartSortingType.NONE ? [] : AppFriendManager.Instance.PlayingFriends;
        // Three keys in turn: blockers last, then friends with no cooldown first, then the greater
        // weight. By ranking, a friend at space stage 3 who can be written to thus stands above
        // one at 40 who is cooling down.
        SendHeartTableView.CellData[] rows =
        [
            .. friends
                .OrderBy(friend => friend.BlocksAnyMessages)
                .ThenByDescending(HasNoCooldown)
                .ThenByDescending(Weight)
                .Select(RowOf),
        ];
        _noFriends.ShowIf(rows.Length == 0);
        _tableView.Reset(rows);
    }

    static bool HasNoCooldown(Friend friend) =>
        friend.CheckAvailableTime(ELastRequestTimeStyle.SendHeart)
        && friend.CheckAvailableTime(ELastRequestTimeStyle.SendWakeUp);

    /// <summary>
    /// Ranking goes by the space stage alone; the island stage is shown in the row but doesn't
    /// count.
    /// </summary>
    int Weight(Friend friend) =>
        _sendHeartSortingType == ESendHeartSortingType.RANKING
            ? GetAppFriendStage(friend.PlatformId, EWorldType.SPACE)
            : friend.FriendshipPoint;

    SendHeartTableView.CellData RowOf(Friend friend) =>
        new(
            friend.PlatformId,
            $"{friend.UserId}",
            friend.ProfileImageUrl,
            friend.Nickname,
            GetAppFriendStage(friend.PlatformId, EWorldType.ISLAND),
            GetAppFriendStage(friend.PlatformId, EWorldType.SPACE),
            friend.Status,
            friend.BlocksAnyMessages,
            ResetTableView
        );

    public void UpdateLocateCell() => _tableView.LocateCell(0, ERangeAnchor.FRONT, 0);

    public override void OnToggleEvent(Toggle toggle)
    {
        SetOrder(toggle.IsOn ? ESendHeartSortingType.RANKING : ESendHeartSortingType.INTIMACY);
        ResetTableView();
        UpdateLocateCell();
    }

    /// <summary>The button names the order that a press leads to.</summary>
    void SetOrder(ESendHeartSortingType order)
    {
        _sendHeartSortingType = order;
        TXT_order.Text =
            order == ESendHeartSortingType.RANKING
                ? "POPUP_SEND_HEART_INTIMACY".Locale()
                : "POPUP_SEND_HEART_RANKING".Locale();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Exit();
        else if (button == BTN_btnEditTweet)
            INF_txtMyTween.Activate();
        else if (button == BTN_heartOn)
            SwitchMessages();
    }

    void SwitchMessages()
    {
        if (_isBlockMsg)
            BlockMessages(false);
        else
            SimplePopup.Confirm<PopupManager>(
                "TITLE_ALARM",
                "POPUP_MESSAGE_OFF_WARNING",
                SimplePopup.Loses,
                inYesCallback: () => BlockMessages(true)
            );
    }

    /// <summary>The switch moves at once, and back if the server hasn't heard of it.</summary>
    void BlockMessages(bool blocks)
    {
        ShowSwitch(blocks);
        var wait = SimpleLoading.Wait();
        Server.Instance.register_msg_block(OnAnswer, blocks);

        void OnAnswer(bool isSuccess)
        {
            wait.Dispose();
            // The field changes only on success, so showing it below moves the switch back after a
            // failure.
            if (isSuccess)
                _isBlockMsg = blocks;
            else
                Log.Error(blocks ? "메시지 수신 거부 실패!!" : "메시지 수신 실패!");
            if (IsAlive)
                ShowSwitch(_isBlockMsg);
        }
    }

    void ShowSwitch(bool blocks) => ABC_heartOn.GotoAndStop(blocks ? 1 : 0);

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupSendHeart>(static popup => popup.SetInfo(EWorldType.ISLAND));
}
