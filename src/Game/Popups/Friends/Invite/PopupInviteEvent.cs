/*
 * Fills a list of platform friends for invitation and the goal boxes of the current campaign.
 * PrevOpen prepares both while scrolling is locked; PostOpen returns the list to its top, unlocks
 * it and starts Co_ClaimReachedGoal. The sort order and its seed are the state behind the list:
 * the sort button changes them, and ResetTableView builds new rows from the server's friend
 * records joined with the platform's friends. What has been paid is read from the server model
 * through IsPaid, so the boxes can be repainted at any time.
 */
using static ServerDatas.Friend;

namespace Zemvora2;

/// <summary>Invites the platform's friends who don't play yet, and shows what so many invitations pay.</summary>
public sealed partial class PopupInviteEvent : KzmPopup
{
    public enum EFriendSortingType
    {
        /// <summary>
        /// Stands until PrevOpen picks an order; ResetTableView builds no rows for it.
        /// </summary>
        NONE,
        RANDOM,
        NAME,
    }

    const int LargestSeed = 8;

    EFriendSortingType _friendSortingType;
    int _friendSortingRandomSeed = 1;

    public static int CampaignVersion => Statics.Instance.systems.Get("invite_campaign_version", 1);

    static ServerModel Model => ServerModel.Instance;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        _tableView.OnInviteFriend += OnInviteFriend;
        ChangeFriendSortingType(EFriendSortingType.RANDOM);
        // Goals run from the fewest friends to the most, one to a box. With two goals and three
        // boxes the third box is hidden; goals beyond the last box get none.
        var goals = Statics
            .Instance.invite_reward.Values.Where(goal => goal.campaign_version == CampaignVersion)
            .OrderBy(goal => goal.goal_count)
            .ToList();
        foreach (var (place, box) in _rewardBoxArr.Index())
        {
            box.SetActive(place < goals.Count);
            if (place < goals.Count)
                box.Initialize(goals[place].id, GetIconSprite(goals[place].item_ids));
        }
        ShowCount();
        _tableView.Scroll.CanScroll = false;
    }

    protected override void PostOpen()
    {
        base.PostOpen();
        UpdateLocateCell();
        _tableView.Scroll.CanScroll = true;
        Run(Co_ClaimReachedGoal());
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnSort)
            ChangeFriendSortingType();
        else if (button == BTN_btnExit)
            Exit();
    }

    public void ChangeFriendSortingType()
    {
        if (_friendSortingType == EFriendSortingType.RANDOM)
            ChangeFriendSortingType(EFriendSortingType.NAME);
        else if (_friendSortingType == EFriendSortingType.NAME)
        {
            // The seed must change before the call below, which builds the rows with it. Opening
            // the popup draws none and starts from 1.
            _friendSortingRandomSeed = Rand.Looks.Range(1, LargestSeed + 1);
            ChangeFriendSortingType(EFriendSortingType.RANDOM);
        }
        UpdateLocateCell();
    }

    /// <summary>The button names the order that a press leads to.</summary>
    public void ChangeFriendSortingType(EFriendSortingType type)
    {
        _friendSortingType = type;
        if (type == EFriendSortingType.RANDOM)
            TXT_soringType.Text = "POPUP_INVITE_EVENT_SORTING_TYPE_NAME".Locale();
        else if (type == EFriendSortingType.NAME)
            TXT_soringType.Text = "POPUP_INVITE_EVENT_SORTING_TYPE_RANDOM".Locale();
        ResetTableView();
    }

    public void ResetTableView()
    {
        var byStatus = Invitable().OrderBy(row => PlaceOf(row.FriendStatus));
        // Status decides first, and the chosen order sorts only within a status. The product may
        // wrap: for hashes 5 and 1073741824, seed 1 puts 5 in front, but seed 2 gives 10 and
        // -2147483648, so the other friend leads.
        PopupInviteEventTableView.CellData[]? rows = _friendSortingType switch
        {
            EFriendSortingType.RANDOM =>
            [
                .. byStatus.ThenBy(row => unchecked(Hash(row.PlatformId) * _friendSortingRandomSeed)),
            ],
            EFriendSortingType.NAME => [.. byStatus.ThenBy(row => row.NickName, StringComparer.InvariantCulture)],
            _ => null,
        };
        // Null rows match neither pattern, so NONE hides both the button and the empty notice.
        BTN_btnSort.SetActive(rows is { Length: > 0 });
        _noFriends.ShowIf(rows is { Length: 0 });
        _tableView.Reset(rows);
    }

    public void ResetItemBox()
    {
        foreach (var box in _rewardBoxArr)
            box.SetRewardStateUI(IsPaid(box.InviteRewardId));
    }

    public void UpdateLocateCell() => _tableView.LocateCell(0, ERangeAnchor.FRONT, 0);

    public static Sprite? GetIconSprite(string itemIds) =>
        ItemIdsData.ParseItemIDs(itemIds) is [var item, ..]
            ? Assets.FindSprite($"invitation_reward_{item.item_type}_{item.item_subId}")
            : null;

    public static bool IsPaid(int rewardId) => Model.invite_reward_id_list.Any(paid => paid.id == rewardId);

    void ShowCount() => TXT_txtCount.Text = "POPUP_INVITE_EVENT_INVITATION_COUNT".Locale(Model.user_data.invite_count);

    static IEnumerable<PopupInviteEventTableView.CellData> Invitable()
    {
        foreach (var (id, record) in Model.friend_set)
        {
            // A record alone is not enough: the picture and name come from the platform's list, so
            // a friend absent there is left out.
            var isListed = record.Status is EFriendStatus.INVITE or EFriendStatus.INVITE_SENDED || record.IsDeny;
            if (isListed && Sns.Instance!.noAppFriends.TryGetValue(id, out var friend))
                yield return new(id, friend.profileImageUrl, friend.nickname, record.IsDeny, record.Status);
        }
    }

    /// <summary>
    /// The last place takes friends who are listed only because they refuse messages.
    /// </summary>
    static int PlaceOf(EFriendStatus status) =>
        status switch
        {
            EFriendStatus.INVITE => 0,
            EFriendStatus.INVITE_SENDED => 1,
            _ => 2,
        };

    /// <summary>The same in every run, unlike a text's own hash code.</summary>
    static int Hash(string userId) => Convert.ToInt32(userId.MD5()[..8], 16);
}
