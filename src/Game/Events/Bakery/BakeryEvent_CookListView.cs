/*
 * Holds the recipes and the callback, and hands both to each cell that is filled.
 */
namespace Zemvora2;

/// <summary>The recipes to choose from.</summary>
[Control("BakeryEvent_CookListView", With = "Scroll")]
public sealed class BakeryEvent_CookListView : KZMVerticalTableView<BakeryEvent_CookListItemView>
{
    List<CookData> _cooks = [];
    Action<int>? _clicked;

    public void ResetListView(List<CookData> cooks, Action<int>? clicked)
    {
        (_cooks, _clicked) = (cooks, clicked);
        SetTotalCellCount(cooks.Count);
        Refresh();
    }

    /// <summary>
    /// A place beyond the end shows the first recipe, so the list must not be empty when a cell is
    /// filled.
    /// </summary>
    public override void ResetCell(int lineIndex, int cellIndexInLine, ref BakeryEvent_CookListItemView cell) =>
        cell.SetView(_cooks.ElementAtOrDefault(lineIndex * CellsInLine + cellIndexInLine) ?? _cooks[0], _clicked);
}
