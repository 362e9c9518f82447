/*
 * Holds the members below the podium and fills the list's cells from them. ResetListView must
 * store the new members before it sets the count and refreshes, because ResetCell reads them by
 * line.
 */
using static KZMGameEventMachine.GameEventGroupComponent;

namespace Zemvora2.Popup.BlivBlivFestival;

/// <summary>The members who don't stand on the podium.</summary>
[Control("PopupBlivBlivMain_RankListView", With = "Scroll")]
public sealed class PopupBlivBlivMain_RankListView : KZMVerticalTableView<PopupBlivBlivMain_RankListItemView>
{
    List<MemberData> _rankDatas = [];

    public void ResetListView(List<MemberData> members)
    {
        _rankDatas = members;
        SetTotalCellCount(members.Count);
        Refresh();
    }

    /// <summary>
    /// The line alone picks the member, which fits a list with one cell in each line.
    /// </summary>
    public override void ResetCell(int lineIndex, int cellIndexInLine, ref PopupBlivBlivMain_RankListItemView cell) =>
        cell.SetView(_rankDatas[lineIndex]);
}
