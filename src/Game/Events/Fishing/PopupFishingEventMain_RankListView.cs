/*
 * Feeds the ranking rows from the list given to ResetListView. It is kept in _members because
 * ResetCell looks members up by line index; an index past the end hands the cell null, which it
 * ignores.
 */
namespace Zemvora2;

/// <summary>The anglers of the player's group, the heaviest haul first.</summary>
[Control("PopupFishingEventMain_RankListView", With = "Scroll")]
public sealed class PopupFishingEventMain_RankListView : KZMVerticalTableView<PopupFishingEventMain_RankListItemView>
{
    const int FirstCentredLine = 3,
        LastCentredLine = 8;

    List<GameEventGroupComponent.MemberData> _members = [];

    /// <summary>Also pins the list where the player's line is seen.</summary>
    public void ResetListView(List<GameEventGroupComponent.MemberData> members)
    {
        _members = members;
        SetTotalCellCount(members.Count);
        Refresh();
        var mine = members.FindIndex(member => member.IsMyData);
        // FindIndex gives -1 when the player is not listed, which pins the top as well. Index 5 is
        // centred, and index 9 is pinned to the back.
        if (mine < FirstCentredLine)
            this.LockLocate(0, ERangeAnchor.FRONT);
        else
            this.LockLocate(mine, mine <= LastCentredLine ? ERangeAnchor.CENTER : ERangeAnchor.BACK);
    }

    public override void ResetCell(
        int lineIndex,
        int cellIndexInLine,
        ref PopupFishingEventMain_RankListItemView cell
    ) => cell.SetView(_members.ElementAtOrDefault(lineIndex));
}
