/*
 * Connects the invitation rows to their cells, and turns a cell's click table into an event that
 * carries only the platform id.
 */
namespace Zemvora2;

[Control("PopupInviteEventTableView", With = "Scroll")]
public sealed class PopupInviteEventTableView
    : FriendTableView<PopupInviteEventFriendCell, PopupInviteEventTableView.CellData>
{
    public sealed record CellData(
        string PlatformId,
        string ProfileUrl,
        string NickName,
        bool IsDeny,
        ServerDatas.Friend.EFriendStatus FriendStatus
    );

    /// <summary>With the platform id of the friend whose button was pressed.</summary>
    public event Action<string>? OnInviteFriend;

    protected override void Fill(PopupInviteEventFriendCell cell, CellData row) =>
        cell.Reset(row.PlatformId, row.ProfileUrl, row.NickName, row.IsDeny, row.FriendStatus);

    /// <summary>
    /// The key must match the one that PopupInviteEventFriendCell puts into its click table, or the
    /// handler gets null.
    /// </summary>
    protected override void OnClickCell(Hashtable table) => OnInviteFriend?.Invoke((string)table["platform_id"]!);
}
