namespace Zemvora2;

/// <summary>The bakers of the player's group, with what each rank would bring.</summary>
[Control("PopupBakeryEventMain_RankListView", With = "Scroll")]
public sealed class PopupBakeryEventMain_RankListView : KZMVerticalTableView<PopupBakeryEventMain_RankListItemView>
{
    const int LastCentredRank = 8;

    List<RankData> _rankDatas = [];

    public sealed record RankData(GameEventGroupComponent.MemberData MemberData, ItemIdsData[]? Rewards);

    /// <summary>As last found; -1 before that.</summary>
    public int MyRank { get; private set; } = -1;

    public void ResetListView()
    {
        RefreshRankData();
        SetTotalCellCount(_rankDatas.Count);
        Refresh();
    }

    /// <summary>Pins the list where the player's line is seen.</summary>
    public void LockAutoLocate()
    {
        if (MyRank > LastCentredRank)
            this.LockLocate(_rankDatas.Count - 1, ERangeAnchor.BACK);
        else if (MyRank > 1)
            this.LockLocate(MyRank - 1, ERangeAnchor.CENTER);
        else if (MyRank != -1)
            this.LockLocate(0, ERangeAnchor.FRONT);
    }

    public override void ResetCell(
        int lineIndex,
        int cellIndexInLine,
        ref PopupBakeryEventMain_RankListItemView cell
    ) => cell.SetView(_rankDatas.ElementAtOrDefault(lineIndex));

    void RefreshRankData()
    {
        _rankDatas = [];
        if (GameEventMachine_BAKERY.Current is not { GroupComponent.Members: { } members } machine)
            return;
        var rewards = Statics.Instance.GetGameEventRewardList(machine.RewardComponent.RewardGroupId);
        foreach (var (place, member) in members.Index())
        {
            _rankDatas.Add(
                new(member, place < rewards.Count ? ItemIdsData.ParseItemIDs(rewards[place].item_ids) : null)
            );
            if (member.IsMyData)
                MyRank = member.Rank;
        }
    }
}
