/*
 * Builds its rows from the friends who are awake and have a user id above zero, and lets each cell
 * handle its own request and cooldown. Opening fills the list first and then scrolls it to the
 * top.
 */
using Zemvora2.Managers;
using static ServerDatas.Friend;

namespace Zemvora2;

/// <summary>The friends who are awake, to ask each for a heart.</summary>
public sealed partial class PopupRequestHeart : KzmPopup
{
    protected override void PrevOpen()
    {
        base.PrevOpen();
        ResetTableView();
        UpdateLocateCell();
    }

    public void ResetTableView()
    {
        // False sorts before true, so friends who block messages come last; within each group
        // those who can be asked now stand above those still cooling down.
        RequestHeartTableView.CellData[] rows =
        [
            .. AppFriendManager
                .Instance.PlayingFriends.Where(friend => friend is { UserId: > 0, IsSleep: false, IsDeepSleep: false })
                .OrderBy(friend => friend.BlocksAnyMessages)
                .ThenByDescending(friend => friend.CheckAvailableTime(ELastRequestTimeStyle.RequestHeart))
                .Select(friend => new RequestHeartTableView.CellData(
                    friend.PlatformId,
                    friend.ProfileImageUrl,
                    friend.Nickname,
                    friend.BlocksAnyMessages
                )),
        ];
        _noFriends.ShowIf(rows.Length == 0);
        _tableView.Reset(rows);
    }

    public void UpdateLocateCell() => _tableView.LocateCell(0, ERangeAnchor.FRONT, 0);

    public override void OnButtonEvent(Button button) => Exit();
}
