namespace Zemvora2;

/// <summary>The lanes of the track, the leader's first.</summary>
[Control("PopupRunningMainTableView", With = "Scroll")]
public sealed class PopupRunningMainTableView : KZMVerticalTableView<PopupRunningMainTableViewCell>
{
    /// <summary>The ranks whose lanes are shown in the middle; before and behind them the list stands at its ends.</summary>
    const int FirstCentredRank = 3,
        LastCentredRank = 8;

    List<GameEventGroupComponent.MemberData> _members = [];
    int _topScore = int.MinValue,
        _myIndex = -1;

    public void RefreshFriendData()
    {
        if (GameEventMachine_RUNNING_END.Current is not { IsPlayerIn: true, GroupComponent.Members: { } members })
        {
            Zemvora2Debug.LogError("[PopupRunningMainTableView.RefreshFriendData] Invalid GameEvent.");
            return;
        }

        _members = members;
        _topScore = members.Select(member => member.Score).DefaultIfEmpty(int.MinValue).Max();
        if (members.FindIndex(member => member.IsMyData) is >= 0 and var mine)
            _myIndex = mine;
        SetTotalCellCount(members.Count);
        Refresh();
    }

    /// <summary>Pins the list where the player's lane is seen.</summary>
    public void LockAutoLocate()
    {
        if (_members.ElementAtOrDefault(_myIndex) is not { Rank: var rank })
            return;
        if (rank < FirstCentredRank)
            this.LockLocate(0, ERangeAnchor.FRONT);
        else if (rank > LastCentredRank)
            this.LockLocate(_members.Count - 1, ERangeAnchor.BACK);
        else
            this.LockLocate(rank - 1, ERangeAnchor.CENTER);
    }

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref PopupRunningMainTableViewCell cell) =>
        cell.Reset(_members[cellIndexInLine + lineIndex * CellsInLine], _topScore);
}
