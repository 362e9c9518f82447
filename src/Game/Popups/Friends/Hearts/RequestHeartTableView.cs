/*
 * Hands each row's four values to its cell; the base class keeps the rows and finds the one that
 * belongs to a cell.
 */
namespace Zemvora2;

[Control("RequestHeartTableView", With = "Scroll")]
public sealed class RequestHeartTableView : FriendTableView<RequestHeartCell, RequestHeartTableView.CellData>
{
    public sealed record CellData(string PlatformId, string ProfileURL, string NickName, bool IsDeny);

    protected override void Fill(RequestHeartCell cell, CellData row) =>
        cell.Reset(row.PlatformId, row.ProfileURL, row.NickName, row.IsDeny);
}
