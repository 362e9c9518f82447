/*
 * Gives each cell its whole row rather than single values, because the cell keeps it and later
 * uses its callback to have the list rebuilt; the base class holds the rows.
 */
namespace Zemvora2;

[Control("SendHeartTableView", With = "Scroll")]
public sealed class SendHeartTableView : FriendTableView<SendHeartCell, SendHeartTableView.CellData>
{
    /// <summary>callback: builds the whole list anew.</summary>
    public sealed record CellData(
        string PlatformId,
        string User_Id,
        string ProfileUrl,
        string NickName,
        int CurrStage_S1,
        int CurrStage_S2,
        ServerDatas.Friend.EFriendStatus State,
        bool messageBlocked,
        Action callback
    );

    protected override void Fill(SendHeartCell cell, CellData row) => cell.Reset(row);
}
