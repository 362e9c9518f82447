namespace Zemvora2;

/// <summary>A list of friends: one row of data for each cell.</summary>
public abstract class FriendTableView<TCell, TRow> : KZMVerticalTableView<TCell>
    where TCell : KZMVerticalTableViewCell, new()
{
    TRow[] _cellDataArr = [];

    public IReadOnlyList<TRow> Rows => _cellDataArr;

    /// <summary>None leaves the list as it is.</summary>
    public void Reset(TRow[]? rows)
    {
        if (rows is null)
            return;
        _cellDataArr = rows;
        SetTotalCellCount(rows.Length);
        Refresh();
    }

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref TCell cell) =>
        Fill(cell, _cellDataArr[lineIndex * CellsInLine + cellIndexInLine]);

    protected abstract void Fill(TCell cell, TRow row);
}
