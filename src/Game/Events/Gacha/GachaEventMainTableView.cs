namespace Zemvora2;

/// <summary>The ranking of the capsule race.</summary>
[Control("GachaEventMainTableView", With = "Scroll")]
public sealed class GachaEventMainTableView : KZMVerticalTableView<GachaEventMainTableViewCell>
{
    /// <param name="firstComeItemId">What the member has taken, or would take by reaching the goal in the present order.</param>
    public sealed record UserData(
        int rank,
        int swanCount,
        string thumbnailUrl,
        string nickname,
        string firstComeItemId,
        bool gotFirstComeItem,
        string resultItemId,
        bool isMe
    );

    UserData[] _userDataArr = [];

    public void SetData(UserData[] rows)
    {
        _userDataArr = rows;
        SetTotalCellCount(rows.Length);
    }

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref GachaEventMainTableViewCell cell)
    {
        var index = cellIndexInLine + lineIndex * CellsInLine;
        cell.SetData(_userDataArr[index]);
        if (index + 1 == _userDataArr.Length)
            cell.HideUnderline();
    }
}
