/*
 * Pairs the group's members with the event's reward rows and gives each member a cell.
 * ResetListItem must run again to show new data: it gathers the list, then sets the cell count,
 * then refreshes.
 */
namespace Zemvora2;

/// <summary>The player's group on the dice board.</summary>
[Control("WonderlandRankingListView", With = "Scroll")]
public sealed class WonderlandRankingListView : KZMVerticalTableView<WonderlandRankingListItem>
{
    List<WonderRankData> _rankDatas = [];

    /// <summary>As last found; -1 before that.</summary>
    public int MyRank { get; private set; } = -1;

    public void ResetListItem()
    {
        SetRankData();
        SetTotalCellCount(_rankDatas.Count);
        Refresh();
    }

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref WonderlandRankingListItem cell) =>
        cell.SetView(_rankDatas.ElementAtOrDefault(lineIndex));

    void SetRankData()
    {
        // Emptied first, so without an event or members the list has no cells, while MyRank keeps
        // its value.
        _rankDatas = [];
        if (GameEventMachine_WONDER.Current is not { GroupComponent.Members: { } members } machine)
            return;
        var rewards = Statics
            .Instance.GetGameEventRewardList(machine.RewardComponent.RewardGroupId)
            .ConvertAll(row => ItemIdsData.ParseItemIDs(row.item_ids));
        // Paired by position and not by Rank, so members and rewards must come in the same order;
        // places beyond the last reward get null.
        _rankDatas =
        [
            .. members.Select((member, place) => new WonderRankData(member, rewards.ElementAtOrDefault(place))),
        ];
        MyRank = members.Find(member => member.IsMyData)?.Rank ?? MyRank;
    }
}
